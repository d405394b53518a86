import type { ShotResult } from "../../cue/shot";
import type { Strike } from "../../cue/strike";
import type { BallPosition } from "../../cue/tablePhysics";
import type { PoolVerdict } from "../judgement";
import { rackedBalls } from "../opening";
import { headStringY, poolTable } from "../poolTable";

export const DRILLS = ["straight", "break", "cut", "bank", "spin"] as const;
export type Drill = (typeof DRILLS)[number];

const RACK = [1, 9, 2, 10, 8, 3, 4, 11, 12, 5, 6, 13, 14, 7, 15];
const LEFT_MIDDLE = 5;
/** How far behind the target the cue ball must stop when it is drawn back. */
const DRAWN_BACK = 3 * poolTable.radius;

interface DrillTask {
  balls: readonly BallPosition[];
  isDone(
    shot: Pick<ShotResult, "balls" | "first" | "rails" | "pots">,
    strike: Strike,
    verdict: PoolVerdict,
  ): boolean;
}

const falls = ({ pots }: Pick<ShotResult, "pots">, ball: number, into: number) =>
  pots.some(([id, pocket]) => id === ball && pocket === into);

export const TASKS: Readonly<Record<Drill, DrillTask>> = {
  straight: {
    balls: [
      [0, 18000, 36000],
      [1, 8000, 36000],
    ],
    isDone: (shot) => falls(shot, 1, LEFT_MIDDLE),
  },
  break: {
    balls: rackedBalls(RACK).map((ball) => (ball[0] === 0 ? [0, 18000, headStringY] : ball)),
    isDone: (_shot, _strike, { reason }) => reason === "legal_break" || reason === "break_eight",
  },
  cut: {
    balls: [
      [0, 9500, 42000],
      [2, 5300, 39200],
    ],
    isDone: (shot) => falls(shot, 2, LEFT_MIDDLE),
  },
  bank: {
    balls: [
      [0, 26000, 44000],
      [3, 13000, 53000],
    ],
    isDone: ({ first, rails }) => first === 3 && rails.includes(3),
  },
  spin: {
    balls: [
      [0, 18000, 34000],
      [1, 18000, 30500],
    ],
    isDone: ({ first, balls }, { follow }) => {
      const white = balls.find(([id]) => id === 0);
      return follow < 0 && first === 1 && white !== undefined && white[2] > 30500 + DRAWN_BACK;
    },
  },
};
