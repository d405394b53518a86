import type { GameRules } from "@/runtime/rules/gameRules";
import type { Unproven } from "@/runtime/rules/readShared";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  anchorCells,
  type Board,
  boardSizeFor,
  countPlacements,
  handScore,
  hasPlacement,
  isFullHand,
  listPlacements,
  type Placement,
  type Placing,
  placeCells,
  placedCellCount,
  placementFault,
  startSquaresFor,
} from "./board";
import {
  type Cell,
  isPieceName,
  orientationIndex,
  PIECE_ORDER,
  type Piece,
  pieceSize,
  sortCells,
} from "./pieces";

export interface CornersState extends GameState {
  openingSeat: number;
  phase: "move" | "finished";
  size: number;
  /** The square that each seat's first piece must cover. */
  starts: Cell[];
  board: Board;
  /** What each seat has still to place. */
  remaining: Piece[][];
  lastPiece: (Piece | null)[];
  /** Seats that ran out of room, for good. */
  stuck: number[];
  lastMove: (Placement & { seat: number; player: PlayerId }) | null;
  rankings: PlayerId[];
  tiers: number[];
  options: [];
  // Counted from the board after every change; stored values are never trusted.
  scores: Record<PlayerId, number>;
  /** Where the player on turn may attach a piece. */
  anchors: Cell[];
  legalMoveCount: number;
}

const PLACE_INTENT = "place";
const SEATS = [2, 4] as const;

const kit = createRulesKit<CornersState>("corners");

const rules: GameRules<CornersState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    const seats = players.length;
    if (seats < SEATS[0] || seats > SEATS[1]) {
      throw new RangeError(`Corners needs 2-4 players, got ${seats}`);
    }
    const openingSeat = random.rollDie(seats) - 1;
    const size = boardSizeFor(seats);
    return deriveCornersFields({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      size,
      starts: startSquaresFor(seats),
      board: Array.from({ length: size }, () => Array<null>(size).fill(null)),
      remaining: players.map(() => [...PIECE_ORDER]),
      lastPiece: players.map(() => null),
      stuck: [],
      lastMove: null,
      rankings: [],
      tiers: [],
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkPlacement,
    play: playPlacement,
    resign: resignCorners,
    derive: deriveCornersFields,
  }),

  checkResult: kit.rankedResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    const seat = kit.seatOf(state, playerId);
    return listPlacements(placingOf(state, seat), state.remaining[seat]!).map((placement) => ({
      type: PLACE_INTENT,
      ...placement,
    }));
  },

  currentActors: kit.actorFromTurn,

  readState: readCornersState,
};

export default rules;

type Position = Pick<CornersState, "board" | "starts" | "remaining">;

/** What placing for a seat depends on. */
export function placingOf({ board, starts, remaining }: Position, seat: number): Placing {
  return { board, seat, start: starts[seat]!, first: isFullHand(remaining[seat]!) };
}

function checkPlacement(state: CornersState, move: GameMove, player: PlayerId): Placement {
  const { piece, cells } = move;
  const seat = kit.seatOf(state, player);
  if (!isPieceName(piece)) return kit.illegal("unknown_piece");
  if (!state.remaining[seat]!.includes(piece)) kit.illegal("piece_used");
  const read = readCells(cells);
  if (!read || read.length !== pieceSize(piece)) return kit.illegal("bad_cells");
  if (orientationIndex(piece, read) < 0) kit.illegal("wrong_shape");
  const fault = placementFault(placingOf(state, seat), read);
  return fault ? kit.illegal(fault) : { piece, cells: sortCells(read) };
}

function readCells(raw: unknown): Cell[] | null {
  const isCell = (cell: unknown): cell is Cell =>
    Array.isArray(cell) && cell.length === 2 && cell.every(Number.isInteger);
  // Adding zero makes a negative one positive.
  return Array.isArray(raw) && raw.every(isCell)
    ? raw.map(([row, col]) => [row + 0, col + 0])
    : null;
}

function playPlacement(
  state: CornersState,
  player: PlayerId,
  { piece, cells }: Placement,
): CornersState {
  const seat = kit.seatOf(state, player);
  const placed = kit.bumpMove({
    ...cloneState(state),
    board: placeCells(state.board, seat, cells),
    remaining: state.remaining.map((hand, index) =>
      hand.filter((held) => index !== seat || held !== piece),
    ),
    lastPiece: state.lastPiece.map((last, index) => (index === seat ? piece : last)),
    lastMove: { seat, player, piece, cells },
  });
  return advanceTurn(placed, player);
}

/** The next seat that can place; one found without room is out for good. */
function advanceTurn(state: CornersState, mover: PlayerId): CornersState {
  const stuck = [...state.stuck];
  for (const player of kit.seatsAfter(state, mover)) {
    const seat = kit.seatOf(state, player);
    const hand = state.remaining[seat]!;
    if (hand.length === 0 || stuck.includes(seat)) continue;
    if (hasPlacement(placingOf(state, seat), hand)) return { ...state, stuck, turn: player };
    stuck.push(seat);
  }
  return finishOnScores({ ...state, stuck });
}

function finishOnScores(state: CornersState): CornersState {
  const rankings = rankByScore(state, state.players);
  const tiers = kit.tiersOf(rankings, (player) => scoreOf(state, player));
  const allPlaced = state.remaining.every((hand) => hand.length === 0);
  return {
    ...kit.finish(
      state,
      tiers.length === 1 ? "draw" : rankings[0]!,
      allPlaced ? "all_placed" : "blocked",
    ),
    rankings,
    tiers: tiers.some((length) => length > 1) ? tiers : [],
  };
}

/** Whoever resigns comes last, and the game is over for everyone. */
function resignCorners(state: CornersState, player: PlayerId): CornersState {
  const others = state.players.filter((other) => other !== player);
  const rankings = [...rankByScore(state, others), player];
  return { ...kit.finish(state, rankings[0]!, RESIGN_INTENT), rankings, tiers: [] };
}

type Hands = Pick<CornersState, "players" | "remaining" | "lastPiece">;

function scoreOf({ players, remaining, lastPiece }: Hands, player: PlayerId): number {
  const seat = players.indexOf(player);
  return handScore(remaining[seat]!, lastPiece[seat]!);
}

function rankByScore(state: Hands, players: readonly PlayerId[]): PlayerId[] {
  return [...players].sort((a, b) => scoreOf(state, b) - scoreOf(state, a));
}

type Derived = "scores" | "anchors" | "legalMoveCount";

function deriveCornersFields(state: Omit<CornersState, Derived>): CornersState {
  const { players, turn, phase, board, remaining } = state;
  const scores = Object.fromEntries(players.map((player) => [player, scoreOf(state, player)]));
  if (phase !== "move" || turn === null)
    return { ...state, scores, anchors: [], legalMoveCount: 0 };
  const seat = players.indexOf(turn);
  const placing = placingOf(state, seat);
  return {
    ...state,
    scores,
    anchors: placing.first ? [placing.start] : anchorCells(board, seat),
    legalMoveCount: countPlacements(placing, remaining[seat]!),
  };
}

function readCornersState(raw: unknown): CornersState | null {
  const saved = kit.readShared(raw, { seats: SEATS, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved) || !isConsistent(saved)) return null;
  const open: CornersState = { ...saved, tiers: [], rankings: [] };
  const isOut = (seat: number) =>
    open.remaining[seat]!.length > 0 && !hasPlacement(placingOf(open, seat), open.remaining[seat]!);
  if (!open.stuck.every(isOut)) return null;

  const { phase, turn, endReason, players, rankings, tiers, winner } = saved;
  if (phase === FINISHED_PHASE) {
    const ended = replayFinish(open, endReason, rankings);
    const agrees =
      ended?.winner === winner &&
      String(ended.rankings) === String(rankings) &&
      String(ended.tiers) === String(tiers);
    return agrees ? deriveCornersFields(ended) : null;
  }
  const seat = players.indexOf(turn!);
  const opens = saved.moveNumber > 0 || seat === open.openingSeat;
  const state = deriveCornersFields(open);
  const fits = endReason === null && opens && !open.stuck.includes(seat);
  return fits && state.legalMoveCount > 0 ? state : null;
}

/** The end as the rules would have written it. */
function replayFinish(
  state: CornersState,
  endReason: string | null,
  rankings: readonly PlayerId[] | undefined,
): CornersState | null {
  if (endReason === RESIGN_INTENT) {
    const resigner = rankings?.at(-1);
    return resigner !== undefined && state.players.includes(resigner)
      ? resignCorners(state, resigner)
      : null;
  }
  const ended = finishOnScores(state);
  return ended.endReason === endReason ? ended : null;
}

/** Whether board, hands and counters tell of the same pieces. */
function isConsistent(
  saved: Unproven<CornersState>,
): saved is CornersState & Unproven<CornersState> {
  const { players, size, starts, board, openingSeat, remaining, lastPiece, stuck, options } = saved;
  const seats = players.length;
  const isSeat = (value: unknown): value is number =>
    Number.isInteger(value) && (value as number) >= 0 && (value as number) < seats;
  const isListOf = <Item>(list: unknown, length: number, test: (item: unknown) => item is Item) =>
    Array.isArray(list) && list.length === length && list.every(test);
  const isRow = (row: unknown): row is (number | null)[] =>
    isListOf(row, boardSizeFor(seats), (square) => square === null || isSeat(square));
  const isHand = (hand: unknown): hand is Piece[] =>
    Array.isArray(hand) && String(hand) === String(PIECE_ORDER.filter((p) => hand.includes(p)));
  const isLastPiece = (piece: unknown): piece is Piece | null =>
    piece === null || isPieceName(piece);

  const shaped =
    size === boardSizeFor(seats) &&
    JSON.stringify(starts) === JSON.stringify(startSquaresFor(seats)) &&
    isSeat(openingSeat) &&
    isListOf(board, size, isRow) &&
    isListOf(remaining, seats, isHand) &&
    isListOf(lastPiece, seats, isLastPiece) &&
    Array.isArray(stuck) &&
    stuck.every(isSeat) &&
    new Set(stuck).size === stuck.length &&
    Array.isArray(options) &&
    options.length === 0;
  if (!shaped) return false;

  const state = saved as unknown as CornersState;
  const squares = state.board.flat();
  const seatAgrees = state.remaining.every((hand, seat) => {
    const last = state.lastPiece[seat]!;
    return (
      squares.filter((owner) => owner === seat).length === placedCellCount(hand) &&
      (last === null ? isFullHand(hand) : !hand.includes(last))
    );
  });
  const placed = seats * PIECE_ORDER.length - state.remaining.flat().length;
  const counted = state.moveNumber === placed && state.moveSeq === placed;
  return seatAgrees && counted && isLastMove(state, placed);
}

function isLastMove(
  { lastMove, lastPiece, players, board }: CornersState,
  placed: number,
): boolean {
  if (lastMove === null || placed === 0) return lastMove === null && placed === 0;
  const { seat, player, piece, cells } = lastMove ?? {};
  const read = readCells(cells);
  return (
    read !== null &&
    isPieceName(piece) &&
    players[seat] === player &&
    lastPiece[seat] === piece &&
    orientationIndex(piece, read) >= 0 &&
    read.every(([row, col]) => board[row]?.[col] === seat) &&
    String(read) === String(sortCells(read))
  );
}
