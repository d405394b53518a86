/*
 * Holds the rules of Quoridor and turns one game state into the next. An intent goes through the
 * kit's guards and then `checkIntent`, which throws a refusal or returns a checked move; `play`
 * carries that out on a clone and decides whether the game ends. States from `initialState`,
 * `applyMove` and `readState` have passed through `withLegal`, so `legalActions` can simply list
 * what is stored. `readState` returns null for saved data with inconsistent fields and for a
 * running game that is already decided.
 */
import {
  allDiffer,
  either,
  entriesOf,
  fields,
  integer,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { isOnBoard, spotFields } from "@/runtime/grid/spots";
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
  ANCHORS,
  buildGraph,
  CELLS,
  cellOf,
  colOf,
  goalRow,
  keepsRoutes,
  listLegalWalls,
  pawnTargets,
  rowOf,
  type Seat,
  SIZE,
  type WallSlot,
  wallConflicts,
  wallFields,
  withWall,
} from "./board";

export interface QuoridorState extends GameState {
  openingSeat: Seat;
  phase: "move" | "finished";
  size: number;
  /** The cell of each seat's pawn. */
  pawns: number[];
  walls: WallSlot[];
  /** Walls left, by seat. */
  reserves: number[];
  lastMove:
    | { type: "move"; seat: Seat; row: number; col: number }
    | ({ type: "wall"; seat: Seat } & WallSlot)
    | null;
  /** How often each position has occurred since the last wall was placed. */
  positions: Record<string, number>;
  options: [];
  // Computed after every change; stored values are never trusted.
  legalMoves: number[];
  legalWalls: WallSlot[];
}

export type QuoridorMove =
  { type: "move"; row: number; col: number } | ({ type: "wall" } & WallSlot);

const MOVE_INTENT = "move";
const WALL_INTENT = "wall";
const WALLS_EACH = 10;
export const MAX_REPEATS = 3;
export const MAX_MOVES = 300;

const kit = createRulesKit<QuoridorState>("quoridor");

const rules: GameRules<QuoridorState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, options, random) {
    if (new Set(players).size !== 2 || players.length !== 2 || Object.keys(options).length > 0) {
      throw new RangeError("Quoridor requires two distinct players and no options.");
    }
    const openingSeat = (random.rollDie(2) - 1) as Seat;
    // Cells count row by row from the top: seat 0 starts on 8 * 9 + 4 = 76 and heads for row 0,
    // seat 1 starts on 4 and heads for row 8.
    const pawns = [cellOf(SIZE - 1, 4), cellOf(0, 4)];
    return withLegal({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      size: SIZE,
      pawns,
      walls: [],
      reserves: [WALLS_EACH, WALLS_EACH],
      lastMove: null,
      positions: { [positionKey(pawns, openingSeat)]: 1 },
      options: [],
    });
  },

  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) checkIntent(state, playerId, move);
  },

  applyMove(state, playerId, move) {
    if (kit.guardApplyOnTurn(state, playerId, move) === RESIGN_INTENT) {
      return withLegal(kit.finishByResign(cloneState(state), playerId));
    }
    // The intent is replaced by the object that `checkIntent` builds, so extra properties sent
    // along with it don't reach the state.
    return withLegal(play(cloneState(state), playerId, checkIntent(state, playerId, move)));
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    return [
      ...state.legalMoves.map((cell) => ({
        type: MOVE_INTENT,
        row: rowOf(cell),
        col: colOf(cell),
      })),
      ...state.legalWalls.map((wall) => ({ type: WALL_INTENT, ...wall })),
    ];
  },

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/**
 * Identifies a position between two walls. Walls needn't be included, because they are never
 * removed.
 */
export function positionKey(pawns: readonly number[], seat: number): string {
  // The start with seat 0 to move gives "76:4:0"; the same pawns with seat 1 to move are a
  // different position.
  return [...pawns, seat].join(":");
}

/**
 * Checks a step or wall against the position itself, not against the stored legal lists. The first
 * rule broken decides the error, and the route check comes last.
 */
function checkIntent(state: QuoridorState, player: PlayerId, move: GameMove): QuoridorMove {
  const { type, row, col, orientation } = move;
  if (type !== MOVE_INTENT && type !== WALL_INTENT) kit.illegal("unknown_move");
  // Steps name one of 9×9 cells, walls one of 8×8 anchors, so row 8 is valid for a step but out of
  // bounds for a wall.
  const size = type === MOVE_INTENT ? SIZE : ANCHORS;
  // `row` and `col` are still unknown values here; the cast below relies on this check.
  if (!isOnBoard(size, size, row, col)) kit.illegal("out_of_bounds");
  const spot = { row, col } as { row: number; col: number };
  const seat = kit.seatOf(state, player);
  const graph = buildGraph(state.walls);
  if (type === MOVE_INTENT) {
    const targets = pawnTargets(graph, state.pawns, seat);
    if (!targets.includes(cellOf(spot.row, spot.col))) kit.illegal("illegal_step");
    return { type: MOVE_INTENT, ...spot };
  }
  if (orientation !== "h" && orientation !== "v") return kit.illegal("invalid_orientation");
  const wall: WallSlot = { ...spot, orientation };
  if (state.reserves[seat] === 0) kit.illegal("no_walls");
  if (wallConflicts(state.walls, wall)) kit.illegal("wall_overlap");
  if (!keepsRoutes(withWall(graph, wall), state.pawns)) kit.illegal("path_blocked");
  return { type: WALL_INTENT, ...wall };
}

/**
 * Expects a move that `checkIntent` has passed. Arrival is tested first, then repetition, then the
 * move limit, so a step onto the goal row at move 300 wins instead of drawing.
 */
function play(state: QuoridorState, player: PlayerId, move: QuoridorMove): QuoridorState {
  const seat = kit.seatOf(state, player) as Seat;
  const moved = kit.bumpMove({
    ...state,
    ...(move.type === "move" ? step(state, seat, move) : build(state, seat, move)),
  });
  if (move.type === "move" && move.row === goalRow(seat)) {
    return kit.finish(moved, player, "reached_goal");
  }
  // The seat in the key is the one to move next. After a wall `positions` is empty, so the new
  // position starts at 1.
  const key = positionKey(moved.pawns, 1 - seat);
  const count = (moved.positions[key] ?? 0) + 1;
  const next: QuoridorState = {
    ...moved,
    turn: kit.opponentOf(state, player),
    positions: { ...moved.positions, [key]: count },
  };
  if (count >= MAX_REPEATS) return kit.finish(next, "draw", "repetition");
  return next.moveNumber >= MAX_MOVES ? kit.finish(next, "draw", "move_limit") : next;
}

function step(
  { pawns }: QuoridorState,
  seat: Seat,
  move: QuoridorMove & { type: "move" },
): Partial<QuoridorState> {
  const cell = cellOf(move.row, move.col);
  return {
    pawns: pawns.map((pawn, index) => (index === seat ? cell : pawn)),
    lastMove: { seat, ...move },
  };
}

/**
 * Splitting off `type` keeps the stored walls to row, column and direction. The counts restart
 * because no earlier position can return once another wall stands.
 */
function build(
  { walls, reserves }: QuoridorState,
  seat: Seat,
  { type, ...wall }: QuoridorMove & { type: "wall" },
): Partial<QuoridorState> {
  return {
    walls: [...walls, wall],
    reserves: reserves.map((left, index) => (index === seat ? left - 1 : left)),
    positions: {},
    lastMove: { type, seat, ...wall },
  };
}

type Derived = "legalMoves" | "legalWalls";

/**
 * Computes both lists for the seat to move, overwriting any that are already present. With no seat
 * to move both are empty; with no wall in reserve only the steps remain.
 */
function withLegal(state: Omit<QuoridorState, Derived>): QuoridorState {
  const { turn, players, pawns, walls, reserves } = state;
  if (turn === null) return { ...state, legalMoves: [], legalWalls: [] };
  const seat = players.indexOf(turn);
  const graph = buildGraph(walls);
  return {
    ...state,
    legalMoves: pawnTargets(graph, pawns, seat),
    legalWalls: reserves[seat]! > 0 ? listLegalWalls(graph, walls, pawns) : [],
  };
}

function readState(raw: unknown): QuoridorState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"], records: ["positions"] });
  if (!saved || !kit.turnFitsPhase(saved) || !hasOwnFields(saved)) return null;
  // Walls that don't conflict in pairs can still enclose a pawn together.
  if (!keepsRoutes(buildGraph(saved.walls), saved.pawns)) return null;
  // These are the three endings that `play` applies; a state marked as running must not show one.
  const isDecided =
    saved.pawns.some((cell, seat) => rowOf(cell) === goalRow(seat)) ||
    Object.values(saved.positions).some((count) => count >= MAX_REPEATS) ||
    saved.moveNumber >= MAX_MOVES;
  return saved.phase !== FINISHED_PHASE && isDecided ? null : withLegal(saved);
}

const isSeat = oneOf(0, 1);

/**
 * Shared with the bot's check of its view. Each wall is compared with those before it, which
 * covers every pair once; the limit of 20 is both players' 10.
 */
export const positionFields = {
  size: oneOf(SIZE),
  pawns: where(listOf(integer(0, CELLS - 1), 2), allDiffer),
  walls: where(listOf(fields(wallFields), 0, 2 * WALLS_EACH), (walls) =>
    walls.every((built, index) => !wallConflicts(walls.slice(0, index), built)),
  ),
  reserves: listOf(integer(0, WALLS_EACH), 2),
  positions: entriesOf(integer(1)),
};

/** Checks the fields that aren't computed from the position. */
const hasOwnFields = fields({
  ...positionFields,
  openingSeat: isSeat,
  lastMove: nullOr(
    either(
      fields({ type: oneOf(MOVE_INTENT), seat: isSeat, ...spotFields(SIZE, SIZE) }),
      fields({ type: oneOf(WALL_INTENT), seat: isSeat, ...wallFields }),
    ),
  ),
  options: listOf(isCount, 0),
});
