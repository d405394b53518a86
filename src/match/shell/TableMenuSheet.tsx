/*
 * Shows the menu of a table and, separately, the dialog that confirms a surrender. The parent
 * controls whether the menu is open and the menu object closes it, while the dialog's state lives
 * here. Choosing to surrender closes the menu and opens the dialog; only confirming there calls
 * onSurrender. The seats decide whether the player is still in the match and which consequence
 * both places describe.
 */
import { type ReactNode, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { MenuTools } from "./MenuTools";
import { SurrenderDialog } from "./SurrenderDialog";
import type { SeatView } from "./seats/seatView";
import type { TableMenu } from "./useTableMenu";

interface TableMenuSheetProps {
  open: boolean;
  menu: TableMenu;
  /** Adds the tools that the bar has no room for on small phones. */
  hasTools: boolean;
  /**
   * The rules row is also disabled once the match has finished.
   */
  hasRules: boolean;
  seats: readonly SeatView[];
  finished: boolean;
  /** What happens to the match if the player leaves. If absent, the menu doesn't mention it. */
  leaving?: "continues" | "ends";
  /** Absent if the match has no list of moves. */
  onOpenTimeline?: () => void;
  onLeave: () => void;
  /** Absent if players can't surrender. */
  onSurrender?: () => void;
  children?: ReactNode;
}

const LEAVING = {
  continues: "match.menu.leaveContinues",
  ends: "match.menu.leaveEnds",
} as const;

export function TableMenuSheet({
  open,
  menu,
  hasTools,
  hasRules,
  seats,
  finished,
  leaving,
  onOpenTimeline,
  onLeave,
  onSurrender,
  children,
}: TableMenuSheetProps) {
  const { t } = useTranslation();
  const [conceding, setConceding] = useState(false);
  // Computed once, so that the menu row and the dialog give the same warning.
  const consequence = t(consequenceKey(seats));
  // False as soon as the player's own seat is out, even if the others play on. If no seat is
  // marked as the player's, this depends on finished alone, so onSurrender must then be left out
  // to hide the surrender row.
  const isPlaying = !finished && !seats.some(({ isYou, out }) => isYou && out);
  const canSurrender = isPlaying && onSurrender !== undefined;
  return (
    <>
      <ActionSheet
        open={open}
        title={t("match.more")}
        onClose={() => menu.setOpen(false)}
        onClosed={menu.afterClose}
      >
        {hasTools && <MenuTools menu={menu} hasRules={hasRules && !finished} />}
        {onOpenTimeline && (
          <ActionRow
            icon={<Icon name="board" />}
            label={t("match.timeline.title")}
            description={t("match.menu.timeline")}
            onClick={() => {
              // The menu is told to close before the timeline is opened.
              menu.setOpen(false);
              onOpenTimeline();
            }}
          />
        )}
        {children}
        <ActionRow
          icon={<Icon name="leave" />}
          label={t(finished ? "match.backToHub" : "match.menu.leave")}
          description={isPlaying && leaving && t(LEAVING[leaving])}
          onClick={onLeave}
        />
        {canSurrender && (
          <div className="game-menu-danger">
            <ActionRow
              icon={<Icon name="flag" />}
              label={t("match.surrender.action")}
              description={consequence}
              tone="danger"
              onClick={() => {
                // The dialog is rendered beside the menu, not inside it, so it can stay open while
                // the menu closes. It also requires canSurrender, so it disappears if the match
                // ends before the player confirms.
                menu.setOpen(false);
                setConceding(true);
              }}
            />
          </div>
        )}
      </ActionSheet>
      <SurrenderDialog
        open={conceding && canSurrender}
        consequence={consequence}
        onClose={() => setConceding(false)}
        onSurrender={() => onSurrender?.()}
      />
    </>
  );
}

/** The text that says who loses if this player surrenders. */
function consequenceKey(seats: readonly SeatView[]): string {
  // A partner takes precedence over the number of seats: four seats with a partner give "team",
  // three without one give "field", and two give "duel". Each result needs a matching text.
  const hasPartner = seats.some(({ side }) => side === "partner");
  const kind = hasPartner ? "team" : seats.length > 2 ? "field" : "duel";
  return `match.surrender.consequence.${kind}`;
}
