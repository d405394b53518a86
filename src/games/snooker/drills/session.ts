/*
 * Runs short snooker exercises for one player on top of the normal frame rules. A shot is parsed,
 * encoded as a strike index and passed to `play`, which applies the rules and has `judge` turn the
 * outcome into feedback. A saved session is rebuilt by sending its strokes through the same
 * `play`, so its state is worked out again and not read from the save. The functions of a session
 * share `state`, `strokes` and `mastered`: the strokes belong to the current attempt, while the
 * mastered drills outlast it.
 */
import { exactly, integer, listOf, oneOf } from "@/core/checks";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { type DrillRecord, drillFields } from "@/runtime/solo/drillRun";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { decodeStrike, encodeStrike, strikeCount } from "../../cue/strike";
import type { BallPosition } from "../../cue/tablePhysics";
import { applySnookerShot, initialFrame, parseSnookerMove } from "../rules";
import { snookerShots } from "../shots";
import { deriveSnookerFields, type ShotMove, type SnookerState } from "../state";

export const DRILLS = ["red_colour", "position", "escape"] as const;
export type Drill = (typeof DRILLS)[number];

interface Stroke {
  /** The index of the strike, for `decodeStrike`. */
  strike: number;
  nominate: number | null;
}

export interface SnookerDrillSnapshot extends DrillRecord<Drill> {
  strokes: Stroke[];
}

export interface SnookerDrillState extends SnookerState, DrillRecord<Drill> {
  feedback: "ready" | "success" | "miss" | "scratch";
}

const PLAYER = 1;
const RED = 1;
export const BLUE = 10;
/** How close to the blue the cue ball must stop. */
const NEAR = 6500;

/**
 * Each entry is a ball's id, x and y. In `escape`, ball 11 at y 30000 lies exactly between the
 * white at 36000 and the red at 24000, all at x 9000, so the straight way is blocked.
 */
const LAYOUTS: Readonly<Record<Drill, readonly BallPosition[]>> = {
  red_colour: [
    [0, 12000, 36000],
    [RED, 6000, 36000],
    [BLUE, 26000, 36000],
  ],
  position: [
    [0, 11200, 36000],
    [RED, 4800, 36000],
    [BLUE, 4000, 40800],
  ],
  escape: [
    [0, 9000, 36000],
    [RED, 9000, 24000],
    [11, 9000, 30000],
  ],
};

const isDrill = oneOf(...DRILLS);
const isSaved = exactly({
  ...drillFields(DRILLS),
  strokes: listOf(exactly({ strike: integer(0, strikeCount - 1), nominate: oneOf(null, BLUE) })),
});
/**
 * The most strokes a save may hold: `red_colour` is the one drill that goes on after a good first
 * shot.
 */
const strokesOf = (drill: Drill) => (drill === "red_colour" ? 2 : 1);

export const sessions = { createSession, restartSession };

/**
 * Each attempt is one or two shots from a fixed position. The session keeps the list of mastered
 * drills.
 */
function createSession(raw?: unknown): SoloSession | null {
  const saved =
    raw === undefined ? { drill: DRILLS[0], mastered: [], strokes: [] } : readSaved(raw);
  if (!saved) return null;
  const { mastered } = saved;
  const strokes: Stroke[] = [];
  let state = freshState(saved.drill, mastered, 0);
  // One refused stroke makes the whole save invalid. This includes a stroke after the end of an
  // attempt, as `play` needs the feedback `ready`.
  for (const stroke of saved.strokes) if (!play(stroke)) return null;
  // A completed drill must be listed as mastered.
  if (state.feedback === "success" && !mastered.includes(saved.drill)) return null;

  /** Returns false if the shot isn't allowed now. */
  function play(stroke: Stroke): boolean {
    const { strike, nominate } = stroke;
    const move = { type: "shot", ...decodeStrike(strike), nominate };
    const shot = state.feedback === "ready" ? parseSnookerMove(state, move) : null;
    if (shot?.type !== "shot") return false;
    state = afterShot(state, shot);
    strokes.push(stroke);
    return true;
  }

  return {
    state: () => state,
    score: () => mastered.length,
    canResume: () => true,
    snapshot: () => ({
      drill: state.drill,
      mastered: [...mastered],
      strokes: strokes.map((stroke) => ({ ...stroke })),
    }),
    dispatch(intent) {
      if (intent.type === "practice") {
        if (Object.keys(intent).length !== 2 || !isDrill(intent.drill)) return;
        // Practice can start at any time, even in mid-attempt. The mastered drills stay, and
        // `moveSeq` goes up by one instead of back to 0, so the new layout still counts as a later
        // state.
        strokes.length = 0;
        state = freshState(intent.drill, mastered, state.moveSeq + 1);
        return;
      }
      const shot = parseSnookerMove(state, intent);
      if (shot?.type !== "shot") return;
      // The live shot also goes through its strike index, so the physics gets exactly the strike
      // that the snapshot stores and a replay repeats.
      const isPlayed = play({ strike: encodeStrike(shot), nominate: shot.nominate });
      // A drill that is solved again isn't added twice, so the score counts it once.
      if (!isPlayed || state.feedback !== "success" || mastered.includes(state.drill)) return;
      mastered.push(state.drill);
      // The state has its own copy of the list, which must be renewed after the push.
      state = { ...state, mastered: [...mastered] };
    },
  };
}

/**
 * Keeps the drill and the mastered list but drops the strokes. An unreadable save gives null.
 */
function restartSession(raw: unknown): SoloSession | null {
  const snapshot = readSaved(raw);
  return snapshot && createSession({ ...snapshot, strokes: [] });
}

function readSaved(raw: unknown): SnookerDrillSnapshot | null {
  if (!isSaved(raw)) return null;
  const { drill, mastered, strokes } = raw;
  return strokes.length <= strokesOf(drill) ? { drill, mastered: [...mastered], strokes } : null;
}

function freshState(drill: Drill, mastered: readonly Drill[], moveSeq: number): SnookerDrillState {
  const frame = initialFrame([PLAYER, 2], PLAYER, PLAYER);
  // The triples are copied, so that play can't alter `LAYOUTS`.
  const balls = LAYOUTS[drill].map(([id, x, y]): BallPosition => [id, x, y]);
  // The fields are derived after the balls are replaced, so they fit the layout and not the
  // opening frame.
  const placed = deriveSnookerFields({ ...frame, phase: "play", hand: null, balls, moveSeq });
  return { ...placed, drill, mastered: [...mastered], feedback: "ready" };
}

function afterShot(state: SnookerDrillState, shot: ShotMove): SnookerDrillState {
  const { drill, mastered, moveSeq } = state;
  const played = applySnookerShot(state, shot, snookerShots.play(state.balls, shot));
  const next = deriveSnookerFields({ ...played, moveSeq: moveSeq + 1 });
  const feedback = judge(state, shot, next);
  if (feedback === "ready") return { ...next, drill, mastered, feedback };
  // A finished attempt overrides whatever the frame rules would offer next: no turn, no choices
  // and nothing to restore.
  const end = { phase: FINISHED_PHASE, turn: null, choices: [], restore: null } as const;
  return { ...next, ...end, choices: [], drill, mastered, feedback };
}

/**
 * The order of the checks decides: a potted white is a `scratch` even with a penalty, and a
 * penalty is a `miss` even if the goal was reached. `on` comes from the state before the shot, so
 * it tells the first shot of `red_colour` from the second.
 */
function judge(
  { drill, on }: SnookerDrillState,
  { nominate }: ShotMove,
  { balls, lastShot }: SnookerState,
): SnookerDrillState["feedback"] {
  const { pots, penalty, points, first } = lastShot!;
  const falls = (ball: number) => pots.some(([id]) => id === ball);
  if (falls(0)) return "scratch";
  if (penalty > 0) return "miss";
  const isRedPotted = points === 1 && falls(RED);
  if (drill === "escape") return first === RED ? "success" : "miss";
  if (drill === "position") return isRedPotted && isNearBlue(balls) ? "success" : "miss";
  if (on === "red") return isRedPotted ? "ready" : "miss";
  // Potting the blue isn't enough: it must also have been nominated.
  return nominate === BLUE && falls(BLUE) ? "success" : "miss";
}

function isNearBlue(balls: readonly BallPosition[]): boolean {
  const [white, blue] = [0, BLUE].map((id) => balls.find(([ball]) => ball === id));
  // The limit itself still counts: with the blue at 4000, 40800, a white at 4000, 34300 is exactly
  // 6500 away. If one of the two balls isn't on the table, the result is false.
  return !!white && !!blue && Math.hypot(white[1] - blue[1], white[2] - blue[2]) <= NEAR;
}
