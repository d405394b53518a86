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
}

/** Suggests a second way to sign in, to whoever has played and has only one. */
export function ProtectionReminder({
  phoneVerified,
  emailVerified,
  onAdd,
}: ProtectionReminderProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const offline = useOffline();
  const { synced, status, saving, serverValues, update } = useSettings();
  const { matches, failed } = useMyMatches();
  const [dismissal, setDismissal] = useState<"busy" | "failed" | null>(null);

  const wanted = synced && status === "ready" && serverValues?.account?.protectionReminder === true;
  const hasPlayed =
    !failed &&
    matches?.active.length === 0 &&
    matches.finished.some(({ status, myResult }) => status === "finished" && myResult !== null);
  if (offline || !wanted || !hasPlayed || phoneVerified === emailVerified) return null;

  async function dismiss(): Promise<void> {
    setDismissal("busy");
    const saved = await update({ account: { protectionReminder: false } });
    setDismissal(saved ? null : "failed");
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
