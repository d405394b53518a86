/*
 * Reads the account of the current session and decides how sign-up goes on: with a chosen name the
 * token is marked as registered, without one the player is sent to finish signing up. The recovery
 * object runs the reads and publishes its status, from which the component shows a loader or an
 * error with a retry button.
 */
import { useEffect, useRef, useState } from "react";
import { ensureMe } from "@/account/currentUser";
import { createReadRecovery, type ReadRecovery } from "@/core/requests/readRecovery";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { useLoginRedirect } from "@/navigation/useSignInRedirect";
import { Button } from "@/ui/buttons/Button";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { RouteLoader } from "../routes/RouteLoader";

/** Checks whether the session's account has finished sign-up. */
export default function AccountCheck() {
  const { t } = useTranslation();
  const finishSignUp = useLoginRedirect();
  const recovery = useRef<ReadRecovery | null>(null);
  const [failed, setFailed] = useState(false);
  const [status, setStatus] = useState({ pending: true, retryAvailable: false });

  useEffect(() => {
    const token = sessionToken.get();
    const reading = createReadRecovery({
      async read() {
        const { me, ...answer } = await ensureMe();
        return me ? { ok: true, value: me } : { ok: false, ...answer };
      },
      receive(outcome) {
        // The session can change while the read runs; marking would then use the old token, so the
        // answer is dropped.
        if (token === null || token !== sessionToken.get()) return;
        if (!outcome.ok) setFailed(true);
        else if (outcome.value.nameChosen) registration.mark(token);
        else finishSignUp();
      },
      changed: setStatus,
    });
    recovery.current = reading;
    // The same call starts the first read and, from the button, a repeated one.
    reading.retry();
    return () => reading.dispose();
  }, [finishSignUp]);

  // failed is never reset, so pending is what brings the loader back during a retry.
  if (!failed || status.pending) return <RouteLoader />;
  return (
    <LayerGate
      icon="error"
      tone="danger"
      title={t("auth.accountReadFailed")}
      description={t("auth.accountReadHint")}
      action={
        <Button
          size="lg"
          disabled={!status.retryAvailable}
          onClick={() => recovery.current?.retry()}
        >
          {t(status.retryAvailable ? "common.retry" : "common.retryLater")}
        </Button>
      }
    />
  );
}
