/*
 * Runs the game of Towers on top of the shared rules kit: it sets up the start, checks and plays
 * placements, ends games and reads stored ones. A legal placement becomes a cell index and is
 * played on an array of floors made from the board, which is then turned back into towers. Scores,
 * legal cells and the winning route are computed from the board again, so the code that places a
 * block only sets the other fields.
 */
import {
  allDiffer,
  fields,
  integer,
  isNumber,
  listOf,
  nullOr,
  oneOf,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  CELLS,
  type Cell,
  findRoute,
  floorsOf,
  indexOf,
  influenceOf,
  isOnBoard,
  largestNetwork,
  moveKind,
  type PlacementKind,
  placeBlock,
  type Seat,
  TOP_HEIGHT,
  type Tower,
  targetsOf,
  towerOf,
  towersOf,
} from "./board";
import { refusalOf } from "./refusal";

/**
 * On an empty cell the previous owner is null and the previous height 0. Capturing a tower of
 * height 2 gives heights 2 and 3.
 */
export type LastPlacement = Cell & {
  player: PlayerId;
  kind: PlacementKind;
  previousOwner: PlayerId | null;
  previousHeight: number;
  height: number;
};

export type TargetCell = Cell & { kind: PlacementKind };

export interface TowersState extends GameState {
  openingSeat: Seat;
  phase: "move" | "finished";
  /** Occupied cells, in the order of `CELLS`. */
  board: Tower[];
  /** Blocks left, by player. */
  reserves: Record<PlayerId, number>;
  lastMove: LastPlacement | null;
  maxMoves: number;
  options: [];
  // Computed from the board after every change; stored values are never trusted.
  /** The influence of each player, see `influenceOf`. */
  scores: Record<PlayerId, number>;
  networkSizes: Record<PlayerId, number>;
  /** Legal cells for the player on turn. */
  legalTargets: TargetCell[];
  legalMoveCount: number;
  /** The chain that connects the winner's edges; empty if there is none. */
  winningRoute: Cell[];
}

const PLACE_INTENT = "place";
const SEATS = [0, 1] as const;
/** Blocks per player at the start. */
const RESERVE = 14;
/**
 * Each seat starts with one tower on each of its two edges, and half a turn around the centre
 * leaves the layout unchanged.
 */
const START_TOWERS: readonly (Cell & { seat: Seat })[] = [
  { q: -3, r: 1, seat: 0 },
  { q: -1, r: 3, seat: 1 },
  { q: 1, r: -3, seat: 1 },
  { q: 3, r: -1, seat: 0 },
];

const kit = createRulesKit<TowersState>("towers");

const rules: GameRules<TowersState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2 || players[0] === players[1]) {
      throw new RangeError(`Towers needs exactly 2 distinct players, got ${players.length}`);
    }
    // Subtracting 1 turns a roll of 1 or 2 into seat 0 or 1.
    const openingSeat = (random.rollDie(2) - 1) as Seat;
    return withDerived({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      board: START_TOWERS.map(({ seat, ...cell }) => ({
        ...cell,
        owner: players[seat]!,
        height: 1,
      })),
      reserves: perPlayer(players, () => RESERVE),
      lastMove: null,
      maxMoves: 2 * RESERVE,
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkPlacement,
    play: place,
    derive: withDerived,
  }),

  checkResult: kit.standardResult,

  // The legal cells are those of the player on turn, so anyone else gets an empty list.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? legalTargets(state).map(({ q, r }) => ({ type: PLACE_INTENT, q, r }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/** Returns the cell's index, or throws if the move isn't legal. */
function checkPlacement(state: TowersState, { q, r }: GameMove, player: PlayerId): number {
  // The function place relies on this check: it takes the result of moveKind as not null.
  const refusal = refusalOf(state, player, q, r);
  return refusal === null ? indexOf(q, r) : kit.illegal(refusal);
}

function place(state: TowersState, player: PlayerId, cell: number): TowersState {
  const seat = kit.seatOf(state, player) as Seat;
  const rival = kit.opponentOf(state, player);
  // The floors before the move are kept because the new ones already show the cell as the player's
  // own. The kind, previous owner and previous height can only be read from the old ones.
  const before = floorsOf(state);
  const floors = placeBlock(before, seat, cell);
  const { reserves } = state;
  const [previousHeight, height] = [before, floors].map((board) => Math.abs(board[cell]!));
  const placed: TowersState = kit.bumpMove({
    ...cloneState(state),
    board: towersOf(floors, state.players),
    reserves: { ...reserves, [player]: reserves[player]! - 1 },
    lastMove: {
      ...CELLS[cell]!,
      player,
      kind: moveKind(before, seat, cell)!,
      previousOwner: before[cell] === 0 ? null : state.players[before[cell]! > 0 ? 0 : 1]!,
      previousHeight: previousHeight!,
      height: height!,
    },
  });
  // A connection comes first, so it also wins with the last block or when the rival couldn't move.
  if (findRoute(floors, seat)) return kit.finish(placed, player, "connection");
  const spent = (id: PlayerId) => placed.reserves[id] === 0;
  if (spent(player) && spent(rival)) return settle(placed, "supply_exhausted");
  // The turn passes only to a rival who has a block and a legal cell. Otherwise the game ends
  // here, even if the player has blocks left, so play never waits for someone who can't place.
  const isStuck = spent(rival) || targetsOf(floors, (1 - seat) as Seat).length === 0;
  return isStuck ? settle(placed, "blocked") : { ...placed, turn: rival };
}

/** Ends a game in which nobody connected their edges: the player with more influence wins. */
function settle(state: TowersState, endReason: string): TowersState {
  const floors = floorsOf(state);
  // With an influence of 4 for seat 0 and 3 for seat 1 the lead is 1, and seat 0 wins.
  const lead = influenceOf(floors, 0) - influenceOf(floors, 1);
  const winner = lead === 0 ? "draw" : state.players[lead > 0 ? 0 : 1]!;
  return kit.finish(state, winner, endReason);
}

/**
 * Leaving these fields out of the parameter types keeps the computations from reading stored
 * values.
 */
type Derived = "scores" | "networkSizes" | "legalTargets" | "legalMoveCount" | "winningRoute";

function withDerived(state: Omit<TowersState, Derived>): TowersState {
  const { players, winner, endReason } = state;
  const floors = floorsOf(state);
  const targets = legalTargets(state);
  // Only a connection has a route to show; after a resignation or a draw the list stays empty.
  const joined = endReason === "connection" && typeof winner === "number";
  const route = joined ? findRoute(floors, players.indexOf(winner) as Seat) : null;
  // The computed fields come after the spread and so replace whatever the given state holds under
  // those names.
  return {
    ...state,
    scores: perPlayer(players, (seat) => influenceOf(floors, seat)),
    networkSizes: perPlayer(players, (seat) => largestNetwork(floors, seat)),
    legalTargets: targets,
    legalMoveCount: targets.length,
    winningRoute: (route ?? []).map((cell) => ({ ...CELLS[cell]! })),
  };
}

function legalTargets(state: Omit<TowersState, Derived>): TargetCell[] {
  const { phase, players, turn, reserves } = state;
  if (phase !== "move" || turn === null || !reserves[turn]) return [];
  const seat = players.indexOf(turn) as Seat;
  const floors = floorsOf(state);
  return targetsOf(floors, seat).map((cell) => ({
    ...CELLS[cell]!,
    kind: moveKind(floors, seat, cell)!,
  }));
}

function perPlayer(
  players: readonly PlayerId[],
  countOf: (seat: Seat) => number,
): Record<PlayerId, number> {
  return Object.fromEntries(SEATS.map((seat) => [players[seat]!, countOf(seat)]));
}

/**
 * Returns null for data that fails a check. The fields are checked before anything is computed,
 * because floorsOf needs towers on valid, distinct cells. A running game must also have a legal
 * cell and no connected edges.
 */
function readState(raw: unknown): TowersState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const state = withDerived(saved);
  const floors = floorsOf(state);
  const isOpen = state.legalMoveCount > 0 && SEATS.every((seat) => !findRoute(floors, seat));
  return state.phase === "finished" || isOpen ? state : null;
}

/** Checks the fields that aren't computed from the board. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  // A complete tower can't be changed, so the height before a placement is at most 2.
  const isPlacement = fields({
    q: isNumber,
    r: isNumber,
    player: isPlayer,
    kind: oneOf("expand", "build", "capture"),
    previousOwner: nullOr(isPlayer),
    previousHeight: integer(0, TOP_HEIGHT - 1),
    height: integer(1, TOP_HEIGHT),
  });
  // Two towers on one cell would overwrite each other in floorsOf, so their indexes have to
  // differ.
  return fields({
    openingSeat: oneOf(0, 1),
    board: where(listOf(towerOf(isPlayer)), (towers) =>
      allDiffer(towers.map(({ q, r }) => indexOf(q, r))),
    ),
    reserves: recordOf(players, integer(0, RESERVE)),
    lastMove: nullOr(where(isPlacement, isOnBoard)),
    maxMoves: isCount,
    options: listOf(isCount, 0),
  });
}
