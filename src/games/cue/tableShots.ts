import type { TickByTick } from "../rolling/rehearsal";
import type { BallPosition, CueTableSpec } from "./approach";
import { type Course, openCourse, playOn, playOut, type ShotResult } from "./shot";
import { encodeStrike, type Strike } from "./strike";

/** Plays the shots of one game's table, none of them twice: what was played ahead is there for the rules. */
export interface TableShots {
  play(balls: readonly BallPosition[], strike: Strike): ShotResult;
  /** Plays a strike ahead, one tick at a time. `play` then goes on from there, as does this. */
  playAhead(balls: readonly BallPosition[], strike: Strike): TickByTick;
}

export function openTableShots(table: CueTableSpec): TableShots {
  /** The latest strike that was played ahead, until somebody asks for it. */
  let ahead: { key: string; course: Course } | null = null;

  function courseOf(balls: readonly BallPosition[], strike: Strike): Course {
    if (!ahead || ahead.key !== keyOf(balls, strike)) return openCourse(table, balls, strike);
    const { course } = ahead;
    // Its result belongs to whoever asked for it.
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
