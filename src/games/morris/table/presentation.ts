/*
 * Turns a game state into the words and colours around the board: seat details, status line, last
 * move, tips, outcome and the description for screen readers. The functions handed out by present
 * take the state to show as an argument, and ask the table for translated text and for whose turn
 * the viewer sees. Seat details and the screen reader text share one helper, as do the last move
 * line and that text, so the wording stays the same in both places.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type Color, colorOf, NO_PROGRESS_LIMIT, type Point, rivalColor } from "../board";
import type { MorrisState } from "../rules";
import { POINT_GRID } from "./layout";
import { colorOfSeat, SIDES } from "./sides";

type Table = BaseGameModule<MorrisState>;

/** Warn the players this many moves before a draw. */
const DRAW_WARNING_MOVES = 20;

/**
 * The selection comes as a function because it changes after this call; the status reads it anew
 * each time.
 */
export function present(
  table: Table,
  selected: () => Point | null,
): TablePresentation<MorrisState> {
  // Worked out once, from the table's state at the time of the call, unlike the functions below,
  // which get a state each time.
  const sides = [0, 1].map((seat) => SIDES[colorOfSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: sides.map(({ seat }) => seat),
    seatDark: sides.map(({ seatDark }) => seatDark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const color = colorOf(state, playerId);
        const hasPlaced = (state.counts[playerId] ?? 0) > 0;
        // The seat panel has no room for both counts, so before the first man is placed show only
        // the men in hand.
        const detail = hasPlaced
          ? sideDetail(table, state, playerId)
          : table.counted("ui.inHand", state.hands[color]);
        return { seat, playerId, detail, mark: { kind: "disc", color: SIDES[color].face } };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state, selected() !== null),
    // While the player is asked to remove a man, the text needn't mention the mill again.
    lastMove: (state) =>
      lastMoveText(table, state, state.phase !== "removing" || !table.isOwnTurn(state)),
    guidance(state) {
      const { phase, turn, flying, legalMoves, mills } = state;
      if (turn === null || !table.isOwnTurn(state)) return null;
      if (phase === "placing") return table.playTip("place");
      if (phase === "removing") {
        // The tip depends on the moves on offer: if at least one man that may be removed stands in
        // a mill, the "inside" tip replaces the usual "take".
        const stands = (point: Point) => mills.some(({ line }) => line.includes(point));
        const isInside = legalMoves.some((move) => move.type === "remove" && stands(move.point));
        return table.playTip(isInside ? "inside" : "take");
      }
      return table.playTip(flying[colorOf(state, turn)] ? "fly" : "move");
    },
    outcome(state) {
      // A state without an end reason gets the text for "reduced".
      const reason = table.text(`ui.reason.${state.endReason ?? "reduced"}`);
      // The platform's shell already shows the remaining men beside each player.
      const subtitle = table.standalone ? table.joined(material(table, state), reason) : reason;
      return table.outcomeOf(state, subtitle);
    },
  };
}

function sideDetail(table: Table, state: MorrisState, player: PlayerId): string {
  const onBoard = table.counted("ui.pieces", state.counts[player] ?? 0);
  const inHand = state.hands[colorOf(state, player)];
  // With an empty hand the count on the board is enough.
  if (inHand === 0) return onBoard;
  return table.text("ui.seatDetail", { onBoard, hand: table.counted("ui.inHand", inHand) });
}

function statusOf(table: Table, state: MorrisState, hasSelected: boolean): TableStatus | null {
  const { phase, turn, flying } = state;
  if (turn === null) return null;
  const color = colorOf(state, turn);
  const colorName = (of: Color) => ({ color: table.text(`ui.color.${of}`) });
  // The turn stays with the player who closed the mill while a man is removed, so the man to be
  // taken has the rival's colour.
  const taken = colorName(rivalColor(color));
  const warning = drawWarning(table, state);
  if (!table.isOwnTurn(state)) {
    // While the rival thinks, the viewer sees just the draw warning, or nothing. A pending removal
    // is the exception, since it costs the viewer a man.
    if (phase !== "removing") return warning;
    const name = table.isolatedName(turn);
    return { tone: "alert", text: table.text("ui.millTaking", { name, ...taken }) };
  }
  if (phase === "removing") return { tone: "alert", text: table.text("ui.removeHint", taken) };
  const idle = (key: string) => ({ tone: "idle", text: table.text(key, colorName(color)) });
  if (phase === "placing") return idle("ui.placeHint");
  if (flying[color]) return idle("ui.flyingHint");
  // The warning takes the place of the ordinary hint, whether or not a man is selected.
  return warning ?? idle(hasSelected ? "ui.moveChoices" : "ui.moveHint");
}

function drawWarning(table: Table, { phase, noProgress }: MorrisState): TableStatus | null {
  // With noProgress 20 below the limit, left is 20 and the warning starts; at 5 below, it counts
  // 5. Once the limit is reached, left is 0 and there is no warning.
  const left = NO_PROGRESS_LIMIT - noProgress;
  if (phase !== "moving" || left < 1 || left > DRAW_WARNING_MOVES) return null;
  return { tone: "alert", text: table.counted("ui.drawNear", left) };
}

function lastMoveText(table: Table, state: MorrisState, withMill = true): string | null {
  const { lastMove } = state;
  if (!lastMove) return null;
  const mover = colorOf(state, lastMove.player);
  // A removal is about the other side's man: when white removes, the text names a black man.
  const color = lastMove.type === "remove" ? rivalColor(mover) : mover;
  const man = table.text(`ui.a11y.${color === "w" ? "white" : "black"}`);
  const place = (point: Point) => table.cellText("ui.a11y.place", POINT_GRID[point]!);
  // A move has two places to name, while placing and removing have one, so the texts take
  // different parameters.
  const where =
    lastMove.type === "move"
      ? { from: place(lastMove.from), to: place(lastMove.to) }
      : { place: place(lastMove.point) };
  return table.joined(
    table.text(`ui.a11y.last.${lastMove.type}`, { man, ...where }),
    withMill && lastMove.mills.length > 0 && table.text("ui.a11y.mill"),
  );
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: MorrisState): string {
  const sides = (["w", "b"] as const).map((color) => {
    const player = color === "w" ? state.white : state.black;
    return `${table.text(`ui.color.${color}`)}: ${sideDetail(table, state, player)}`;
  });
  const facts = [table.text("ui.a11y.board"), ...sides, table.turnTitle(state)];
  const lastMove = lastMoveText(table, state);
  // Added only if there was a move, so that the joined text doesn't end in an empty sentence.
  if (lastMove) facts.push(lastMove);
  return facts.join(". ");
}

/**
 * Counts the men still to be placed as well: a whiteCount of 5 with 2 in hand gives 7.
 */
function material(table: Table, { whiteCount, blackCount, hands }: MorrisState): string {
  const number = table.fmt();
  return table.text("ui.materialRemaining", {
    white: number(whiteCount + hands.w),
    black: number(blackCount + hands.b),
  });
}
