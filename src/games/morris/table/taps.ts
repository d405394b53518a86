/*
 * Turns the legal moves of a state into marks for the board, and a tap into a move, a new
 * selection or an error. Both functions read `legalMoves` instead of working out the rules again,
 * so marks and taps agree. The selection is passed in and handed back, since nothing is stored
 * here.
 */
import type { Point } from "../board";
import type { MorrisMove, MorrisState } from "../rules";

/** What to mark while the viewer can play. */
export interface TableHints {
  placeable: readonly Point[];
  /** Movable men, the selected one, and its targets. */
  selectable: readonly Point[];
  selected: Point | null;
  targets: readonly Point[];
  /** The rival's men that can be removed. */
  removable: readonly Point[];
}

export const NO_HINTS: TableHints = {
  placeable: [],
  selectable: [],
  selected: null,
  targets: [],
  removable: [],
};

/** The result of a tap: a move, a new selection, or an error. */
export interface Step {
  selected: Point | null;
  move?: MorrisMove;
  error?: string;
}

export function hintsOf({ legalMoves }: MorrisState, selected: Point | null): TableHints {
  const hints = { placeable: [], selectable: [], targets: [], removable: [] } as Record<
    Exclude<keyof TableHints, "selected">,
    Point[]
  >;
  for (const move of legalMoves) {
    if (move.type === "place") hints.placeable.push(move.point);
    else if (move.type === "remove") hints.removable.push(move.point);
    else {
      // A man has one legal move per target, so it would otherwise be listed several times.
      if (!hints.selectable.includes(move.from)) hints.selectable.push(move.from);
      if (move.from === selected) hints.targets.push(move.to);
    }
  }
  return { ...hints, selected };
}

export function tapPoint(state: MorrisState, selected: Point | null, point: Point): Step {
  // While `selected` is null no sliding move matches, so the first tap on a man can't move it.
  const isMeant = (legal: MorrisMove) =>
    legal.type === "move" ? legal.from === selected && legal.to === point : legal.point === point;
  const move = state.legalMoves.find(isMeant);
  if (move) return { selected: null, move };
  if (state.phase === "moving") {
    // This must come before the next check: the selected man is movable too and would just be
    // selected again.
    if (point === selected) return { selected: null };
    const isMovable = hintsOf(state, null).selectable.includes(point);
    if (isMovable) return { selected: point };
  }
  return { selected: null, error: refusalOf(state, selected, point) };
}

function refusalOf(state: MorrisState, selected: Point | null, point: Point): string {
  const { board, phase, turn, white } = state;
  const man = board[point];
  const isOwn = man === (turn === white ? "w" : "b");
  // An empty point gets here only when `legalMoves` doesn't offer it.
  if (phase === "placing") return man ? "errors.point_taken" : "errors.wrong_phase";
  if (phase === "moving" && selected !== null) {
    // Movable own men were already handled as a change of selection. With 4 selected in the test
    // position, 1 holds a man and gives `point_taken`, while the empty 8 gives `not_adjacent`.
    return man ? "errors.point_taken" : "errors.not_adjacent";
  }
  if (!man) return "errors.no_piece";
  // A removable rival would have matched a legal move, so a rival's man that is left counts as
  // standing in a mill.
  if (phase === "removing") return isOwn ? "errors.remove_own" : "errors.in_mill";
  return isOwn ? "errors.no_legal_move" : "errors.not_your_piece";
}
