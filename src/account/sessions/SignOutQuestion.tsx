/*
 * Asks for confirmation before signing out, and keeps the dialog open and busy until `signOut` has
 * settled.
 */
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { signOut } from "./signOut";

interface SignOutQuestionProps {
  open: boolean;
  onClose: () => void;
  onSignedOut?: () => void;
}

export function SignOutQuestion({ open, onClose, onSignedOut }: SignOutQuestionProps) {
  const { t } = useTranslation();
  const [busy, setBusy] = useState(false);

  async function leave(): Promise<void> {
    // Ignores another confirmation while the first is running.
    if (busy) return;
    setBusy(true);
    const signedOut = await signOut();
    setBusy(false);
    // Closes the dialog whatever the result was; `onSignedOut` runs afterwards, and only if
    // signing out succeeded.
    onClose();
    if (signedOut) onSignedOut?.();
  }

  return (
    <ConfirmModal
      open={open}
      busy={busy}
      title={t("settings.signOut.title")}
      description={t("settings.signOut.body")}
      confirmLabel={t("profile.logout")}
      onConfirm={leave}
      onClose={onClose}
    />
  );
}
