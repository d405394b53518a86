/*
 * Suggests adding the missing sign-in method when exactly one of phone and email is verified. It
 * waits for synced settings, a connection and a finished match, and stays away during active
 * matches. Adding is left to the parent, while dismissing saves a setting and keeps the card in
 * place until the result is known.
 */
import { useId, useState } from "react";
import { useMyMatches } from "@/account/myMatches";
import { useSettings } from "@/account/settings/useSettings";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Card } from "@/ui/surfaces/Card";

interface ProtectionReminderProps {
  phoneVerified: boolean;
  emailVerified: boolean;
  onAdd: (way: "phone" | "email") => void;
  /** Called before it disappears, to move the focus. */
  onDismissed: () => void;
}

/** Suggests a second sign-in method to players who have only one. */
export function ProtectionReminder({
  phoneVerified,
  emailVerified,
  onAdd,
  onDismissed,
}: ProtectionReminderProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const offline = useOffline();
  const { synced, status, saving, serverValues, settings, update } = useSettings();
  const { matches, failed } = useMyMatches();
  const [dismissal, setDismissal] = useState<"busy" | "failed" | null>(null);

  // Requires the server's own value to be true, so the card doesn't appear on a local default.
  const wanted = synced && status === "ready" && serverValues?.account?.protectionReminder === true;
  // Hidden once the setting is saved on this device; the server can follow later.
  const isOff = !settings.account.protectionReminder && dismissal !== "busy";
  // Matches that haven't loaded give `undefined`, which isn't 0, so the card stays hidden.
  const hasPlayed =
    !failed &&
    matches?.active.length === 0 &&
    matches.finished.some(({ status, myResult }) => status === "finished" && myResult !== null);
  // Equal flags mean that both methods are verified or neither is. With phone true and email
  // false, the card shows and offers email.
  if (offline || !wanted || isOff || !hasPlayed || phoneVerified === emailVerified) return null;

  async function dismiss(): Promise<void> {
    // Keeps the card mounted even if the local setting changes before the save has finished.
    setDismissal("busy");
    const saved = await update({ account: { protectionReminder: false } });
    setDismissal(saved ? null : "failed");
    // The parent moves the focus only after a successful save; after a failure the card stays,
    // with its error.
    if (saved) onDismissed();
  }

  const missing = phoneVerified ? "email" : "phone";
  const busy = saving || dismissal === "busy";
  return (
    <aside aria-labelledby={titleId}>
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <h3 id={titleId} className="font-extrabold">
          {t("settings.protection.title")}
        </h3>
        <p className="text-ds-muted text-ds-sm">{t(`settings.protection.${missing}Hint`)}</p>
        {dismissal === "failed" && (
          <p role="alert" className="text-ds-danger text-ds-sm">
            {t("settings.protection.saveFailed")}
          </p>
        )}
        <Button size="sm" disabled={busy} onClick={() => onAdd(missing)}>
          {t(`settings.protection.add${missing === "email" ? "Email" : "Phone"}`)}
        </Button>
        <Button
          size="sm"
          variant="ghost"
          disabled={busy}
          busy={dismissal === "busy"}
          onClick={() => void dismiss()}
        >
          {t("settings.protection.dismiss")}
        </Button>
      </Card>
    </aside>
  );
}
