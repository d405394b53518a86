import { fields, integer, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, cellAt, isOnBoard, type Spot, spotFields, withMark } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type Board,
  cellsOf,
  connectionNeed,
  indexOf,
  type Seat,
  SIZE,
  SPOTS,
  winningGroup,
} from "./board";

type Cell = readonly [row: number, col: number];

export interface HexState extends GameState {
  openingSeat: Seat;
  phase: "move" | "finished";
  size: number;
  board: Board;
  /** Number of stones placed by each seat. */
  stones: number[];
  lastMove: (Spot & { seat: Seat; player: PlayerId }) | null;
  /** All stones of the winning group, row by row. */
  winningChain: Cell[];
  options: [];
  // Derived after every change and on load; saved values are ignored.
  /** Stones that each seat still needs; also 0 for a seat that can no longer win. */
  toConnect: number[];
  legalMoveCount: number;
}

const PLACE_INTENT = "place";

const kit = createRulesKit<HexState>("hex");

const rules: GameRules<HexState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Hex needs exactly 2 players, got ${players.length}`);
    }
    const openingSeat = (random.rollDie(2) - 1) as Seat;
    return withDerived({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      size: SIZE,
      board: Array.from({ length: SIZE }, () => Array<null>(SIZE).fill(null)),
      stones: [0, 0],
      lastMove: null,
      winningChain: [],
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkCell,
    play: placeStone,
    derive: withDerived,
  }),

  checkResult: kit.standardResult,

  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? SPOTS.filter(({ row, col }) => cellAt(state.board, row, col) === null).map((spot) => ({
          type: PLACE_INTENT,
          ...spot,
        }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function checkCell({ board }: HexState, { row, col }: GameMove): Spot {
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  const spot = { row, col } as Spot;
  return cellAt(board, spot.row, spot.col) === null ? spot : kit.illegal("cell_occupied");
}

function placeStone(state: HexState, player: PlayerId, { row, col }: Spot): HexState {
  const seat = kit.seatOf(state, player) as Seat;
  const placed: HexState = kit.bumpMove({
    ...cloneState(state),
    board: cloneState(withMark(state.board, row, col, seat)),
    stones: state.stones.map((count, index) => count + (index === seat ? 1 : 0)),
    lastMove: { seat, player, row, col },
  });
  // A new connection always includes the new stone.
  const group = winningGroup(cellsOf(placed.board), indexOf({ row, col }));
  if (!group) return { ...placed, turn: kit.opponentOf(state, player) };
  const winningChain = group.map((cell): Cell => [SPOTS[cell]!.row, SPOTS[cell]!.col]);
  return { ...kit.finish(placed, player, "connected"), winningChain };
}

type Derived = "toConnect" | "legalMoveCount";

function withDerived(state: Omit<HexState, Derived>): HexState {
  const cells = cellsOf(state.board);
  const empty = cells.filter((cell) => cell < 0).length;
  return {
    ...state,
    toConnect: ([0, 1] as const).map((seat) => connectionNeed(cells, seat) ?? 0),
    legalMoveCount: state.phase === "move" ? empty : 0,
  };
}

function readState(raw: unknown): HexState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved) || saved.winner === "draw") return null;
  if (!ownFields(saved.players)(saved)) return null;
  const cells = cellsOf(saved.board);
  const isJoined = connectionNeed(cells, 0) === 0 || connectionNeed(cells, 1) === 0;
  return saved.phase === "move" && isJoined ? null : withDerived(saved);
}

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  const isSeat = oneOf(0, 1);
  return fields({
    openingSeat: isSeat,
    size: oneOf(SIZE),
    board: boardOf(SIZE, SIZE, isSeat),
    stones: listOf(isCount, 2),
    lastMove: nullOr(
      fields({ ...spotFields(SIZE, SIZE), seat: isSeat, player: oneOf(...players) }),
    ),
    winningChain: listOf(listOf(integer(0, SIZE - 1), 2)),
    options: listOf(isCount, 0),
  });
}
