import { expect, it } from "vitest";
import { aimOf } from "../../cue/tablePhysics";
import { DRILLS, type Drill } from "./drills";
import { type PoolDrillState, sessions } from "./session";

const shot = (aim: number, power: number, follow = 0) => ({
  type: "shot",
  aim,
  power,
  follow,
  side: 0,
  pocket: null,
});

const STRIKES: Record<Drill, ReturnType<typeof shot>> = {
  straight: shot(6144, 45),
  break: shot(0, 100),
  // Hits the 2 at the point from which it rolls into the left middle pocket.
  cut: shot(aimOf(5300 + 1542 - 9500, 39200 + 929 - 42000), 40),
  bank: shot(aimOf(-13000, 9000), 60),
  spin: shot(0, 60, -8),
};

const feedback = (state: unknown) => (state as PoolDrillState).feedback;

it("every drill can be solved, and stays solved", () => {
  const session = sessions.createSession()!;
  for (const [done, drill] of DRILLS.entries()) {
    session.dispatch({ type: "practice", drill });
    expect(feedback(session.state())).toBe("ready");
    session.dispatch(STRIKES[drill]);
    expect([drill, feedback(session.state())]).toEqual([drill, "success"]);
    expect(session.score()).toBe(done + 1);
  }
  const saved = session.snapshot() as object;
  expect(sessions.createSession(saved)!.state()).toMatchObject({ mastered: [...DRILLS] });
  expect(feedback(sessions.restartSession(saved)!.state())).toBe("ready");
  // A completed drill must be listed as mastered.
  expect(sessions.createSession({ ...saved, mastered: [] })).toBeNull();
});

it("allows one strike per attempt, and distinguishes a miss from a potted cue ball", () => {
  const session = sessions.createSession()!;
  session.dispatch({ ...shot(6144, 45), pocket: 5 } as never);
  expect(feedback(session.state())).toBe("ready");
  session.dispatch(shot(0, 20));
  session.dispatch(shot(6144, 45));
  expect(feedback(session.state())).toBe("miss");
  session.dispatch({ type: "practice", drill: "straight" });
  session.dispatch(shot(2048, 60));
  expect(feedback(session.state())).toBe("scratch");
});
