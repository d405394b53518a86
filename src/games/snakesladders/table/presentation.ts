/*
 * Turns race states into what the table shows and what screen readers say: seats, status line,
 * tips, last move and outcome. Two sources are combined, the state and the roll on display, which
 * can be ahead of the state while a pawn is moving. `statusOf` compares their sequence numbers, so
 * that news of an older move isn't attached to the new roll.
 */
import type { PlayTip, TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { byPosition, FINAL_SQUARE } from "../board";
import type { LastMove, SnakesLaddersState } from "../rules";
import { seatMark } from "./pawns";

type Table = BaseGameModule<SnakesLaddersState>;

export interface Rolled {
  player: PlayerId;
  /** Null while the die is rolling. */
  roll: number | null;
  /** The `moveSeq` of the state after the roll. */
  seq: number;
}

/** `rolled` returns null when the roll is no longer shown. */
export function present(
  table: Table,
  rolled: () => Rolled | null,
): TablePresentation<SnakesLaddersState> {
  return {
    ...table.presentationBase(),
    seats: ({ players, positions }) =>
      players.map((playerId, seat) => ({
        seat,
        playerId,
        mark: seatMark(seat),
        metric: table.seatMetric("ui.unit.square", positions[playerId]!, FINAL_SQUARE),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state, rolled()),
    lastMove: (state) => moveInWords(table, state).join(". ") || null,
    // No tip appears while a roll is on display.
    guidance: (state) => (rolled() ? null : tipFor(table, state)),
    outcome(state) {
      const { ranking } = state;
      const subtitle = table.text(`ui.reason.${state.endReason ?? "reached_finish"}`);
      // With a ranking the order is final; otherwise the table derives the outcome with the help
      // of `byPosition`.
      if (ranking.length > 0) return { ranking, draw: false, subtitle };
      return table.outcomeOf(state, subtitle, byPosition);
    },
  };
}

/**
 * Picks the first that applies: nothing after the end, the rolling die, news of a move, a hint to
 * the player on turn, then the last roll.
 */
function statusOf(
  table: Table,
  state: SnakesLaddersState,
  rolled: Rolled | null,
): TableStatus | null {
  const { phase, lastMove, lastRoll, turn, moveSeq } = state;
  if (phase === FINISHED_PHASE) return null;
  const number = table.fmt();
  // True just for a die in motion: without a roll on display the expression is undefined, not
  // null.
  if (rolled?.roll === null) {
    return { tone: "active", text: textAbout(table, rolled.player, "ui.rolling") };
  }
  // While the pawn is moving, `state` is still the previous one.
  const hasArrived = rolled ? rolled.seq === moveSeq : lastMove?.player === turn;
  // Without a roll on display, old news stays if its player is on turn again, as after a six.
  const news = lastMove && hasArrived ? newsOf(table, lastMove) : [];
  // The number rolled goes first, unless the pawn has arrived and the news already mentions the
  // extra turn.
  if (rolled && !(hasArrived && lastMove?.extraTurn)) {
    const values = { roll: number(rolled.roll) };
    news.unshift(textAbout(table, rolled.player, "ui.rollResult", values, "ui.rollResultSelf"));
  }
  if (news.length > 0) {
    // Before the pawn arrives, `lastMove` belongs to an earlier roll, and its snake mustn't colour
    // this message.
    const isBad = hasArrived && (lastMove?.transition === "snake" || lastMove?.overshoot);
    return { tone: isBad ? "alert" : "idle", text: table.joined(...news), isMove: true };
  }
  if (table.isOwnTurn(state)) return { tone: "active", text: table.text("ui.rollHint") };
  const last = lastRoll && table.text("ui.lastRoll", { roll: number(lastRoll) });
  return { tone: "idle", text: last || table.text("ui.dieWaiting") };
}

/**
 * A link and an overshoot exclude each other, but an extra turn can join either. A six from 92
 * reports the snake from 98 to 79 and then the extra roll.
 */
function newsOf(table: Table, move: LastMove): string[] {
  const { player, transition, overshoot, extraTurn, landed, to } = move;
  const number = table.fmt();
  const news: string[] = [];
  if (transition) {
    news.push(table.text(`ui.route.${transition}`, { from: number(landed), to: number(to) }));
  }
  if (overshoot) news.push(textAbout(table, player, "ui.overshoot"));
  if (extraTurn) news.push(textAbout(table, player, "ui.extraTurn"));
  return news;
}

/** Uses the second person for the player at this device, and the name for others. */
function textAbout(table: Table, player: PlayerId, key: string, values = {}, ownKey = key): string {
  // Texts about others use the key with `By` added, so both variants must exist for a key passed
  // here.
  return table.actingSeat(player) === player
    ? table.text(ownKey, values)
    : table.text(`${key}By`, { ...values, name: table.isolatedName(player) });
}

function tipFor(table: Table, state: SnakesLaddersState): PlayTip | null {
  if (!table.isOwnTurn(state)) return null;
  const left = FINAL_SQUARE - state.positions[state.turn!]!;
  // From 94 on, a single roll can reach the last square: 100 - 94 = 6.
  return left <= 6 ? table.playTip("finish", { n: table.fmt()(left) }) : table.playTip("roll");
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: SnakesLaddersState): string {
  const squares = state.players.map((player) => {
    const square = state.positions[player]!;
    // Position 0 is falsy and means that the pawn is still waiting at the start.
    const place = square
      ? table.text("ui.square", { square: table.fmt()(square) })
      : table.text("ui.waitingAtStart");
    return `${table.about(player).name}: ${place}`;
  });
  const facts = [table.text("ui.a11y.board"), table.turnTitle(state), ...squares];
  return [...facts, ...moveInWords(table, state)].join(". ");
}

/**
 * Returns separate sentences, none before the first roll, and leaves joining them to the callers.
 */
function moveInWords(table: Table, { lastMove, phase }: SnakesLaddersState): string[] {
  if (!lastMove) return [];
  const number = table.fmt();
  const { player, from, landed, to, roll, overshoot, transition, extraTurn } = lastMove;
  const mover = table.about(player);
  const walk = overshoot ? "overshoot" : from === 0 ? "lastMoveFromStart" : "lastMove";
  const values = { ...mover, roll: number(roll), from: number(from), landed: number(landed) };
  const words = [table.text(`ui.a11y.${walk}`, values)];
  // The first sentence ends at the square reached by the roll, so this one starts there and not at
  // `from`.
  if (transition) {
    words.push(
      table.text(`ui.a11y.${transition}`, { ...mover, from: number(landed), to: number(to) }),
    );
  }
  // A winning six still has `extraTurn` set, but no roll follows once the race is finished.
  if (extraTurn && phase !== FINISHED_PHASE) {
    words.push(table.text("ui.a11y.extraTurn"));
  }
  return words;
}
