import type { HillBike } from "./bike";
import type { HillCourse } from "./course";

/** Progress in the course's challenge, in the unit of its target. */
export function challengeValue(
  { challenge }: HillCourse,
  bike: HillBike,
  popped: number,
  elapsed: number,
): number {
  switch (challenge.kind) {
    case "balloons":
      return bitCount(popped);
    case "flips":
      return bike.flips;
    case "wheelie":
      // A wheelie in progress counts too, for example across the finish line.
      return Math.floor(Math.max(bike.bestWheelie, bike.wheelie));
    case "style":
      return bike.style;
    case "perfect":
      return bike.cleanSeq;
    case "clean":
      return bike.crashes;
    case "time":
      return bike.finishedAt ?? elapsed;
  }
}

/** Whether a finished bike wins the third star. */
export function challengeMet(course: HillCourse, bike: HillBike, popped: number): boolean {
  const { kind, target } = course.challenge;
  const value = challengeValue(course, bike, popped, Number.POSITIVE_INFINITY);
  return kind === "clean" || kind === "time" ? value <= target : value >= target;
}

export function bitCount(mask: number): number {
  let count = 0;
  for (let left = mask; left !== 0; left &= left - 1) count += 1;
  return count;
}
