import { cellAt, type Spot } from "@/runtime/grid/spots";
import { type CheckersMove, isSameSpot, pieceColor } from "../board";
import type { CheckersState } from "../rules";

/** A move that isn't complete yet. */
export interface Selection {
  from: Spot;
  /** Landings chosen so far. */
  chain: Spot[];
}

/** The result of a tap or drop. */
export interface Step {
  selection: Selection | null;
  /** Set when the selection is a complete move. */
  move?: CheckersMove;
  /** Text key that explains why the tap did nothing. */
  error?: string;
}

/** What the board highlights. */
export interface TableHints {
  movable: readonly Spot[];
  selected: Spot | null;
  /** Landings chosen so far. */
  chain: readonly Spot[];
  /** Possible next landings. */
  hops: readonly Spot[];
  /** `captures` can be taken next; `taken` have been jumped by the chain. */
  captures: readonly Spot[];
  taken: readonly Spot[];
  /** Capturing is mandatory now. */
  forced: boolean;
  /** The move was sent and isn't confirmed yet. */
  sent: boolean;
}

type Position = Pick<CheckersState, "board" | "legalMoves" | "turn" | "red">;

/** Legal moves that start with the selection. */
export function candidatesOf(
  { legalMoves }: Pick<CheckersState, "legalMoves">,
  selection: Selection | null,
): CheckersMove[] {
  if (!selection) return [];
  const { from, chain } = selection;
  return legalMoves.filter(
    (move) =>
      isSameSpot(move.from, from) &&
      chain.every((spot, index) => move.path[index] && isSameSpot(move.path[index], spot)),
  );
}

export function nextHops(state: Position, selection: Selection | null): Spot[] {
  const reached = selection?.chain.length ?? 0;
  const hops: Spot[] = [];
  for (const { path } of candidatesOf(state, selection)) {
    const hop = path[reached];
    if (hop && !hops.some((known) => isSameSpot(known, hop))) hops.push(hop);
  }
  return hops;
}

/** `isOpen`: the viewer may move. `isSent`: a move awaits confirmation. */
export function hintsOf(
  state: CheckersState,
  selection: Selection | null,
  { isOpen, isSent }: { isOpen: boolean; isSent: boolean },
): TableHints {
  const { from, chain } = selection ?? { from: null, chain: [] };
  const reached = chain.length;
  const sent = isSent && selection !== null;
  const none = { movable: [], hops: [], captures: [], taken: [], forced: false };
  if (!isOpen) return { ...none, sent, selected: sent ? from : null, chain: sent ? chain : [] };
  const candidates = candidatesOf(state, selection);
  return {
    selected: from,
    chain,
    sent,
    forced: state.mustCapture,
    movable: reached === 0 ? state.legalMoves.map((move) => move.from) : [],
    hops: nextHops(state, selection),
    captures: selection
      ? candidates.flatMap(({ captures }) => captures.slice(reached, reached + 1))
      : state.legalMoves.flatMap(({ captures }) => captures),
    taken: candidates[0]?.captures.slice(0, reached) ?? [],
  };
}

export function tapSquare(state: Position, selection: Selection | null, spot: Spot): Step {
  if (selection) {
    const isHop = nextHops(state, selection).some((hop) => isSameSpot(hop, spot));
    if (isHop) return extend(state, selection, [spot]);
    if (selection.chain.length > 0) return { selection, error: "errors.incomplete_capture" };
    if (isSameSpot(selection.from, spot)) return { selection: null };
  }
  if (state.legalMoves.some(({ from }) => isSameSpot(from, spot))) {
    return { selection: { from: spot, chain: [] } };
  }
  return { selection: null, error: selection ? "errors.illegal_move" : tapError(state, spot) };
}

/** Returns the selection for a drag that starts here, or null if nothing here can be dragged. */
export function pickPiece(
  state: Position,
  selection: Selection | null,
  spot: Spot,
): Selection | null {
  if (!selection || selection.chain.length === 0) return tapSquare(state, null, spot).selection;
  return isSameSpot(selection.chain.at(-1)!, spot) ? selection : null;
}

/** Also accepts a later landing of the chain, if only one way leads there. */
export function dropPiece(state: Position, selection: Selection, spot: Spot): Step {
  const reached = selection.chain.length;
  const ways = candidatesOf(state, selection).flatMap(({ path }) => {
    const end = path.findIndex((landing, index) => index >= reached && isSameSpot(landing, spot));
    return end < 0 ? [] : [path.slice(reached, end + 1)];
  });
  const distinct = new Map(ways.map((way) => [JSON.stringify(way), way]));
  const direct = ways.find((way) => way.length === 1);
  const [only] = distinct.size === 1 ? distinct.values() : [direct];
  return only ? extend(state, selection, only) : { selection };
}

/** Adds landings automatically as long as there is only one way to continue. */
function extend(state: Position, { from, chain }: Selection, landings: readonly Spot[]): Step {
  let selection: Selection = { from, chain: [...chain, ...landings] };
  for (;;) {
    const [first, ...others] = candidatesOf(state, selection);
    const reached = selection.chain.length;
    if (first?.path.length === reached) return { selection, move: first };
    const hop = first?.path[reached];
    const isForced = hop && others.every(({ path }) => isSameSpot(path[reached]!, hop));
    if (!isForced) return { selection };
    selection = { from, chain: [...selection.chain, hop] };
  }
}

function tapError({ board, turn, red }: Position, { row, col }: Spot): string {
  const piece = cellAt(board, row, col);
  if (piece === null) return "errors.no_piece";
  const isOwn = pieceColor(piece) === (turn === red ? "r" : "w");
  return isOwn ? "errors.illegal_move" : "errors.not_your_piece";
}
