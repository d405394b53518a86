import type { TickByTick } from "../rolling/rehearsal";
import type { BallPosition, CueTableSpec } from "./approach";
import { type Course, openCourse, playOn, playOut, type ShotResult } from "./shot";
import { encodeStrike, type Strike } from "./strike";

/**
 * Simulates the shots of one table. The latest shot that was simulated ahead is reused when the
 * rules play it.
 */
export interface TableShots {
  play(balls: readonly BallPosition[], strike: Strike): ShotResult;
  /** Starts a simulation that runs tick by tick. `play` continues it from where it is. */
  playAhead(balls: readonly BallPosition[], strike: Strike): TickByTick;
}

export function openTableShots(table: CueTableSpec): TableShots {
  /** The latest simulation, until `play` or `playAhead` takes it. */
  let ahead: { key: string; course: Course } | null = null;

  function courseOf(balls: readonly BallPosition[], strike: Strike): Course {
    if (!ahead || ahead.key !== keyOf(balls, strike)) return openCourse(table, balls, strike);
    const { course } = ahead;
    // The caller may change the result, so it must not be reused.
    ahead = null;
    return course;
  }

  return {
    play: (balls, strike) => playOut(courseOf(balls, strike)),
    playAhead(balls, strike) {
      const course = courseOf(balls, strike);
      ahead = { key: keyOf(balls, strike), course };
      return () => {
        if (!course.result) playOn(course);
        return !course.result;
      };
    },
  };
}

const keyOf = (balls: readonly BallPosition[], strike: Strike) =>
  [encodeStrike(strike), ...[...balls].sort()].join();
