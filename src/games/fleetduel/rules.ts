/*
 * Runs a duel between two players who each lay a fixed list of ships in secret and then shoot at
 * each other's sea until one fleet is gone. An incoming move is checked first, which gives a typed
 * move, and deploy or fire then builds a new state from it. Ships afloat live in secret and go
 * over to wrecks when sunk, so a view can drop the rival's secret and leave the rest as it is. The
 * counts of placed and floating ships are worked out from these two on the way out of each move.
 * Data read back from outside passes the same field checks, and a state must also be playable.
 */
import {
  entriesOf,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { isOnBoard, withMark } from "@/runtime/grid/spots";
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
  areShips,
  FLEET_LENGTHS,
  type FleetShip,
  type Heading,
  isShotGrid,
  layShip,
  openCells,
  overlaps,
  placementsFor,
  SHIP_DIRECTIONS,
  type ShotGrid,
  SIZE,
  shipAt,
} from "./board";

export interface LastShot {
  player: PlayerId;
  /** The player whose sea was shot at. */
  target: PlayerId;
  row: number;
  col: number;
  hit: boolean;
  /**
   * The length of the ship that this shot finished, or null after a miss or a hit that left the
   * ship afloat.
   */
  sunk: number | null;
}

export interface FleetState extends GameState {
  phase: "deploy" | "fire" | "finished";
  /** The seat that places its fleet first, and shoots first. */
  openingSeat: 0 | 1;
  size: number;
  fleet: readonly number[];
  /** The ships that are still afloat. A player's view has only their own. */
  secret: Record<PlayerId, FleetShip[]>;
  /**
   * Keyed by the owner of the sea, so a player's shots are marked under the rival's id. Null means
   * a cell not yet fired at.
   */
  grid: Record<PlayerId, ShotGrid>;
  /** Sunk ships, which everybody can see. */
  wrecks: Record<PlayerId, FleetShip[]>;
  /**
   * Keyed by the shooter, unlike grid, and raised by one for a miss as well as for a hit.
   */
  shots: Record<PlayerId, number>;
  /**
   * Rival ships sunk by this player.
   */
  scores: Record<PlayerId, number>;
  lastShot: LastShot | null;
  options: [];
  /**
   * The number of ships placed, and of ships afloat. Derived after each move, and also part of
   * views.
   */
  deployed: Record<PlayerId, number>;
  afloat: Record<PlayerId, number>;
}

export type DeployMove = {
  type: "deploy";
  /**
   * Must equal the number of ships the player has already placed: 0 first, then 1, and so on.
   */
  ship: number;
  row: number;
  col: number;
  dir: Heading;
};
export type FireMove = { type: "fire"; row: number; col: number };
export type FleetMove = DeployMove | FireMove;

const kit = createRulesKit<FleetState>("fleetduel");

const rules: GameRules<FleetState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Fleet Duel needs exactly 2 players, got ${players.length}`);
    }
    // A roll of 1 gives seat 0, a roll of 2 gives seat 1.
    const openingSeat = random.rollDie(2) === 1 ? 0 : 1;
    // Calls make once per player, so that the two never share one array.
    const forEach = <Value>(make: () => Value): Record<PlayerId, Value> =>
      Object.fromEntries(players.map((player) => [player, make()]));
    // Secret may start without any keys, because fleetOf reads a missing fleet as an empty one and
    // both counts come out as 0.
    return withCounts({
      ...kit.newState(players, players[openingSeat]!, "deploy"),
      openingSeat,
      size: SIZE,
      fleet: [...FLEET_LENGTHS],
      secret: {},
      grid: forEach(() => Array.from({ length: SIZE }, () => Array(SIZE).fill(null))),
      wrecks: forEach(() => []),
      shots: forEach(() => 0),
      scores: forEach(() => 0),
      lastShot: null,
      options: [],
    });
  },

  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) checkMove(state, playerId, move);
  },

  applyMove(state, playerId, move) {
    kit.guardApplyOnTurn(state, playerId, move);
    // Resigning has to be handled before checkMove, which knows deploy and fire alone and would
    // refuse it as an unknown move.
    if (move.type === RESIGN_INTENT) return withCounts(kit.finishByResign(state, playerId));
    // From here on the rebuilt move is used, not the one sent, so extra fields on the incoming
    // object can't reach the state.
    const legal = checkMove(state, playerId, move);
    return withCounts(
      legal.type === "deploy" ? deploy(state, playerId, legal) : fire(state, playerId, legal),
    );
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId): FleetMove[] {
    if (!kit.actsNow(state, playerId)) return [];
    if (state.phase === "fire") {
      // The shots land in the rival's sea, so the open cells come from the rival's grid.
      const cells = openCells(state.grid[kit.opponentOf(state, playerId)]!);
      return cells.map((cell) => ({ type: "fire", ...cell }));
    }
    const ships = fleetOf(state, playerId);
    // The number of ships already placed is also the index of the next one: with two down,
    // placements are asked for ship 2.
    return placementsFor(ships, ships.length).map((place) => ({ type: "deploy", ...place }));
  },

  currentActors: kit.actorFromTurn,
  restartsTurnClock: () => true,

  forPlayer: (state, playerId) => hiddenView(state, playerId),
  forPublic: (state) => hiddenView(state, null),

  readState,
  readView,
};

export default rules;

/** The player's ships afloat. Empty if this view doesn't have them. */
export function fleetOf({ secret }: Pick<FleetState, "secret">, player: PlayerId): FleetShip[] {
  return secret[player] ?? [];
}

function checkMove(state: FleetState, player: PlayerId, move: GameMove): FleetMove {
  if (move.type === "deploy") return checkDeploy(state, player, move);
  if (move.type === "fire") return checkFire(state, player, move);
  return kit.illegal("unknown_move");
}

function checkDeploy(state: FleetState, player: PlayerId, move: GameMove): DeployMove {
  if (state.phase !== "deploy") kit.illegal("wrong_phase");
  const ships = fleetOf(state, player);
  // The cast proves nothing. These values are whatever was sent until the checks below have
  // passed, and those checks count on kit.illegal not returning.
  const { ship, row, col, dir } = move as DeployMove;
  if (ship !== ships.length) kit.illegal("wrong_ship");
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  if (!SHIP_DIRECTIONS.includes(dir)) kit.illegal("bad_direction");
  const laid = layShip({ ship, row, col, dir });
  // The first cell can be on the board while the far end of the ship is not, so this is a separate
  // check from the one on row and col.
  if (!laid) return kit.illegal("off_the_board");
  if (overlaps(laid, ships)) kit.illegal("overlap");
  return { type: "deploy", ship, row, col, dir };
}

function checkFire(state: FleetState, player: PlayerId, move: GameMove): FireMove {
  if (state.phase !== "fire") kit.illegal("wrong_phase");
  const { row, col } = move as FireMove;
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  const grid = state.grid[kit.opponentOf(state, player)]!;
  // A hit closes a cell just as a miss does. The bounds check has to come first, since a row
  // outside the grid would be undefined here.
  if (grid[row]![col] !== null) kit.illegal("already_fired");
  return { type: "fire", row, col };
}

/** Places one ship. After the fifth one, the turn passes. */
function deploy(state: FleetState, player: PlayerId, move: DeployMove): FleetState {
  // checkDeploy has already laid this same ship with success, which is why the result is taken as
  // present.
  const ships = [...fleetOf(state, player), layShip(move)!];
  const next = { ...state, secret: { ...state.secret, [player]: ships } };
  // While ships remain, the same player goes on and bumpAction is used; bumpMove is for a turn
  // that changes hands.
  if (ships.length < FLEET_LENGTHS.length) return kit.bumpAction(next);
  const rival = kit.opponentOf(state, player);
  // True when the opening player has just finished, as the rival has placed nothing yet. When the
  // second player finishes, the rival's fleet is complete and the shooting starts with the opening
  // seat.
  if (fleetOf(state, rival).length < FLEET_LENGTHS.length) {
    return kit.bumpMove({ ...next, turn: rival });
  }
  return kit.bumpMove({ ...next, phase: "fire", turn: state.players[state.openingSeat]! });
}

/** After a hit, the player shoots again. */
function fire(state: FleetState, player: PlayerId, { row, col }: FireMove): FleetState {
  const target = kit.opponentOf(state, player);
  const struck = shipAt(fleetOf(state, target), row, col);
  const grid = withMark(state.grid[target]!, row, col, struck ? "hit" : "miss");
  // Looks at the new grid, so the present hit counts: a ship of three cells with two earlier hits
  // sinks now. Without a ship the chain gives undefined, and the comparison turns that into false.
  const isSunk = struck?.cells.every(([r, c]) => grid[r]![c] === "hit") === true;
  const fired: FleetState = {
    ...state,
    grid: { ...state.grid, [target]: grid },
    shots: { ...state.shots, [player]: state.shots[player]! + 1 },
    lastShot: { player, target, row, col, hit: struck !== null, sunk: isSunk ? struck.len : null },
  };
  if (!struck) return kit.bumpMove({ ...fired, turn: target });
  if (!isSunk) return kit.bumpAction(fired);
  // Compares by identity, so shipAt must hand back the very object held in secret and not a copy.
  const afloat = fleetOf(state, target).filter((ship) => ship !== struck);
  const sunk = kit.bumpAction({
    ...fired,
    secret: { ...state.secret, [target]: afloat },
    wrecks: { ...state.wrecks, [target]: [...state.wrecks[target]!, struck] },
    scores: { ...state.scores, [player]: state.scores[player]! + 1 },
  });
  // With no ship left afloat the game ends with the shooter; otherwise the turn stays as it was.
  return afloat.length > 0 ? sunk : kit.finish(sunk, player, "fleet");
}

/**
 * Needs both fleets in secret, so it must not be run on a view, where the rival's ships would
 * count as 0. Wrecks are part of deployed but not of afloat: with five ships placed and two sunk,
 * they are 5 and 3.
 */
function withCounts(state: Omit<FleetState, "deployed" | "afloat">): FleetState {
  const count = (countOf: (player: PlayerId) => number) =>
    Object.fromEntries(state.players.map((player) => [player, countOf(player)]));
  return {
    ...state,
    deployed: count((player) => fleetOf(state, player).length + state.wrecks[player]!.length),
    afloat: count((player) => fleetOf(state, player).length),
  };
}

/**
 * A viewer of null, or a player who has placed nothing, gets an empty secret. The counts were
 * stored beforehand, so they still tell how many ships the rival has.
 */
function hiddenView(state: FleetState, viewer: PlayerId | null): FleetState {
  const own = viewer === null ? undefined : state.secret[viewer];
  return cloneState({ ...state, secret: own ? { [viewer!]: own } : {} });
}

function readFields(raw: unknown) {
  const found = kit.readShared(raw, {
    seats: 2,
    phases: ["deploy", "fire"],
    records: ["secret"],
  });
  // The order matters: the shared check must succeed before the turn and the players can be read
  // from its result.
  return found && kit.turnFitsPhase(found) && ownFields(found.players)(found) ? found : null;
}

function readView(raw: unknown): FleetState | null {
  const seen = readFields(raw);
  if (!seen) return null;
  // The counts in a view are checked for shape and kept as they are, since they can't be worked
  // out again without the rival's ships.
  const areCounts = recordOf(seen.players, isCount);
  return fields({ deployed: areCounts, afloat: areCounts })(seen) ? seen : null;
}

function readState(raw: unknown): FleetState | null {
  const saved = readFields(raw);
  // Object keys are strings while player ids are numbers, hence the conversion. A player without a
  // key is accepted, as at the start of a game.
  if (!saved || !Object.keys(saved.secret).every((id) => saved.players.includes(Number(id)))) {
    return null;
  }
  // Replaces any counts that came with the data, so they can't disagree with the ships.
  const state = withCounts(saved);
  // A finished game skips the test, because the loser's fleet may be empty.
  return state.phase === FINISHED_PHASE || canGoOn(state) ? state : null;
}

/** Whether the player on turn can move, and each ship can still be sunk. */
function canGoOn(state: FleetState): boolean {
  const { phase, players, turn, deployed, grid } = state;
  if (phase === "deploy") return deployed[turn!]! < FLEET_LENGTHS.length;
  // A ship afloat needs a cell not yet fired at, or no further shot could sink it. A miss on one
  // of its cells would also keep it afloat for good, since sinking needs a hit on each cell.
  return players.every((player) => {
    const marksOf = ({ cells }: FleetShip) => cells.map(([row, col]) => grid[player]![row]![col]);
    const ships = fleetOf(state, player);
    return (
      deployed[player] === FLEET_LENGTHS.length &&
      ships.length > 0 &&
      ships.map(marksOf).every((marks) => marks.includes(null) && !marks.includes("miss"))
    );
  });
}

/** Checks all fields except the derived counts. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  // The fleet lengths are compared as joined text, where [3, 2] becomes "3,2", so their order has
  // to match too.
  return fields({
    openingSeat: oneOf(0, 1),
    size: oneOf(SIZE),
    fleet: where(listOf(isCount), (lengths) => lengths.join() === FLEET_LENGTHS.join()),
    secret: entriesOf(areShips),
    grid: recordOf(players, isShotGrid),
    wrecks: recordOf(players, areShips),
    shots: recordOf(players, isCount),
    scores: recordOf(players, isCount),
    lastShot: nullOr(
      fields({
        player: isPlayer,
        target: isPlayer,
        row: integer(0, SIZE - 1),
        col: integer(0, SIZE - 1),
        hit: isFlag,
        sunk: nullOr(isCount),
      }),
    ),
    options: listOf(isCount, 0),
  });
}
