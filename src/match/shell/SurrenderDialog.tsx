import { useTranslation } from "react-i18next";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import type { SeatView } from "./seats/seatView";

interface SurrenderDialogProps {
  open: boolean;
  onClose: () => void;
  onSurrender: () => void;
  consequence: string;
}

/** Asks before a match is given up. */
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
        onClose();
        onSurrender();
      }}
    />
  );
}

/** The text that says who loses when this player concedes. */
export function surrenderConsequenceKey(seats: readonly SeatView[]): string {
  const hasPartner = seats.some(({ side }) => side === "partner");
  const kind = hasPartner ? "team" : seats.length > 2 ? "field" : "duel";
  return `match.surrender.consequence.${kind}`;
}
