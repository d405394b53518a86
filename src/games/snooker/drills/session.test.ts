/*
 * Plays the drills through their session. The two-shot drill is played stroke by stroke and then
 * saved and reopened; for the other two, a grid of strikes is searched for one that succeeds.
 */
import { expect, it } from "vitest";
import { aimOf } from "../../cue/tablePhysics";
import { BLUE, type SnookerDrillState, sessions } from "./session";

const shot = (aim: number, power: number, nominate: number | null = null, follow = 0) => ({
  type: "shot",
  aim,
  power,
  follow,
  side: 0,
  nominate,
});
const feedback = (state: unknown) => (state as SnookerDrillState).feedback;
const white = (state: unknown) => (state as SnookerDrillState).balls.find(([id]) => id === 0)!;

it("requires a red, and then the blue, which must be selected", () => {
  const session = sessions.createSession()!;
  session.dispatch(shot(6144, 40));
  expect(session.state()).toMatchObject({ feedback: "ready", on: "colour", targets: [BLUE] });
  const [, x, y] = white(session.state());
  // The aim runs from the white to the blue at 26000, 36000. Without a nomination the shot is
  // refused and the feedback stays `ready`; the same shot with the blue named succeeds.
  session.dispatch(shot(aimOf(26000 - x, 36000 - y), 60));
  expect(feedback(session.state())).toBe("ready");
  session.dispatch(shot(aimOf(26000 - x, 36000 - y), 60, BLUE));
  expect(feedback(session.state())).toBe("success");
  const saved = session.snapshot() as { strokes: unknown[] };
  expect(sessions.createSession(saved)!.state()).toMatchObject({ mastered: ["red_colour"] });
  expect(
    sessions.createSession({ ...saved, strokes: [...saved.strokes, saved.strokes[0]] }),
  ).toBeNull();
  // The strokes solve the drill, so a list without it contradicts them.
  expect(sessions.createSession({ ...saved, mastered: [] })).toBeNull();
});

it.each(["position", "escape"])("can be solved: %s", (drill) => {
  const session = sessions.createSession()!;
  const aims = drill === "position" ? [6144] : Array.from({ length: 1200 }, (_, at) => 6200 + at);
  const strikes = aims.flatMap((aim) =>
    [25, 40, 60].flatMap((power) => [0, 4, -4].map((follow) => shot(aim, power, null, follow))),
  );
  const isDone = strikes.some((strike) => {
    // Starts the drill afresh for each strike, because a finished attempt takes no more shots.
    session.dispatch({ type: "practice", drill });
    session.dispatch(strike);
    return feedback(session.state()) === "success";
  });
  expect([isDone, session.score()]).toEqual([true, 1]);
});
