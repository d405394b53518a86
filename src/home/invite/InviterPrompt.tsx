import "./invite.css";
import { useMemo, useState } from "react";
import { clearInviterCode, inviterCode } from "@/account/acquisition/inviterCode";
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { upperCase } from "@/core/format";
import { latePart } from "@/core/late/latePart";
import { useSessionToken } from "@/core/session/useSession";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useGuestGate } from "@/navigation/guestGate";
import { Button } from "@/ui/buttons/Button";
import { PromptCard } from "./PromptCard";

const InviterSheet = latePart(
  withTexts(async () => (await import("./InviterSheet")).InviterSheet, "friends"),
  ({ open }) => open,
);

/** Says whose invitation brought the player here, so that the two can become friends. */
export function InviterPrompt() {
  const { t } = useTranslation();
  const token = useSessionToken();
  const { me } = useMe();
  const gate = useGuestGate();
  const [open, setOpen] = useState(false);
  const [forgotten, setForgotten] = useState<string | null>(null);
  const own = me?.publicId ?? null;
  const code = useMemo(() => inviterCode(token, own), [token, own]);
  if (code === null || code === forgotten) return null;

  function forget(): void {
    clearInviterCode();
    setForgotten(code);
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
      <Button
        block
        size="sm"
        // After signing in this card is where they are led, and then it opens.
        onClick={() => (token ? setOpen(true) : gate?.open(paths.home, { reason: "social" }))}
      >
        {t(token ? "landing.inviter.open" : "landing.inviter.signUp")}
      </Button>
      <InviterSheet open={open} publicId={code} onClose={() => setOpen(false)} onSettled={forget} />
    </PromptCard>
  );
}
