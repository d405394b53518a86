/*
 * Implements the rules of a two-player game of laying canal tiles from a central spring to
 * gardens. A placement passes `checkPlacement`, then `layTile` updates board and gardens and
 * decides whether the match ends, and `withDerived` recomputes what follows from them. `readState`
 * takes saved data through its own field checks and ends in the same `withDerived`, so loaded and
 * played states get their computed fields in one way. States are replaced by new objects, not
 * changed in place.
 */
import { fields, integer, isText, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, cellAt, isOnBoard, spotFields, withMark } from "@/runtime/grid/spots";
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
  gardenOf,
  type Placement,
  ROTATIONS,
  type Seat,
  SIZE,
  SPOTS,
  SPRING,
  sideBit,
  TILE_KINDS,
  TILE_POINTS,
  type TileKind,
  tileOf,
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
  /**
   * Stays empty: `ownFields` accepts no entries here.
   */
  options: [];
  // Computed from board and gardens after every change; stored values are never trusted.
  scores: Record<PlayerId, number>;
  /**
   * Ids of gardens that can no longer be watered; they keep `owner: null`, so a missing owner
   * alone doesn't mean that a garden is still open.
   */
  deadGardens: string[];
  remainingGardens: number;
  /** For each cell, the legal variants as a bit mask in the order of `VARIANTS`. */
  legalMasks: number[][];
  legalMoveCount: number;
}

const MAX_MOVES = 36;
const PLACE_INTENT = "place";

/**
 * Has to exist before `rules`, which calls `kit.singleMove` while it is being built.
 */
const kit = createRulesKit<ZedadState>("zedad");

const rules: GameRules<ZedadState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Zedad needs exactly 2 players, got ${players.length}`);
    }
    // The die gives 1 or 2; subtracting 1 turns that into a seat index.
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
      maxMoves: MAX_MOVES,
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

  // Gives an empty list to a player who can't act now, for example while the rival is to move.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? legalPlacements(canalsOf(state.board)).map((spot) => ({ type: PLACE_INTENT, ...spot }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/**
 * Used only when a move or a saved state is checked, so it can be defined after `rules`. The
 * spring's `source` isn't a kind that players can lay.
 */
const isTileKind = oneOf(...TILE_KINDS);

/**
 * The order matters: the position must be on the board before the cell is read, and the kind must
 * be known before `ROTATIONS` is looked up. `kit.illegal` throws, so the checks without `return`
 * end the method too.
 */
function checkPlacement({ board }: ZedadState, { row, col, tile, rotation }: GameMove): Placement {
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  if (!isTileKind(tile)) return kit.illegal("unknown_tile");
  if (!integer(0, ROTATIONS[tile] - 1)(rotation)) return kit.illegal("invalid_rotation");
  const placement = { row, col, tile, rotation } as Placement;
  if (board[placement.row]![placement.col]) kit.illegal("cell_occupied");
  // The index in `VARIANTS` is the bit number in the mask from `fittingAt`. A variant at index 3,
  // for instance, fits if the mask contains 1 << 3 = 8.
  const bit = VARIANTS.findIndex((way) => way.tile === tile && way.rotation === rotation);
  const fits = fittingAt(canalsOf(board), cellOf(placement)) & (1 << bit);
  return fits ? placement : kit.illegal("illegal_connection");
}

function layTile(state: ZedadState, player: PlayerId, placement: Placement): ZedadState {
  const { row, col, tile, rotation } = placement;
  // Taken from the gardens before the move, because `isWateredBy` requires that nobody owns the
  // garden yet. The `includes` below compares these same objects.
  const claimed = state.gardens.filter((garden) => isWateredBy(garden, placement));
  const laid = kit.bumpMove({
    ...state,
    board: withMark(state.board, row, col, { tile, rotation, owner: player }),
    gardens: state.gardens.map((garden) =>
      claimed.includes(garden) ? { ...garden, owner: player } : garden,
    ),
    lastMove: { ...placement, player, claimedGardens: claimed.map(({ id }) => id) },
  });
  // Needs the new board, owners and raised move number: the placement that makes 36 already ends
  // the match.
  const endReason = endReasonOf(laid);
  if (!endReason) return { ...laid, turn: kit.opponentOf(state, player) };
  // `laid` still carries the scores from before this move, so they are counted afresh to find the
  // winner.
  return kit.finish(laid, leaderOf({ players: laid.players, scores: scoreBoard(laid) }), endReason);
}

/** True if this placement waters the garden, which nobody has watered before. */
export function isWateredBy(garden: Garden, placement: Placement): boolean {
  // `row` and `col` name the board cell at the gate, and `side` the edge that an arm must reach.
  // At (0, 1), whose gate is at the top, a tee turned once has arms up, right and down and waters
  // the garden; a curve turned once has right and down and doesn't.
  const { row, col, side, owner } = garden;
  const isThere = row === placement.row && col === placement.col;
  return owner === null && isThere && (armsOf(placement) & sideBit(side)) !== 0;
}

type Position = Pick<ZedadState, "board" | "gardens" | "moveNumber" | "players">;

/**
 * The first matching reason wins, so watering the last garden on the last move counts as
 * `all_gardens`. The costlier search for a fitting tile comes last.
 */
function endReasonOf({ board, gardens, moveNumber }: Position): string | null {
  if (gardens.every(({ owner }) => owner !== null)) return "all_gardens";
  if (moveNumber >= MAX_MOVES) return "canal_limit";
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
  // A finished match gets empty masks, which also brings `legalMoveCount` to 0.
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
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  // A running state whose board already meets an end condition contradicts itself and is refused.
  // Finished states skip this test, since a resignation can end a match on any board.
  return saved.phase === "move" && endReasonOf(saved) ? null : withDerived(saved);
}

/** Checks the fields that aren't computed from board and gardens. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const way = { tile: isTileKind, rotation: isCount };
  const isMove = fields({
    ...spotFields(SIZE, SIZE),
    ...way,
    player: isPlayer,
    claimedGardens: listOf(isText),
  });
  return fields({
    openingSeat: oneOf(0, 1),
    moveNumber: integer(0, MAX_MOVES),
    maxMoves: oneOf(MAX_MOVES),
    board: where(boardOf(SIZE, SIZE, tileOf(isPlayer)), isLaidOut),
    gardens: where(listOf(gardenOf(isPlayer), GARDENS.length), (gardens) =>
      gardens.every(isInPlace),
    ),
    tileChoices: listOf(isTileKind),
    lastMove: nullOr(where(isMove, ({ tile, rotation }) => rotation < ROTATIONS[tile])),
    options: listOf(isCount, 0),
  });
}

/** Checks that the spring is in its place and that all other tiles have an owner. */
function isLaidOut(board: Board): boolean {
  // Empty cells are fine anywhere but at the spring. `source` is ruled out before the rotation is
  // compared, so a second spring is refused.
  return SPOTS.every(({ row, col }) => {
    const laid = cellAt(board, row, col);
    if (row === SPRING.row && col === SPRING.col) {
      return laid?.tile === "source" && laid.rotation === 0 && laid.owner === null;
    }
    if (!laid) return true;
    const { tile, rotation, owner } = laid;
    return tile !== "source" && rotation < ROTATIONS[tile] && owner !== null;
  });
}

/**
 * Compares by index, so the saved gardens must keep the order of `GARDENS`; the same gardens in
 * reverse are refused.
 */
function isInPlace({ id, row, col, side }: Garden, index: number): boolean {
  const garden = GARDENS[index]!;
  return garden.id === id && garden.row === row && garden.col === col && garden.side === side;
}
