import { boardOf, isOnBoard, withMark } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { leaderOf } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import {
  armsOf,
  type Board,
  GARDEN_POINTS,
  GARDENS,
  type Garden,
  type Placement,
  ROTATIONS,
  type Seat,
  SIZE,
  SPRING,
  sideBit,
  TILE_KINDS,
  TILE_POINTS,
  type TileKind,
  VARIANTS,
  type ZedadTile,
} from "./board";
import {
  anyFits,
  canalsOf,
  cellOf,
  countBits,
  deadGardensOf,
  fittingAt,
  legalPlacements,
} from "./canals";

export interface ZedadState extends GameState {
  openingSeat: Seat;
  phase: "move" | "finished";
  board: Board;
  gardens: Garden[];
  tileChoices: TileKind[];
  lastMove: (Placement & { player: PlayerId; claimedGardens: string[] }) | null;
  maxMoves: number;
  options: [];
  // Counted from board and gardens after every change; stored values are never trusted.
  scores: Record<PlayerId, number>;
  deadGardens: string[];
  remainingGardens: number;
  /** For each cell, a bit for each way to lay a tile that is allowed now. */
  legalMasks: number[][];
  legalMoveCount: number;
}

const MOST_MOVES = 36;
const PLACE_INTENT = "place";

const kit = createRulesKit<ZedadState>("zedad");

const rules: GameRules<ZedadState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Zedad needs exactly 2 players, got ${players.length}`);
    }
    const openingSeat = (random.rollDie(2) - 1) as Seat;
    const empty = Array.from({ length: SIZE }, () => Array<null>(SIZE).fill(null));
    const spring: ZedadTile = { tile: "source", rotation: 0, owner: null };
    return withDerived({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      board: withMark<ZedadTile>(empty, SPRING.row, SPRING.col, spring),
      gardens: GARDENS.map((garden) => ({ ...garden, owner: null })),
      tileChoices: [...TILE_KINDS],
      lastMove: null,
      maxMoves: MOST_MOVES,
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkPlacement,
    play: layTile,
    derive: withDerived,
  }),

  checkResult: kit.standardResult,

  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? legalPlacements(canalsOf(state.board)).map((spot) => ({ type: PLACE_INTENT, ...spot }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function checkPlacement({ board }: ZedadState, { row, col, tile, rotation }: GameMove): Placement {
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  if (!isTileKind(tile)) return kit.illegal("unknown_tile");
  if (!isRotation(tile, rotation)) return kit.illegal("invalid_rotation");
  const placement = { row, col, tile, rotation } as Placement;
  if (board[placement.row]![placement.col]) kit.illegal("cell_occupied");
  const bit = VARIANTS.findIndex((way) => way.tile === tile && way.rotation === rotation);
  const fits = fittingAt(canalsOf(board), cellOf(placement)) & (1 << bit);
  return fits ? placement : kit.illegal("illegal_connection");
}

function layTile(state: ZedadState, player: PlayerId, placement: Placement): ZedadState {
  const { row, col, tile, rotation } = placement;
  const claimed = state.gardens.filter((garden) => isWateredBy(garden, placement));
  const laid = kit.bumpMove({
    ...state,
    board: withMark(state.board, row, col, { tile, rotation, owner: player }),
    gardens: state.gardens.map((garden) =>
      claimed.includes(garden) ? { ...garden, owner: player } : garden,
    ),
    lastMove: { ...placement, player, claimedGardens: claimed.map(({ id }) => id) },
  });
  const endReason = endReasonOf(laid);
  if (!endReason) return { ...laid, turn: kit.opponentOf(state, player) };
  return kit.finish(laid, leaderOf({ players: laid.players, scores: scoreBoard(laid) }), endReason);
}

/** The tile lies behind the garden's gate and opens towards it, and nobody was there before. */
export function isWateredBy(garden: Garden, placement: Placement): boolean {
  const { row, col, side, owner } = garden;
  const isThere = row === placement.row && col === placement.col;
  return owner === null && isThere && (armsOf(placement) & sideBit(side)) !== 0;
}

type Position = Pick<ZedadState, "board" | "gardens" | "moveNumber" | "players">;

function endReasonOf({ board, gardens, moveNumber }: Position): string | null {
  if (gardens.every(({ owner }) => owner !== null)) return "all_gardens";
  if (moveNumber >= MOST_MOVES) return "canal_limit";
  return anyFits(canalsOf(board)) ? null : "blocked";
}

function scoreBoard({ board, gardens, players }: Position): Record<PlayerId, number> {
  const tiles = board.flat();
  const pointsOf = (player: PlayerId) =>
    TILE_POINTS * tiles.filter((tile) => tile?.owner === player).length +
    GARDEN_POINTS * gardens.filter(({ owner }) => owner === player).length;
  return Object.fromEntries(players.map((player) => [player, pointsOf(player)]));
}

type Derived = "scores" | "deadGardens" | "remainingGardens" | "legalMasks" | "legalMoveCount";

function withDerived(state: Omit<ZedadState, Derived>): ZedadState {
  const { board, gardens, turn, phase } = state;
  const canals = canalsOf(board);
  const deadGardens = deadGardensOf(canals, gardens);
  const isRunning = phase === "move" && turn !== null;
  const legalMasks = board.map((cells, row) =>
    cells.map((_, col) => (isRunning ? fittingAt(canals, cellOf({ row, col })) : 0)),
  );
  return {
    ...state,
    scores: scoreBoard(state),
    deadGardens,
    remainingGardens: gardens.filter(({ owner }) => owner === null).length - deadGardens.length,
    legalMasks,
    legalMoveCount: legalMasks.flat().reduce((count, bits) => count + countBits(bits), 0),
  };
}

function readState(raw: unknown): ZedadState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved)) return null;
  const { players, openingSeat, moveNumber, maxMoves, endReason, board, gardens, lastMove } = saved;
  const isPlayer = (owner: unknown) => players.includes(owner as PlayerId);
  const valid =
    (openingSeat === 0 || openingSeat === 1) &&
    maxMoves === MOST_MOVES &&
    moveNumber >= 0 &&
    moveNumber <= MOST_MOVES &&
    (endReason === null || typeof endReason === "string") &&
    boardOf(SIZE, SIZE, isTile)(board) &&
    board.every((cells, row) =>
      cells.every((tile, col) => {
        const isSpring = row === SPRING.row && col === SPRING.col;
        if (isSpring) return tile?.tile === "source" && tile.owner === null;
        return tile === null || (tile.tile !== "source" && isPlayer(tile.owner));
      }),
    ) &&
    areGardens(gardens, isPlayer) &&
    (lastMove === null || isLastMove(lastMove, isPlayer)) &&
    Array.isArray(saved.tileChoices) &&
    Array.isArray(saved.options);
  if (!valid) return null;
  const state = saved as ZedadState;
  return state.phase === "move" && endReasonOf(state) ? null : withDerived(state);
}

function isTileKind(value: unknown): value is TileKind {
  return TILE_KINDS.includes(value as TileKind);
}

function isRotation(tile: TileKind, value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) < ROTATIONS[tile];
}

function isTile(raw: unknown): raw is ZedadTile {
  const { tile, rotation } = Object(raw) as Partial<ZedadTile>;
  return tile === "source" ? rotation === 0 : isTileKind(tile) && isRotation(tile, rotation);
}

/** A move that the board can show. */
function isLastMove(raw: unknown, isPlayer: (owner: unknown) => boolean): boolean {
  const { row, col, tile, rotation, player, claimedGardens } = Object(raw) as Record<
    string,
    unknown
  >;
  const isLaid = isTileKind(tile) && isRotation(tile, rotation);
  return (
    isOnBoard(SIZE, SIZE, row, col) && isLaid && isPlayer(player) && Array.isArray(claimedGardens)
  );
}

function areGardens(raw: unknown, isPlayer: (owner: unknown) => boolean): raw is Garden[] {
  return (
    Array.isArray(raw) &&
    raw.length === GARDENS.length &&
    GARDENS.every(({ id, row, col, side }, index) => {
      const garden = Object(raw[index]) as Partial<Garden>;
      const isItself =
        garden.id === id && garden.row === row && garden.col === col && garden.side === side;
      return isItself && (garden.owner === null || isPlayer(garden.owner));
    })
  );
}
