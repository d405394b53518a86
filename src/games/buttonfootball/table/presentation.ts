/*
 * Turns the state of a match into what the table shows around the pitch: seats, status, last move,
 * guidance, outcome and replay. present returns an object of functions that take the state when
 * asked, so they hold no copy of it; the helpers below choose the text keys and the table supplies
 * the words. The spread of presentationBase comes first, so the entries after it win.
 */
import type { PlayTip, ResultReplay, TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { flicksToWhistle, isGoldenGoal } from "../flickMoves";
import type { ButtonFootballState } from "../rules";
import { percent } from "./dock";
import { TEAM_MARKS } from "./look";

interface FootballTable extends BaseGameModule<ButtonFootballState> {
  isFineOpen(): boolean;
  isRolling(): boolean;
  tip(): PlayTip | null;
  replayGoal(done: () => void): boolean;
}

const GOALS_TO_WIN = 2;
/**
 * Only a match that ended for one of these reasons can offer its last goal as a replay.
 */
const PLAYED_OUT = ["goals", "golden_goal", "final_whistle"];

export function present(table: FootballTable): TablePresentation<ButtonFootballState> {
  const { seatColors } = table.cfg;
  return {
    ...table.presentationBase(),
    meanwhile: () => (table.isRolling() ? table.text("ui.status.moving") : null),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: table.text(`ui.teams.${seat}`),
        mark: {
          kind: "vector",
          viewBox: "0 0 24 24",
          paths: [TEAM_MARKS[seat === 1 ? 1 : 0]],
          color: seatColors[seat]!,
        },
        metric: table.seatMetric("ui.unit.goals", state.score[seat]!, GOALS_TO_WIN),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    lastMove: (state) => flickText(table, state),
    guidance: (state) => (table.mayAct(state) ? table.tip() : null),
    resultReplay: (state) => replayOf(table, state),
    outcome: (state) => {
      // A missing end reason is shown as `goals`; a draw has its own text whatever the reason.
      const reason = `ui.reason.${state.endReason ?? "goals"}`;
      return table.outcomeOf(state, table.text(state.winner === "draw" ? "ui.drawReason" : reason));
    },
  };
}

/**
 * The first case that applies wins: nothing once finished or without a turn, then sending, then
 * the clock note, then nothing for spectators, then the hint for the player on turn or the one
 * waiting.
 */
function statusOf(table: FootballTable, state: ButtonFootballState): TableStatus | null {
  const { phase, turn, kickOff } = state;
  if (phase === FINISHED_PHASE || turn === null) return null;
  if (table.isDelayed) return { tone: "idle", text: table.text("ui.status.sending") };
  const isOwn = table.controls(turn);
  const note = clockNote(table, state);
  // The note replaces the usual status: there is no room for both, and the line names the player on
  // turn anyway.
  if (note) return { tone: isOwn || table.spectating() ? "alert" : "idle", text: note };
  if (table.spectating()) return null;
  const said = (key: string, tone: string) => ({ tone, text: table.text(`ui.status.${key}`) });
  if (!isOwn) return said(kickOff ? "rivalKickOff" : "waiting", "idle");
  return said(table.isFineOpen() ? "tapAim" : kickOff ? "kickOff" : "aim", "active");
}

/**
 * The golden goal comes first; otherwise the count is shown unless flicksToWhistle gives null.
 */
function clockNote(table: FootballTable, { flicks, score }: ButtonFootballState): string | null {
  if (isGoldenGoal(flicks, score)) return table.text("ui.status.golden");
  const left = flicksToWhistle(flicks);
  return left === null ? null : table.counted("ui.status.flicksLeft", left);
}

function flickText(table: FootballTable, { lastFlick }: ButtonFootballState): string | null {
  if (!lastFlick) return null;
  // `goal` holds a seat: that of the player who flicked means a goal, the other one an own goal.
  const { seat, piece, power, goal } = lastFlick;
  return table.joined(
    table.text(`ui.teams.${seat}`),
    table.text(`ui.pieces.${piece}`),
    table.text("ui.power", { value: percent(table, power) }),
    goal !== null && table.text(goal === seat ? "ui.goal" : "ui.ownGoal"),
  );
}

function replayOf(table: FootballTable, state: ButtonFootballState): ResultReplay | null {
  const { phase, lastFlick, moveSeq, endReason } = state;
  // The sequence numbers must match, so that the goal belongs to the last move; after a later move
  // no replay is offered.
  const isDecided =
    phase === FINISHED_PHASE &&
    lastFlick?.seq === moveSeq &&
    lastFlick.goal !== null &&
    PLAYED_OUT.includes(endReason ?? "");
  if (!isDecided || table.isMoving()) return null;
  return { label: table.text("ui.replayGoal"), play: (done) => table.replayGoal(done) };
}
