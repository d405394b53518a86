import type { ShotResult } from "../cue/shot";
import type { BallPosition } from "../cue/tablePhysics";
import { type SnookerSight, snookerSight } from "./sight";
import {
  BLACK,
  ballsOn,
  ballValue,
  isColour,
  respotColours,
  touchTest,
  YELLOW,
} from "./snookerTable";
import {
  nextBallOn,
  onlyBlackLeft,
  type ShotMove,
  type SnookerReason,
  type SnookerState,
  targetsOf,
} from "./state";

export interface SnookerJudgement extends Pick<SnookerState, "balls" | "on" | "colourOn"> {
  reason: SnookerReason;
  points: number;
  penalty: number;
  scratch: boolean;
  /**
   * Set only if the ball on was missed: whether some part of it could be hit (`visible`), and
   * whether its centre could (`full`).
   */
  visible: boolean;
  full: boolean;
  /** This shot decided the frame on the last black. */
  blackEnded: boolean;
}

const MIN_PENALTY = 4;
/** With at most this many balls left, cue ball included, players may snooker behind a free ball. */
const LAST_BALLS = 3;

export function judgeSnookerShot(
  state: SnookerState,
  { balls: left, firsts, pots }: Pick<ShotResult, "balls" | "firsts" | "pots">,
  { nominate, aim }: Pick<ShotMove, "nominate" | "aim">,
): SnookerJudgement {
  const { balls, on, freeBall } = state;
  const [, cueX, cueY] = balls.find(([id]) => id === 0)!;
  const idsOn = targetsOf(state);
  const targets = ballsOn(idsOn, on === "colour", freeBall, nominate);
  const value = ballValue(Math.min(...targets.on));
  const fallen = pots.map(([id]) => id);
  const potted = fallen.filter((id) => id !== 0);
  const scratch = fallen.includes(0);
  const wrongPots = potted.filter((id) => !targets.legal.includes(id));
  const { push, wrong, missed } = touchTest(
    balls,
    [cueX, cueY],
    aim,
    targets.legal,
    targets.free,
    firsts,
  );

  let reason: SnookerReason = potted.length > 0 ? "scored" : "safety";
  if (push.length > 0) reason = "touching_push";
  else if (scratch) reason = "scratch";
  else if (missed) reason = firsts.length > 0 ? "wrong_first" : "no_contact";
  else if (wrongPots.length > 0) reason = "wrong_pot";
  else if (reason === "safety" && hidesBehindNamed(state, left, nominate)) {
    reason = "illegal_snooker";
  }
  const isFoul = reason !== "scored" && reason !== "safety";
  const guilty = [...push, ...(missed ? wrong : []), ...wrongPots];
  const penalty = isFoul ? Math.max(MIN_PENALTY, value, ...guilty.map(ballValue)) : 0;
  const points = reason === "scored" ? (on === "red" ? potted.length : value) : 0;

  const staysOff = !isFoul && on === "clear" ? state.colourOn : null;
  const back = potted.filter((id) => isColour(id) && id !== staysOff);
  const placed = respotColours(left, back);
  const next =
    on === "red" && points > 0 ? ({ on: "colour", colourOn: YELLOW } as const) : nextBallOn(placed);
  const sight: Pick<SnookerSight, "any" | "full"> =
    missed && push.length === 0
      ? snookerSight(balls, targets.free === null ? idsOn : [targets.free], cueX, cueY)
      : { any: false, full: false };
  return {
    balls: placed,
    ...next,
    reason,
    points,
    penalty,
    scratch,
    visible: sight.any,
    full: sight.full,
    blackEnded: onlyBlackLeft(state) && (isFoul || potted.includes(BLACK)),
  };
}

/** Players may not snooker their opponent behind the ball that they have nominated. */
function hidesBehindNamed(
  { on, freeBall }: SnookerState,
  left: readonly BallPosition[],
  nominate: number | null,
): boolean {
  const white = left.find(([id]) => id === 0);
  const isBarred = on === "colour" || (freeBall && left.length > LAST_BALLS);
  if (nominate === null || !isBarred || !white) return false;
  const ids = targetsOf({ balls: [...left], ...nextBallOn(left) });
  return snookerSight(left, ids, white[1], white[2]).effective.includes(nominate);
}
