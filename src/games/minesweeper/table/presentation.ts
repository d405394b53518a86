import type { PlayTip, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BoardTargets } from "@/runtime/scene/boardTargets";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { MinesweeperState } from "../state";
import type { MinesweeperFinale } from "./finale";

/** What the presentation and the dock can access. */
export interface SweepTable extends BaseGameModule<MinesweeperState> {
  readonly isAlone: boolean;
  /** A tap places a flag instead of opening the cell. */
  readonly flagMode: boolean;
  /** The focusable cells for keyboard and screen readers. */
  readonly targets: BoardTargets | null;
  /** A short message about the player's last move. */
  readonly news: string | null;
  /** The player whose field is shown; null for spectators. */
  viewer(): PlayerId | null;
  /** Whether the viewer can open and flag cells now. */
  mayDig(state: MinesweeperState): boolean;
  /** True during the penalty, and until the player confirms to continue. */
  isRecovering(state: MinesweeperState): boolean;
  /** The remaining penalty in milliseconds. */
  penaltyLeftMs(): number;
  finale(state: MinesweeperState): MinesweeperFinale | null;
}

export function present(table: SweepTable): TablePresentation<MinesweeperState> {
  return {
    ...table.presentationBase(),
    seats: ({ players, racers }) =>
      players.map((playerId, seat) => ({
        seat,
        playerId,
        mark: { kind: "disc", color: table.cfg.seatColors[seat]! },
        metric: table.seatMetric("ui.unit.cleared", racers[playerId]?.progress ?? 0),
      })),
    activeSeats({ phase, players, ready }) {
      if (phase === FINISHED_PHASE) return [];
      return players.flatMap((player, seat) => (phase === "ready" && ready[player] ? [] : [seat]));
    },
    status(state) {
      const key = statusKey(table, state);
      const isAlarm = state.endReason === "solo_mine" || table.isRecovering(state);
      return key === null ? null : { text: table.text(key), tone: isAlarm ? "alert" : "active" };
    },
    outcome(state) {
      return table.isAlone ? null : table.outcomeOf(state, endInWords(table, state));
    },
    guidance: (state) => tipFor(table, state),
  };
}

function statusKey(table: SweepTable, state: MinesweeperState): string | null {
  const { phase, endReason } = state;
  if (table.isAlone) {
    if (phase !== FINISHED_PHASE) return "ui.solo.status";
    return endReason === "solo_cleared" ? "ui.solo.cleared" : "ui.solo.mine";
  }
  if (phase === FINISHED_PHASE) return null;
  if (phase === "ready") return "ui.readyHint";
  if (table.spectating()) return "ui.watchRace";
  return table.isRecovering(state) ? "ui.mineHit" : "ui.race";
}

/** Returns an empty text for unknown reasons, which a newer server may send. */
export function reasonOf(table: SweepTable, { endReason }: MinesweeperState): string {
  return table.text(`ui.reason.${endReason ?? "cleared"}`, { defaultValue: "" });
}

/** Without the platform's shell, the player's statistics aren't shown elsewhere. */
function endInWords(table: SweepTable, state: MinesweeperState): string {
  const reason = reasonOf(table, state);
  const viewer = table.viewer();
  if (!table.standalone || viewer === null) return reason;
  const number = table.fmt();
  const { mistakes, penaltyMs } = state.myStats;
  const figures = {
    progress: number(state.racers[viewer]?.progress ?? 0),
    mistakes: number(mistakes),
    penalty: number(penaltyMs / 1000),
  };
  return table.joined(table.text("ui.finalStats", figures), reason);
}

function tipFor(table: SweepTable, state: MinesweeperState): PlayTip | null {
  const { phase, ready, myStats, mineCount } = state;
  if (phase === FINISHED_PHASE || table.isRecovering(state)) return null;
  if (phase === "ready") {
    const viewer = table.viewer();
    return viewer !== null && ready[viewer] ? null : table.playTip("ready");
  }
  const { isAlone, flagMode } = table;
  if (isAlone && flagMode && myStats.flags === mineCount) return table.playTip("limit");
  if (isAlone && !flagMode && myStats.cleared === 0) return table.playTip("safe");
  return table.playTip(flagMode ? "flag" : "number");
}
