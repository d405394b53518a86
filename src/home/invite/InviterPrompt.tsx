/*
 * Reads the inviter's code from storage and, if there is one, asks the player whether to open that
 * player's profile. Closing the card clears the code. Accepting does the same for a signed-in
 * player, while a guest is sent to sign in first and keeps the code.
 */
import "./invite.css";
import { useMemo, useState } from "react";
import { clearInviterCode, inviterCode } from "@/account/acquisition/inviterCode";
import { noteArrival } from "@/account/acquisition/noteArrival";
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { upperCase } from "@/core/format";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { Button } from "@/ui/buttons/Button";
import { PromptCard } from "./PromptCard";

/** Shows whose invitation the player followed, and offers to add them as a friend. */
export function InviterPrompt() {
  const { t } = useTranslation();
  const token = useSessionToken();
  const { me } = useMe();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  // The memoised code below isn't read again after clearing, so hiding the card needs this state.
  // It holds the code instead of a flag, so a different code read later is still shown.
  const [forgotten, setForgotten] = useState<string | null>(null);
  const own = me?.publicId ?? null;
  const code = useMemo(() => {
    // This page may have been opened by the invitation.
    noteArrival();
    return inviterCode(token, own);
  }, [token, own]);
  if (code === null || code === forgotten) return null;

  function forget(): void {
    clearInviterCode();
    setForgotten(code);
  }

  function meet(inviter: string): void {
    const profile = paths.playerProfile(inviter);
    if (token === null) {
      // If the player cancels the sign-up, the prompt stays.
      signIn(profile, { reason: "social" });
    } else {
      // Opening the profile counts as an answer, so the code is cleared before the page changes.
      forget();
      navigate(profile);
    }
  }

  return (
    <PromptCard
      artwork="invitation"
      icon="mail"
      title={t("landing.inviter.title")}
      body={t("landing.inviter.body", { code: upperCase(code) })}
      closeLabel={t("landing.inviter.later")}
      onClose={forget}
    >
      <Button block size="sm" onClick={() => meet(code)}>
        {t(token ? "landing.inviter.open" : "landing.inviter.signUp")}
      </Button>
    </PromptCard>
  );
}
