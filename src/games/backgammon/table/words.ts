/*
 * Turns a backgammon state into the short texts that players and spectators read or hear. The
 * functions hold no state: each takes the table, which supplies translation, number format and the
 * viewer's role, and picks a text key from the state. Titles, notes and event lines vary with who
 * is looking: a spectator, the player concerned or the rival. Board positions go through one label
 * function, so the last-move line and the spoken board name places alike.
 */
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { BarOrPoint, OffOrPoint, Seat } from "../board";
import type { BackgammonState, DicePair } from "../state";
import { mustEnter } from "./choice";

type Table = BaseGameModule<BackgammonState>;

/**
 * A place that isn't a number is itself the text key, so "bar" reads `ui.bar` and "off" reads
 * `ui.off`.
 */
export function pointLabel(table: Table, place: BarOrPoint | OffOrPoint): string {
  if (typeof place !== "number") return table.text(`ui.${place}`);
  return table.text("ui.point", { n: table.fmt()(place) });
}

export function diceLabel(table: Table, dice: DicePair | null): string {
  // Null dice still give the full sentence, with nothing in place of the pair. The joining text
  // brings its own spaces, so 3 and 5 become "3 and 5" in English.
  const pair = dice ? dice.map(table.fmt()).join(table.text("ui.diceJoin")) : "";
  return table.text("ui.diceRolled", { dice: pair });
}

/**
 * The order of the checks matters: once the finished case has returned, `turn` is known to be a
 * player for everything below. `from` is the checker already picked, or null, and counts only when
 * the viewer controls the turn.
 */
export function titleFor(table: Table, state: BackgammonState, from: BarOrPoint | null): string {
  const { phase, turn, cube } = state;
  if (phase === "finished" || turn === null) return table.endText("ui.roundFinished");
  if (phase === "double") {
    const key = table.spectating() ? "ui.doubleWatch" : "ui.doubleOffered";
    // The name in this text is that of the player who offered the double, and `turn` stands in
    // when no offer is recorded.
    return table.text(key, table.about(cube.pendingBy ?? turn));
  }
  if (table.controls(turn)) {
    if (phase === "roll") return table.invitation("ui.roll");
    return table.invitation(from === null ? "ui.chooseChecker" : "ui.chooseDestination");
  }
  const name = table.isolatedName(turn);
  return table.spectating() ? table.text("ui.turn", { name }) : table.text("ui.waiting");
}

/**
 * Returns an empty string when there is nothing to add to the title, as for a viewer who doesn't
 * control the turn once the opening is past.
 */
export function noteFor(table: Table, state: BackgammonState, from: BarOrPoint | null): string {
  if (state.phase === "finished") return "";
  const acts = table.controls(state.turn);
  const opening = openingLine(table, state);
  // The opening line gives way to the hints once the acting player has picked a checker. Viewers
  // who don't act keep it until the first move is made.
  if (opening && (from === null || !acts)) return opening;
  if (!acts || state.phase === "double") return "";
  if (state.phase === "roll") return table.invitation("ui.rollHint");
  // Checkers on the bar come before the pick-a-checker hints, because no other move is allowed
  // until they have entered.
  if (mustEnter(state.allowedMoves)) return table.invitation("ui.barFirst");
  return table.invitation(from === null ? "ui.moveHint" : "ui.targetHint");
}

/** Explains at the first move who starts, with both opening dice. */
function openingLine(table: Table, state: BackgammonState): string {
  const { moveNumber, moveSeq, phase, turn, players, openingRoll } = state;
  // One counter above zero is enough to show that play has begun, so the line appears just before
  // the first move.
  if (moveNumber + moveSeq > 0 || phase !== "move" || turn === null) return "";
  const starter = players.indexOf(turn);
  // `rolls` is in seat order, and this puts the starter's die first. With rolls of 2 and 6 and the
  // second seat on turn, `starter` is 1, so `high` is 6 and `low` is 2.
  const [high, low] = [starter, 1 - starter].map((seat) => table.fmt()(openingRoll.rolls[seat]!));
  const me = table.host?.match.myPlayerId;
  if (table.spectating() || me === null) {
    return table.text("ui.opening", { name: table.isolatedName(turn), high, low });
  }
  // When the rival starts, the viewer's own die is the second one, hence the swapped values.
  return me === turn
    ? table.invitation("ui.openingYou", { mine: high, theirs: low })
    : table.text("ui.openingRival", { mine: low, theirs: high });
}

/**
 * `hitter` is a seat index, not a player id, so it goes through `players` before it is compared
 * with the viewer.
 */
export function hitLine(table: Table, state: BackgammonState, hitter: Seat): string {
  if (table.spectating()) return table.text("ui.hitWatch");
  const me = table.host?.match.myPlayerId;
  if (me === null) return table.text("ui.hit");
  return table.text(state.players[hitter] === me ? "ui.hitByYou" : "ui.hitYou");
}

export function noMoveLine(table: Table, roller: PlayerId): string {
  const me = table.host?.match.myPlayerId;
  if (table.spectating() || me === null) return table.text("ui.noMoveWatch");
  return table.text(roller === me ? "ui.noMove" : "ui.noMoveRival");
}

export function endLine(table: Table, { endReason, winType, score }: BackgammonState): string {
  // A game borne off, or one with no reason set, is named by its kind of win, with "normal" when
  // none is set. Other reasons have their own text under `ui.reason`.
  const label =
    endReason === null || endReason === "borne_off"
      ? table.text(`ui.winType.${winType ?? "normal"}`)
      : table.text(`ui.reason.${endReason}`);
  if (score === null) return label;
  return table.text("ui.endLine", { label, points: table.counted("ui.points", score) });
}

/**
 * Null means that no move has been made yet, so there is no line to show.
 */
export function lastMoveLine(table: Table, { players, lastMove }: BackgammonState): string | null {
  if (!lastMove) return null;
  const { move, seat } = lastMove;
  const [from, to] = [pointLabel(table, move.from), pointLabel(table, move.to)];
  const key = move.to === "off" ? "ui.a11y.lastOff" : "ui.a11y.lastMove";
  return table.text(key, { ...table.about(players[seat]!), from, to });
}

/** The accessible name of the board: the position of every checker. */
export function describeBoard(table: Table, state: BackgammonState): string {
  const number = table.fmt();
  const sides = state.players.map((player) => {
    // The number is the index in the shared `points` array plus one, for both players alike, so
    // index 0 is read as point 1. Points held by the rival or by nobody add nothing.
    const places = state.points.flatMap(({ owner, count }, index) =>
      owner === player ? [{ place: index + 1, count }] : [],
    );
    const barred = state.bar[player]!;
    // The bar comes after the points and is left out when empty.
    const stacks = [...places, ...(barred > 0 ? [{ place: "bar" as const, count: barred }] : [])];
    const listed = stacks.map(({ place, count }) =>
      table.text("ui.a11y.stack", { place: pointLabel(table, place), n: number(count) }),
    );
    const pips = table.text("ui.pips", { n: number(state.pips[player]!) });
    return `${table.about(player).name}: ${table.joined(pips, ...listed)}`;
  });
  return [table.text("ui.a11y.board"), ...sides].join(". ");
}
