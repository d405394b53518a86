import { useOptionalSettings } from "@/account/settings/useSettings";
import { useTranslation } from "@/i18n/useTranslation";
import type { TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import type { TableFacts } from "../tableFacts";
import { GuidanceTip } from "../tips/GuidanceTip";
import { GameStatusBar } from "./GameStatusBar";

interface TableSituationProps {
  facts: TableFacts;
  adapter: TablePresentation | null;
  state: GameState | null;
  /** The end is being watched: the line keeps still. */
  inFinale: boolean;
  /** Somebody plays here, and may be helped. */
  plays: boolean;
  /** Everybody plays on this device, each in turn. */
  shared: boolean;
  guidanceBlocked: boolean;
  deadline: number | null;
  turnSeconds: number;
  race: boolean;
  /** The players sit at the corners of the board. */
  corners: boolean;
}

/** The line above the board: what is going on, and help for the move. */
export function TableSituation({
  facts,
  adapter,
  state,
  inFinale,
  plays,
  shared,
  guidanceBlocked,
  deadline,
  turnSeconds,
  race,
  corners,
}: TableSituationProps) {
  const { t } = useTranslation();
  const guided = useOptionalSettings()?.settings.appearance.guidance !== "off";
  const { seats, withdrawn, myTurn } = facts;
  const finished = facts.outcome !== null;
  const activeCount = seats.filter((seat) => seat.active).length;

  const reserve = guided && plays && adapter?.guidance !== undefined;
  const toMove = myTurn || (shared && activeCount > 0);
  const mayHelp = guided && toMove && !guidanceBlocked && !finished && !withdrawn;
  const tip = (mayHelp && state && adapter?.guidance?.(state)) || null;
  const status =
    withdrawn && !finished ? { text: t("match.withdrawn"), tone: "idle" as const } : facts.status;
  // The seats at the corners say whose turn it is; the line is only for whoever cannot see them.
  const unseen = corners && activeCount === 1 && !status && !tip && !reserve && !finished;

  return (
    <div className={unseen ? "sr-only" : "game-match-turn"}>
      <p role="status" className="sr-only">
        {state && adapter?.lastMove?.(state)}
      </p>
      <GuidanceTip
        tip={tip}
        quiet={status?.tone === "alert"}
        reserve={reserve}
        clock={deadline === null ? undefined : { deadline, turnSeconds }}
      >
        {(shownTip) => (
          <GameStatusBar
            seats={inFinale ? [] : seats}
            seatColors={adapter?.seatColors ?? []}
            isYourTurn={myTurn && !inFinale}
            finished={finished && !inFinale}
            status={inFinale ? null : status}
            tip={shownTip}
            race={race}
          />
        )}
      </GuidanceTip>
    </div>
  );
}
