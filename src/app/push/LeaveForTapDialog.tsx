/*
 * Wraps `ConfirmModal` without any state of its own: the parent decides when it's open and must
 * close it after either callback. Closing the modal counts as staying.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";

interface LeaveForTapDialogProps {
  open: boolean;
  onLeave: () => void;
  onStay: () => void;
}

/** Asks before a tapped notification takes the player away from their game. */
export function LeaveForTapDialog({ open, onLeave, onStay }: LeaveForTapDialogProps) {
  const { t } = useTranslation();
  return (
    <ConfirmModal
      open={open}
      tone="primary"
      title={t("settings.devicePush.openTitle")}
      description={t("settings.devicePush.openDescription")}
      confirmLabel={t("settings.devicePush.openAction")}
      onConfirm={onLeave}
      onClose={onStay}
    />
  );
}
