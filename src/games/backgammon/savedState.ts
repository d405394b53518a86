/*
 * Turns an unknown value into a backgammon state, or null if play could not have led to it. The
 * shared check comes first, because it yields the players that the field checks depend on. Then
 * the shape of each stored field is tested, the derived fields are computed afresh, and finally
 * the fields are compared with each other. The later steps rely on the earlier ones: they read
 * points, dice and cube without testing types again.
 */
import {
  either,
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
import { PROVEN, readShared } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { pick } from "@/runtime/rules/views";
import { CHECKERS, diceToPlay, POINTS } from "./board";
import {
  type BackgammonState,
  CUBE_CAP,
  type Cube,
  type DicePair,
  MAX_OPENING_ROLLS,
  WIN_FACTORS,
  winTypeOf,
  withDerived,
} from "./state";

/** Returns null for a state that the rules can't produce. */
export function readBackgammon(raw: unknown): BackgammonState | null {
  const saved = readShared<BackgammonState>(raw, { seats: 2, phases: ["roll", "move", "double"] });
  if (!saved) return null;
  const table = allFields(saved.players);
  // Must pass before `withDerived`, which reads the board and dice as if they were well formed.
  if (!fields(table)(saved)) return null;
  // Copies only the listed fields, so unknown ones disappear, and saved legal moves or pip counts
  // are replaced by computed ones.
  const state = withDerived(pick(saved, table));
  return isConsistent(state) && endFits(state) ? state : null;
}

/** Fields that are stored; the others are derived from them. */
function allFields(players: readonly PlayerId[]) {
  // The table serves both as the check and as the list of fields to keep. A stored field that is
  // missing here would be lost on loading.
  const isPlayer = oneOf(...players);
  const owner = nullOr(isPlayer);
  // A point has an owner exactly when it holds checkers.
  const isPoint = where(
    fields({ owner, count: integer(0, CHECKERS) }),
    (point) => (point.count === 0) === (point.owner === null),
  );
  // The player ids are turned into text because keys of a record are strings.
  const areCounts = recordOf(players.map(String), integer(0, CHECKERS));
  return {
    ...PROVEN,
    openingRoll: fields({
      rolls: isRoll,
      ties: listOf(where(isRoll, isDouble), 0, MAX_OPENING_ROLLS),
    }),
    dice: nullOr(isRoll),
    remainingDice: listOf(isDie),
    lastMove: nullOr(fields({ move: isMove, seat: oneOf(0, 1) })),
    lastRoll: nullOr(fields({ dice: isRoll, by: isPlayer, noMove: isFlag })),
    points: listOf(isPoint, POINTS),
    bar: areCounts,
    borneOff: areCounts,
    cube: fields({
      enabled: isFlag,
      value: oneOf(1, 2, 4, 8, 16, 32, CUBE_CAP),
      owner,
      pendingBy: owner,
    }),
    winner: owner,
    winType: oneOf(null, "normal", "gammon", "backgammon"),
    endReason: oneOf(null, "borne_off", "drop", RESIGN_INTENT),
    score: nullOr(isCount),
  };
}

/**
 * These constants stand below the function that uses them, which works because it is only called
 * after the module has loaded.
 */
const isDie = integer(1, 6);
const isRoll = listOf(isDie, 2);
const isDouble = ([first, second]: DicePair) => first === second;
const isMove = fields({
  from: either(oneOf("bar"), integer(1, POINTS)),
  to: either(oneOf("off"), integer(1, POINTS)),
  die: isDie,
  hit: isFlag,
});

function isConsistent(state: BackgammonState): boolean {
  const { phase, turn, dice, remainingDice, openingRoll, allowedMoves } = state;
  const { rolls } = openingRoll;
  // Each player has exactly 15 checkers, counted over points, bar and those borne off.
  const hasAll = state.players.every((id) => checkersOf(state, id) === CHECKERS);
  const isMoving = phase === "move";
  // Dice belong to the "move" phase only, but a finished game is exempt, since it may end in the
  // middle of a turn with its roll still set. The dice left to play must come from that roll.
  return (
    hasAll &&
    (turn === null) === (phase === FINISHED_PHASE) &&
    rolls[0] !== rolls[1] &&
    (phase === FINISHED_PHASE || isMoving === (dice !== null)) &&
    isMoving === remainingDice.length > 0 &&
    (!isMoving || isSelection(remainingDice, diceToPlay(dice!))) &&
    // A turn without a legal move has already ended, so a moving player always has one.
    isMoving === allowedMoves.length > 0 &&
    cubeFits(state.cube, state)
  );
}

function cubeFits({ enabled, value, owner, pendingBy }: Cube, state: BackgammonState): boolean {
  // The value rises only when a double is accepted, and that also gives the cube an owner. A value
  // of 1 therefore goes with no owner, and a higher one with an owner.
  if ((value === 1) !== (owner === null)) return false;
  if (!enabled && (value !== 1 || pendingBy !== null)) return false;
  if (state.phase !== "double") return pendingBy === null;
  // Only the cube's owner may double, or either player while nobody owns it.
  const mayHaveDoubled = owner === null || owner === pendingBy;
  // The turn is with the player who has to answer, so the one who offered can't have it. At the
  // cap no further offer is possible.
  return pendingBy !== null && pendingBy !== state.turn && value < CUBE_CAP && mayHaveDoubled;
}

function endFits(state: BackgammonState): boolean {
  const { phase, players, borneOff, cube, winner, winType, endReason, score } = state;
  const home = players.filter((id) => borneOff[id] === CHECKERS);
  // While the game runs, no result may be set, and nobody may have all checkers off, because that
  // would have ended it.
  if (phase !== FINISHED_PHASE) {
    const isOpen = [winner, winType, endReason, score].every((field) => field === null);
    return isOpen && home.length === 0;
  }
  // Rules out the nulls first, so that the factor can be looked up. A cube at 2 and a gammon then
  // require a score of 4.
  if (winner === null || winType === null || endReason === null) return false;
  if (score !== cube.value * WIN_FACTORS[winType]) return false;
  // A dropped double and a resignation are normal wins, and neither can happen after a player has
  // borne everything off.
  if (endReason !== "borne_off") return winType === "normal" && home.length === 0;
  return home.length === 1 && home[0] === winner && winType === winTypeOf(state, winner);
}

function checkersOf({ points, bar, borneOff }: BackgammonState, player: PlayerId): number {
  const onPoints = points.reduce(
    (sum, { owner, count }) => sum + (owner === player ? count : 0),
    0,
  );
  return onPoints + bar[player]! + borneOff[player]!;
}

/** Whether `some` is `all` with dice left out and the order kept. */
function isSelection(some: readonly number[], all: readonly number[]): boolean {
  // `next` moves on at each match. For the roll 6, 2 the rest [2] passes: the 6 is skipped and the
  // 2 matches. [2, 6] fails, because no 6 follows the 2. The empty list passes.
  let next = 0;
  for (const die of all) if (die === some[next]) next += 1;
  return next === some.length;
}
