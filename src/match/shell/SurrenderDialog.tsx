/*
 * Asks the player to confirm a surrender, with the caller's consequence placed before the general
 * text. The dialog holds no state: the caller decides when it is open and must close it in
 * onClose.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";

interface SurrenderDialogProps {
  open: boolean;
  onClose: () => void;
  onSurrender: () => void;
  consequence: string;
}

export function SurrenderDialog({ open, onClose, onSurrender, consequence }: SurrenderDialogProps) {
  const { t } = useTranslation();
  return (
    <ConfirmModal
      open={open}
      title={t("match.surrender.title")}
      description={`${consequence} ${t("match.surrender.body")}`}
      cancelLabel={t("match.surrender.keepPlaying")}
      confirmLabel={t("match.surrender.confirm")}
      onClose={onClose}
      onConfirm={() => {
        // Confirming also closes the dialog, so onClose doesn't mean that the player cancelled.
        onClose();
        onSurrender();
      }}
    />
  );
}
