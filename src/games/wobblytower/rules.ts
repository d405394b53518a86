/*
 * Holds the rules of Wobbly tower: two players take turns dropping a swinging floor, whoever
 * topples the tower loses, and at full height the smaller drift wins. A move is first stamped with
 * the referee's time, then validated, then applied to a copy of the state. The landing place
 * follows from that time, the match's phase and the number of floors, so the same state and stamp
 * give the same result. Saves pass through readState, which accepts a running game only if another
 * floor can still be dropped.
 */
import { exactly, fields, integer, isFlag, isInteger, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount, nonNegativeCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type CollapseRecord,
  findCollapse,
  laterOf,
  READY_DELAY_MS,
  SWING_PERIOD_MS,
  swingOffset,
  TOWER_FLOORS,
  topCentreOf,
} from "./tower";

export interface TowerFloor {
  /** The floor's centre. */
  x: number;
  seat: 0 | 1;
}

export interface DropRecord {
  /** The `moveSeq` after the drop. */
  seq: number;
  seat: 0 | 1;
  /**
   * The time used for the swing, which is later than the referee's stamp if the drop came too
   * early.
   */
  atMs: number;
  x: number;
  /** The distance from the centre of the floor below. Negative to the left. */
  offset: number;
  /**
   * False only for the drop that brought the tower down.
   */
  stood: boolean;
}

export interface WobblyTowerState extends GameState {
  phase: "play" | "finished";
  openingSeat: 0 | 1;
  /** From bottom to top. After a collapse it still has all floors. */
  floors: TowerFloor[];
  /** The phase of the swing, drawn at random once per match. */
  phaseMs: number;
  /** The earliest time of the next drop. */
  readyAtMs: number | null;
  /** For each seat, the sum of its floors' distances from the centre. */
  drift: [number, number];
  lastDrop: DropRecord | null;
  collapse: CollapseRecord | null;
}

/** A standing tower can't reach farther than this. */
const FARTHEST = 11_900;

const kit = createRulesKit<WobblyTowerState>("wobblytower");

const rules: GameRules<WobblyTowerState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    const [one, other] = players;
    if (players.length !== 2 || !players.every(Number.isInteger) || one === other) {
      throw new RangeError("Wobbly tower requires two different players.");
    }
    // The die counts from 1, so one is taken off to get a seat. This draw comes before the one for
    // the phase; swapping them would change the match that a given random stream produces.
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    return {
      ...kit.newState(players, players[openingSeat]!, "play"),
      openingSeat,
      floors: [],
      phaseMs: random.rollDie(SWING_PERIOD_MS) - 1,
      readyAtMs: null,
      drift: [0, 0],
      lastDrop: null,
      collapse: null,
    };
  },

  // Takes any time the sender supplied off every move, and gives a new one only to drops. A
  // resignation must arrive without a stamp, or validateMove refuses it.
  withServerTime({ serverTimeMs: _, ...move }, nowMs) {
    return (move.type === "drop" ? { ...move, serverTimeMs: nowMs } : move) as GameMove;
  },

  // The clock of the device that loads a save may differ.
  restoredAt: (state, nowMs) => ({
    ...state,
    readyAtMs: state.readyAtMs && Math.min(state.readyAtMs, nowMs + READY_DELAY_MS),
  }),
  actionNotBeforeMs: (state, player) => (kit.actsNow(state, player) ? state.readyAtMs : null),

  validateMove(state, player, move) {
    const type = kit.guardApplyOnTurn(state, player, move);
    const { type: _, serverTimeMs, ...others } = move;
    // A drop without a stamp is valid too, as legalActions offers it in that form.
    const isStamp = serverTimeMs === undefined || isCount(serverTimeMs);
    const isBare = Object.keys(others).length === 0;
    // Tests for the key itself, so a resignation carrying an undefined serverTimeMs is refused as
    // well.
    const isResign = type === RESIGN_INTENT && !("serverTimeMs" in move);
    if (!isBare || !(isResign || (type === "drop" && isStamp))) kit.illegal("bad_intent");
  },

  applyMove(before, player, move) {
    rules.validateMove(before, player, move);
    // dropFloor pushes to the floors and adds to the drift in place, so it must work on a copy to
    // leave the earlier state intact.
    const state = cloneState(before);
    return kit.bumpMove(
      move.type === RESIGN_INTENT
        ? kit.finishByResign(state, player)
        : dropFloor(state, player, nonNegativeCount(move.serverTimeMs)),
    );
  },

  checkResult: kit.standardResult,
  legalActions: (state, player) => (kit.actsNow(state, player) ? [{ type: "drop" }] : []),
  currentActors: kit.actorFromTurn,
  readState,
};

export default rules;

/** The referee's clock determines the time of the drop, which can't be earlier than `readyAtMs`. */
function dropFloor(
  state: WobblyTowerState,
  player: PlayerId,
  serverTimeMs: number | null,
): WobblyTowerState {
  const { floors, drift, phaseMs, readyAtMs } = state;
  const seat = kit.seatOf(state, player) as 0 | 1;
  const atMs = laterOf(serverTimeMs, readyAtMs);
  // Read before the new floor is pushed, because the swing depends on how many floors already
  // stand.
  const offset = swingOffset(atMs, phaseMs, floors.length);
  const x = topCentreOf(floors.map((floor) => floor.x)) + offset;
  floors.push({ x, seat });
  // Drift counts the distance from the floor below, to either side: an offset of -40 adds 40.
  drift[seat] += Math.abs(offset);
  const collapse = findCollapse(floors.map((floor) => floor.x));
  const after: WobblyTowerState = {
    ...state,
    collapse,
    lastDrop: { seq: state.moveSeq + 1, seat, atMs, x, offset, stood: collapse === null },
    readyAtMs: null,
  };
  const rival = kit.opponentOf(state, player);
  // Comes before the check for full height, so a last floor that topples the tower loses the game
  // instead of completing it.
  if (collapse) return kit.finish(after, rival, "collapse");
  // The wait runs from the time used for the drop: a drop stamped 1800 but held until 2100 makes
  // the next floor ready at 3200.
  if (floors.length < TOWER_FLOORS)
    return { ...after, turn: rival, readyAtMs: atMs + READY_DELAY_MS };
  const [one, other] = drift;
  // The smaller drift wins: 5 against 4 gives the match to the second seat.
  const winner = one === other ? "draw" : state.players[one < other ? 0 : 1]!;
  return kit.finish(after, winner, "summit");
}

const isSeat = oneOf(0, 1);

/**
 * Checks the fields this game adds to the shared state. Numbers must be whole, and a floor may
 * carry nothing besides x and seat.
 */
const isTower = fields({
  openingSeat: isSeat,
  floors: listOf(exactly({ x: integer(-FARTHEST, FARTHEST), seat: isSeat }), 0, TOWER_FLOORS),
  phaseMs: integer(0, SWING_PERIOD_MS - 1),
  readyAtMs: nullOr(isCount),
  drift: listOf(isCount, 2),
  lastDrop: nullOr(
    fields({
      seq: isCount,
      seat: isSeat,
      atMs: isCount,
      x: isInteger,
      offset: isInteger,
      stood: isFlag,
    }),
  ),
  collapse: nullOr(fields({ joint: isCount, side: oneOf(1, -1), pivot: isInteger })),
});

/**
 * Returns null for anything it can't accept. The field checks come first because findCollapse
 * needs a proper list of centres.
 */
function readState(raw: unknown): WobblyTowerState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["play"] });
  if (!saved || !kit.turnFitsPhase(saved) || !isTower(saved)) return null;
  const { phase, floors } = saved;
  // In play there must be room for one more floor on a standing tower. A finished game skips this,
  // since it may well hold a full or fallen one.
  const canGrow = () =>
    floors.length < TOWER_FLOORS && findCollapse(floors.map(({ x }) => x)) === null;
  return phase === "finished" || canGrow() ? saved : null;
}
