/*
 * Runs the game as a chain of new states: a placement is checked, put on the board, and the turn
 * passes to the next seat that has room, or the game is finished and ranked. Scores, anchors and
 * the move count are computed from board and hands, so they can't drift from them. Loading trusts
 * no saved result: it checks that the fields fit together, derives the rest again and replays the
 * ending. The strategy shares placingOf and positionFields, so bot views follow the same
 * conditions.
 */
import { allDiffer, fields, integer, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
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

/**
 * Seats count from 0 and index starts, remaining and lastPiece, while turn, scores and rankings
 * use player ids. Convert between them through the order of players.
 */
export interface CornersState extends GameState {
  openingSeat: number;
  phase: "move" | "finished";
  size: number;
  /** The square that each seat's first piece must cover. */
  starts: Cell[];
  /**
   * Rows first; each square holds the seat that owns it, or null.
   */
  board: Board;
  /** Unplaced pieces by seat. */
  remaining: Piece[][];
  /**
   * Null just as long as the seat's hand is full. The score needs it, because finishing with I1
   * earns extra points.
   */
  lastPiece: (Piece | null)[];
  /** Seats that can't place any piece; they never can again. */
  stuck: number[];
  lastMove: (Placement & { seat: number; player: PlayerId }) | null;
  rankings: PlayerId[];
  /**
   * Sizes of the groups with equal scores, in ranking order: scores 50, 40, 40 give [1, 2]. Empty
   * when no scores are shared.
   */
  tiers: number[];
  options: [];
  // Derived after every change and on load; saved values are ignored.
  scores: Record<PlayerId, number>;
  /** Where the player on turn can attach a piece. */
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
    // The die starts at 1 and seats at 0.
    const openingSeat = random.rollDie(seats) - 1;
    const size = boardSizeFor(seats);
    // Each row gets an array of its own; with one shared row, a placement would show up in all
    // rows.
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

/**
 * Whether the start square must be covered follows from a full hand, so there is no separate flag
 * to keep in step.
 */
export function placingOf({ board, starts, remaining }: Position, seat: number): Placing {
  return { board, seat, start: starts[seat]!, first: isFullHand(remaining[seat]!) };
}

/**
 * The order matters: the name is checked before the hand and the size are looked up, and the shape
 * before the board is consulted. The result has sorted squares, which isLastMove demands when the
 * state is loaded again.
 */
function checkPlacement(state: CornersState, move: GameMove, player: PlayerId): Placement {
  const { piece, cells } = move;
  const seat = kit.seatOf(state, player);
  if (!isPieceName(piece)) return kit.illegal("unknown_piece");
  if (!state.remaining[seat]!.includes(piece)) kit.illegal("piece_used");
  const read = readCells(cells);
  // Repeated squares can pass this count, but then fail as wrong_shape.
  if (!read || read.length !== pieceSize(piece)) return kit.illegal("bad_cells");
  if (orientationIndex(piece, read) < 0) kit.illegal("wrong_shape");
  const fault = placementFault(placingOf(state, seat), read);
  return fault ? kit.illegal(fault) : { piece, cells: sortCells(read) };
}

/**
 * Checks only the form, not the range: 0,14 passes here on a board of 14 and is refused later as
 * out_of_bounds.
 */
function readCells(raw: unknown): Cell[] | null {
  const isCell = (cell: unknown): cell is Cell =>
    Array.isArray(cell) && cell.length === 2 && cell.every(Number.isInteger);
  // Turns -0 into 0.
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
  // Hand, board and lastPiece must all be updated before advanceTurn, which searches the new
  // position and may score it at once.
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

/** The next seat that can place a piece. Seats that can't are out for the rest of the game. */
function advanceTurn(state: CornersState, mover: PlayerId): CornersState {
  const stuck = [...state.stuck];
  for (const player of kit.seatsAfter(state, mover)) {
    const seat = kit.seatOf(state, player);
    const hand = state.remaining[seat]!;
    // A seat with an empty hand is done rather than stuck; readCornersState refuses it in the
    // stuck list.
    if (hand.length === 0 || stuck.includes(seat)) continue;
    if (hasPlacement(placingOf(state, seat), hand)) return { ...state, stuck, turn: player };
    // This is final because other seats' pieces only take squares away, and a seat gains new
    // corners only by placing.
    stuck.push(seat);
  }
  return finishOnScores({ ...state, stuck });
}

/**
 * Only a tie among all players is a draw. Scores 60, 60, 40 give tiers [2, 1], and the first of
 * the two in seating order is named winner.
 */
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

/** A resignation ends the game for everyone; the player who resigned is ranked last. */
function resignCorners(state: CornersState, player: PlayerId): CornersState {
  // The player who resigned takes no part in the sorting, so even the highest score ends up last.
  // Equal scores among the others are not marked, since tiers stays empty.
  const others = state.players.filter((other) => other !== player);
  const rankings = [...rankByScore(state, others), player];
  return { ...kit.finish(state, rankings[0]!, RESIGN_INTENT), rankings, tiers: [] };
}

type Hands = Pick<CornersState, "players" | "remaining" | "lastPiece">;

function scoreOf({ players, remaining, lastPiece }: Hands, player: PlayerId): number {
  const seat = players.indexOf(player);
  return handScore(remaining[seat]!, lastPiece[seat]!);
}

/**
 * Sorts a copy, as sort changes its array. Equal scores keep the order of the list passed in,
 * which makes a replayed ranking match the saved one.
 */
function rankByScore(state: Hands, players: readonly PlayerId[]): PlayerId[] {
  return [...players].sort((a, b) => scoreOf(state, b) - scoreOf(state, a));
}

type Derived = "scores" | "anchors" | "legalMoveCount";

/**
 * Needs a complete position, and must run again after any change of board, hands or turn. Before a
 * seat's first piece its only anchor is the start square; afterwards the anchors come from the
 * board.
 */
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

/**
 * The checks build on each other: the player count decides the board size and list lengths, and
 * only fields of the right form can be compared or searched. Returns null at the first mismatch.
 */
function readCornersState(raw: unknown): CornersState | null {
  const saved = kit.readShared(raw, { seats: SEATS, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  if (!isConsistent(saved)) return null;
  // Rankings and tiers are emptied here because only replayFinish may fill them; the saved ones
  // serve for comparison.
  const state = deriveCornersFields({ ...saved, tiers: [], rankings: [] });
  const { phase, turn, endReason, players, remaining, stuck } = state;
  // A seat listed as stuck must still hold pieces and really have no room, or the game would skip
  // a player who can move.
  const isOut = (seat: number) =>
    remaining[seat]!.length > 0 && !hasPlacement(placingOf(state, seat), remaining[seat]!);
  if (!stuck.every(isOut)) return null;

  if (phase === FINISHED_PHASE) {
    const ended = replayFinish(state, endReason, saved.rankings ?? undefined);
    const agrees =
      ended?.winner === saved.winner &&
      String(ended.rankings) === String(saved.rankings) &&
      String(ended.tiers) === String(saved.tiers);
    return agrees ? ended : null;
  }
  const seat = players.indexOf(turn!);
  // Before the first move the turn must lie with the opening seat. Later it may be any seat that
  // isn't stuck and has a placement.
  const opens = state.moveNumber > 0 || seat === state.openingSeat;
  const fits = endReason === null && opens && !stuck.includes(seat);
  return fits && state.legalMoveCount > 0 ? state : null;
}

/** Computes the end again, to compare it with the saved one. */
function replayFinish(
  state: CornersState,
  endReason: string | null,
  rankings: readonly PlayerId[] | undefined,
): CornersState | null {
  if (endReason === RESIGN_INTENT) {
    // Scores can't tell who resigned, so the name comes from the last place of the saved ranking.
    // The rest of that ranking is computed again and compared.
    const resigner = rankings?.at(-1);
    return resigner !== undefined && state.players.includes(resigner)
      ? resignCorners(state, resigner)
      : null;
  }
  const ended = finishOnScores(state);
  return ended.endReason === endReason ? ended : null;
}

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  const isSeat = integer(0, players.length - 1);
  const lastMove = { seat: isSeat, player: oneOf(...players), piece: isPieceName };
  return fields({
    ...positionFields(players.length),
    openingSeat: isSeat,
    lastMove: nullOr(fields({ ...lastMove, cells: listOf(isCell) })),
    options: listOf(isCount, 0),
  });
}

const isCell = listOf(isCount, 2);
/**
 * Filtering the full order by the hand yields each held piece once, in order. A hand with I1 twice
 * therefore differs from its filtered form, as does a shuffled one.
 */
const inOrder = (hand: readonly Piece[]) =>
  String(hand) === String(PIECE_ORDER.filter((piece) => hand.includes(piece)));

/** Checks for the fields that the bot's view and saved states share. */
export function positionFields(seats: number) {
  // The player count alone fixes the size and the start squares: 14 squares a side for two
  // players, 20 for three or four.
  const size = boardSizeFor(seats);
  const isSeat = integer(0, seats - 1);
  const starts = String(startSquaresFor(seats));
  return {
    size: oneOf(size),
    starts: where(listOf(isCell, seats), (cells) => String(cells) === starts),
    board: boardOf(size, size, isSeat),
    remaining: listOf(where(listOf(isPieceName), inOrder), seats),
    lastPiece: listOf(nullOr(isPieceName), seats),
    stuck: where(listOf(isSeat), allDiffer),
  };
}

/** Whether board, hands and last pieces match. */
function isConsistent(state: Omit<CornersState, Derived | "rankings" | "tiers">): boolean {
  const squares = state.board.flat();
  // Each seat must own exactly as many squares as its missing pieces have, and its last piece must
  // be gone from the hand.
  const seatAgrees = state.remaining.every((hand, seat) => {
    const last = state.lastPiece[seat]!;
    return (
      squares.filter((owner) => owner === seat).length === placedCellCount(hand) &&
      (last === null ? isFullHand(hand) : !hand.includes(last))
    );
  });
  // Four players start with 84 pieces, so 81 left means that 3 were placed, and both counters must
  // be 3. A resignation must not raise them, or its saved state would be refused.
  const placed = state.players.length * PIECE_ORDER.length - state.remaining.flat().length;
  const counted = state.moveNumber === placed && state.moveSeq === placed;
  return seatAgrees && counted && (placed > 0 ? isLastMove(state) : state.lastMove === null);
}

type Played = Pick<CornersState, "lastMove" | "lastPiece" | "players" | "board">;

/**
 * The last move must name the right player, be that seat's last piece, form a valid shape and lie
 * on squares that the seat owns.
 */
function isLastMove({ lastMove, lastPiece, players, board }: Played): boolean {
  if (!lastMove) return false;
  const { seat, player, piece, cells } = lastMove;
  return (
    players[seat] === player &&
    lastPiece[seat] === piece &&
    orientationIndex(piece, cells) >= 0 &&
    cells.every(([row, col]) => board[row]?.[col] === seat) &&
    String(cells) === String(sortCells(cells))
  );
}
