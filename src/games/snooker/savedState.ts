/*
 * Turns a raw saved value into a snooker state, or null if it fails a check. Each field is checked
 * on its own first, then `isPossible` compares the fields with each other, and last the derived
 * fields are computed again and must equal the saved ones. The order matters, because each step
 * relies on the types and ranges that the step before has proved.
 */
import {
  allDiffer,
  exactly,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { PROVEN, readShared } from "@/runtime/rules/readShared";
import type { PlayerId } from "@/runtime/rules/state";
import { pick } from "@/runtime/rules/views";
import { ballPositions, endsInTime, shotFields } from "../cue/savedFields";
import type { BallPosition } from "../cue/tablePhysics";
import { BLACK, isColour, isRed, snookerTable, YELLOW } from "./snookerTable";
import {
  deriveSnookerFields,
  onlyBlackLeft,
  SNOOKER_CHOICES,
  type SnookerRestore,
  type SnookerState,
  snookerReasons,
} from "./state";

/** Returns null for a state that no game can reach. */
export function readSnookerState(raw: unknown): SnookerState | null {
  const saved = readShared<SnookerState>(raw, { seats: 2, phases: ["place", "play", "choice"] });
  if (!saved) return null;
  // The checks for player fields need the ids of this game's players, so the table can't be built
  // until `readShared` has accepted the value.
  const table = allFields(saved.players);
  if (!fields(table)(saved) || !isPossible(saved)) return null;
  const derived = deriveSnookerFields({ ...pick(saved, table), targets: [], nominations: [] });
  // Order counts in this comparison, so saved targets must be sorted by id. With only the black
  // left in the play phase, a lead of 60 to 52 for the player to move demands `["claim"]`, but 59
  // to 52 demands an empty list.
  const isSame = (["targets", "nominations", "choices"] as const).every(
    (field) => JSON.stringify(derived[field]) === JSON.stringify(saved[field]),
  );
  return isSame ? derived : null;
}

const areBalls = ballPositions(snookerTable);
const SHOT = shotFields(snookerTable);
const isBall = integer(1, BLACK);
/**
 * The cue ball, id 0, is out of range here, so it can't be a target, a nomination or a first
 * contact.
 */
const areTargets = where(listOf(isBall), allDiffer);

const POSITION = {
  balls: areBalls,
  on: oneOf("red", "colour", "clear"),
  colourOn: integer(YELLOW, BLACK),
};

/**
 * A restore point must include the cue ball. The state itself may lack it while the ball is in
 * hand.
 */
const isRestorePoint = where(
  exactly(POSITION),
  (position) => hasWhite(position.balls) && fitsBalls(position),
);

function allFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isShot = exactly({
    ...SHOT,
    shooter: isPlayer,
    seq: integer(1),
    first: nullOr(isBall),
    firsts: areTargets,
    reason: oneOf(...snookerReasons),
    points: integer(0, 7),
    penalty: integer(0, 7),
    nominate: nullOr(isBall),
    miss: isFlag,
  });
  return {
    ...PROVEN,
    ...POSITION,
    openingSeat: oneOf(0, 1),
    tieChooser: isPlayer,
    tieBreaker: nullOr(isPlayer),
    dryVisits: integer(0, 17),
    hand: oneOf(null, "d", "any"),
    choices: listOf(oneOf(...SNOOKER_CHOICES), 0, 3),
    scores: listOf(isCount, 2),
    visitBreak: isCount,
    freeBall: isFlag,
    misses: integer(0, 5),
    fullMisses: integer(0, 3),
    tieBlack: isFlag,
    restore: nullOr(isRestorePoint),
    lastShot: nullOr(
      where(isShot, (shot) => {
        // `first` is null only if no ball was hit, and otherwise must be among `firsts`. A foul
        // costs 4 to 7 and scores nothing: a penalty of 3 fails, and so does a penalty of 5 with 1
        // point.
        const { first, firsts, points, penalty } = shot;
        const isFirst = first === null ? firsts.length === 0 : firsts.includes(first);
        return endsInTime(shot) && isFirst && (penalty === 0 || (penalty >= 4 && points === 0));
      }),
    ),
    endReason: oneOf(null, "frame_score", "three_misses", "resign"),
    targets: areTargets,
    nominations: areTargets,
  };
}

/** Whether the ball on is on the table, and the other balls allow it to be on. */
function fitsBalls({ balls, on, colourOn }: SnookerRestore): boolean {
  // In the `clear` phase no ball below `colourOn` may remain but the cue ball. With `colourOn` 9,
  // balls 0 and 9 to 12 pass, but a leftover 3 or 8 fails.
  const ids = balls.map(([id]) => id);
  if (on === "red") return ids.some(isRed) && colourOn === YELLOW;
  if (on === "colour") return ids.some(isColour) && colourOn === YELLOW;
  return ids.includes(colourOn) && ids.every((id) => id === 0 || id >= colourOn);
}

const hasWhite = (balls: readonly BallPosition[]) => balls.some(([id]) => id === 0);

function isPossible(state: SnookerState): boolean {
  const { phase, choices, turn, winner, endReason, restore, hand, balls, lastShot } = state;
  const isOver = phase === "finished";
  if (state.moveNumber > state.moveSeq || (lastShot?.seq ?? 0) > state.moveSeq) return false;
  if (state.fullMisses > state.misses) return false;
  if (isOver !== (turn === null) || isOver !== (winner !== null)) return false;
  if (isOver !== (endReason !== null)) return false;
  // A claim is the one choice allowed outside the choice phase. Whether the lead is large enough
  // shows later, when `readSnookerState` derives the choices again.
  const isClaim = phase === "play" && choices.join() === "claim" && onlyBlackLeft(state);
  if ((phase === "choice") !== choices.length > 0 && !isClaim) return false;
  if (choices.includes("restore") !== (restore !== null)) return false;
  // A finished frame is exempt, because the ball on may have left the table with the last shot.
  if (!isOver && !fitsBalls(state)) return false;
  if (phase === "place") return hand !== null;
  if (phase === "play") return hand === null && hasWhite(balls);
  if (phase !== "choice") return true;
  if (choices.includes("first")) {
    const isTie = state.tieBlack && hand === "d" && turn === state.tieChooser;
    return choices.join() === "first,second" && isTie;
  }
  const isFifth = choices.includes("anywhere");
  // The lists are compared as joined text, so their order counts. Restoring takes precedence: a
  // state that offers both `restore` and `anywhere` fails.
  const last = restore ? ["restore"] : isFifth ? ["anywhere"] : [];
  return (
    choices.join() === ["accept", "again", ...last].join() &&
    lastShot !== null &&
    lastShot.penalty > 0 &&
    (restore === null || lastShot.miss) &&
    (!isFifth || state.misses === 5)
  );
}
