import { type ReactNode, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { SurrenderDialog } from "./SurrenderDialog";
import type { SeatView } from "./seats/seatView";

interface TableMenuSheetProps {
  open: boolean;
  onClose: () => void;
  seats: readonly SeatView[];
  finished: boolean;
  /** Whether the table goes on without the player; nothing is said where it does not matter. */
  leaving?: "continues" | "ends";
  onLeave: () => void;
  /** Absent where nobody can concede. */
  onSurrender?: () => void;
  children?: ReactNode;
}

const LEAVING = {
  continues: "match.menu.leaveContinues",
  ends: "match.menu.leaveEnds",
} as const;

/** What can be done at a table beside playing. */
export function TableMenuSheet({
  open,
  onClose,
  seats,
  finished,
  leaving,
  onLeave,
  onSurrender,
  children,
}: TableMenuSheetProps) {
  const { t } = useTranslation();
  const [conceding, setConceding] = useState(false);
  const consequence = t(consequenceKey(seats));
  return (
    <>
      <ActionSheet open={open} title={t("match.more")} onClose={onClose}>
        {children}
        <ActionRow
          icon={<Icon name="leave" />}
          label={t(finished ? "match.backToHub" : "match.menu.leave")}
          description={!finished && leaving && t(LEAVING[leaving])}
          onClick={onLeave}
        />
        {!finished && onSurrender && (
          <div className="game-menu-danger">
            <ActionRow
              icon={<Icon name="flag" />}
              label={t("match.surrender.action")}
              description={consequence}
              tone="danger"
              onClick={() => {
                onClose();
                setConceding(true);
              }}
            />
          </div>
        )}
      </ActionSheet>
      <SurrenderDialog
        open={conceding && !finished}
        consequence={consequence}
        onClose={() => setConceding(false)}
        onSurrender={() => onSurrender?.()}
      />
    </>
  );
}

/** The text that says who loses when this player concedes. */
function consequenceKey(seats: readonly SeatView[]): string {
  const hasPartner = seats.some(({ side }) => side === "partner");
  const kind = hasPartner ? "team" : seats.length > 2 ? "field" : "duel";
  return `match.surrender.consequence.${kind}`;
}
