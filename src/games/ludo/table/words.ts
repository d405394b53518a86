/*
 * Puts moves, positions and results into words for the move texts, the board label and the
 * notices. The functions only read the state and the table and return text; showing or speaking it
 * is left to the caller. Moves are described from the state before the move, while lost rolls and
 * pawns at home are described from the state after it. Messages about a player come in variants
 * for the player concerned and for the others.
 */
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { ENTRY_ROLL, HOME, TRACK_LENGTH, targetOf, YARD } from "../board";
import { capturedBy, homeCount, yardCount } from "../race";
import type { LudoState } from "../rules";

export type Table = BaseGameModule<LudoState>;

/**
 * The yard and home are checked first, since they would otherwise be numbered as squares: the yard
 * is -1 and would become square 0. Positions count from 0 and names from 1, so 3 is square 4; with
 * 40 track squares, 41 is lane square 2.
 */
export function squareName(table: Table, position: number): string {
  const number = table.fmt();
  if (position === YARD) return table.text("ui.a11y.yard");
  if (position === HOME) return table.text("ui.homeCell");
  return position < TRACK_LENGTH
    ? table.text("ui.square", { n: number(position + 1) })
    : table.text("ui.lane", { n: number(position - TRACK_LENGTH + 1) });
}

/** Describes a possible move: from where, to where, and which pawns it captures. */
export function moveInWords(table: Table, state: LudoState, piece: number): string {
  // The state must be the one before the move, with a player on turn.
  const victims = capturedBy(state, state.turn!, piece);
  const names = victims
    .map((victim) => table.isolatedName(victim))
    .join(table.text("ui.listSeparator"));
  // `you` can be true only for a single victim. With several, the text lists their names and
  // addresses nobody.
  const you = victims.length === 1 && table.about(victims[0]!).you;
  const hit = victims.length > 0 && table.text("ui.moveCaptures", { names, you });
  return table.joined(wayInWords(table, state, piece), hit);
}

/** Describes which piece moves from where to where. */
export function wayInWords(table: Table, state: LudoState, piece: number): string {
  // `turn` must be set, and `dice` too unless the piece is in the yard, where the text names no
  // squares.
  const { turn, pieces, dice } = state;
  const from = pieces[turn!]![piece]!;
  const way =
    from === YARD
      ? table.text("ui.moveEnter")
      : table.text("ui.moveChoice", {
          from: squareName(table, from),
          to: squareName(table, targetOf(from, dice!)),
        });
  return `${pawnName(table, piece)}: ${way}`;
}

export function pawnName(table: Table, piece: number): string {
  return table.text("ui.pawn", { n: table.fmt()(piece + 1) });
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: LudoState): string {
  const { players, pieces } = state;
  const places = players.map((player) => {
    const squares = pieces[player]!.map((position) => squareName(table, position));
    return `${table.about(player).name}: ${squares.join(table.text("ui.listSeparator"))}`;
  });
  // Full stops between the parts make a screen reader pause after each player.
  return [table.text("ui.a11y.board"), ...places, table.turnTitle(state)].join(". ");
}

/** True if every piece that isn't home is in the yard. */
export function needsSix({ pieces }: LudoState, player: PlayerId): boolean {
  const own = pieces[player]!;
  // With two pawns in the yard and two at home, 2 + 2 equals 4 and the result is true. One pawn on
  // the track makes it false, and so does having all four at home.
  return yardCount(own) > 0 && yardCount(own) + homeCount(own) === own.length;
}

/** Explains why the turn passed after a roll. */
export function lostRollInWords(table: Table, state: LudoState, player: PlayerId): string {
  // The state after the roll can be used because a lost roll moves no pawn. A lost six is
  // explained as having no move, since a six was not what was lacking.
  const reason = needsSix(state, player) && state.lastRoll !== ENTRY_ROLL ? "noSix" : "noMove";
  // Spectators are handled first, as the other two variants depend on which player this client
  // acts for.
  if (table.spectating()) return table.text(`ui.${reason}Watching`);
  return table.actingSeat(player) === player
    ? table.text(`ui.${reason}`)
    : table.text(`ui.${reason}By`, { name: table.isolatedName(player) });
}

export function captureInWords(table: Table, mover: PlayerId, victim: PlayerId): string {
  const me = table.actingSeat();
  const names = { name: table.isolatedName(mover), victim: table.isolatedName(victim) };
  // The mover and the victim are each addressed directly. Everyone else, spectators included, gets
  // the text that names both.
  if (me === mover) return table.text("ui.captured", names);
  return table.text(me === victim ? "ui.capturedYou" : "ui.capturedBy", names);
}

/**
 * `count` is the total after the move, so a second pawn arriving gives "2 of 4".
 */
export function pawnHomeInWords(table: Table, player: PlayerId, count: number): string {
  const n = table.fmt()(count);
  return table.actingSeat(player) === player
    ? table.text("ui.pawnHome", { n })
    : table.text("ui.pawnHomeBy", { n, name: table.isolatedName(player) });
}
