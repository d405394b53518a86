// @vitest-environment happy-dom
import { describe, expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { encodeFlick, HEADING_STEPS } from "../flickMoves";
import { DRILLS, type Drill, TASKS, tryDrill } from "./drills";
import { type FootballDrillState, sessions } from "./session";
import { FootballDrillModule } from "./table";

/** Finds a flick that completes the drill, by trying. */
function solve(drill: Drill) {
  // A coarse search is enough: every 16th heading at four powers, strongest first. The first flick
  // that works is returned, so the result is the same on each run.
  const { piece } = TASKS[drill];
  for (const power of [100, 80, 60, 45]) {
    for (let aim = 0; aim < HEADING_STEPS; aim += 16) {
      const flick = { type: "flick", piece, aim, power } as const;
      if (tryDrill(drill, flick).isDone) return flick;
    }
  }
  throw new Error(`${drill} cannot be done`);
}

/**
 * The flick as the single number that a save holds. The table of bad saves below calls this while
 * the tests are being collected, so an unsolvable drill would already fail there.
 */
function numberOf(drill: Drill): number {
  const { piece, aim, power } = solve(drill);
  return encodeFlick(piece, aim, power);
}

describe("football drills", () => {
  it.each(DRILLS)("aren't solved by the default aim: %s", async (drill) => {
    const { table, deliver } = await mountWithoutEngine(new FootballDrillModule());
    const session = sessions.createSession()!;
    session.dispatch({ type: "practice", drill });
    deliver(session.state() as FootballDrillState);
    // The preview with the default aim and power is read after the fine controls have been opened.
    table.els.fineToggle!.click();
    const { aim, power } = table.hintsFor(table.state!).preview!;
    // Full power is tried as well, so that simply flicking harder along the default aim doesn't
    // complete the drill either.
    for (const strength of [power, 100]) {
      const flick = { type: "flick", piece: TASKS[drill].piece, aim, power: strength } as const;
      expect(tryDrill(drill, flick).isDone).toBe(false);
    }
  });

  it("can all be solved, and stay solved", () => {
    const session = sessions.createSession()!;
    const state = () => session.state() as FootballDrillState;
    // One session goes through all drills, so the mastered ones add up and the score reads 1, 2
    // and 3 in turn.
    for (const [index, drill] of DRILLS.entries()) {
      session.dispatch({ type: "practice", drill });
      expect(state()).toMatchObject({ drill, feedback: "ready", turn: 1 });
      const flick = solve(drill);
      session.dispatch(flick);
      expect(state()).toMatchObject({ feedback: "success", phase: "finished", winner: null });
      // Each attempt has only one flick.
      session.dispatch({ ...flick, aim: 4096 });
      expect(state().feedback).toBe("success");
      expect(session.score?.()).toBe(index + 1);
    }
    // The trip through JSON shows that the snapshot survives being stored as text.
    const saved = JSON.parse(JSON.stringify(session.snapshot()));
    expect(sessions.createSession(saved)?.state()).toMatchObject({ mastered: [...DRILLS] });
    // A restart stays on the last drill, but with a fresh attempt.
    expect(sessions.restartSession(saved)?.state()).toMatchObject({
      drill: "clear",
      feedback: "ready",
    });
  });

  it("fail if the ball goes elsewhere, or if another disc was meant", () => {
    const session = sessions.createSession()!;
    // Piece 3 isn't the disc of this drill, so the move is ignored and the attempt remains open.
    session.dispatch({ type: "flick", piece: 3, aim: 0, power: 50 });
    expect(session.state()).toMatchObject({ feedback: "ready" });
    // Heading 4096 points straight down, away from the ball and the goal. It is a legal attempt,
    // so it counts as a miss.
    session.dispatch({ type: "flick", piece: 4, aim: 4096, power: 50 });
    expect(session.state()).toMatchObject({ feedback: "miss", score: [0, 0] });
  });

  // Each save has one flaw. In the second, the flick itself is a real success, but a success must
  // also appear in `mastered`.
  it.each([
    ["another disc's flick", { drill: "direct", mastered: [], flick: 0 }],
    [
      "a success that is not on the list",
      { drill: "direct", mastered: [], flick: numberOf("direct") },
    ],
    ["a drill twice", { drill: "direct", mastered: ["bank", "bank"], flick: null }],
    ["a field too many", { drill: "direct", mastered: [], flick: null, more: 1 }],
    ["no word of an attempt", { drill: "direct", mastered: [] }],
  ])("refuse a save with %s", (_name, save) => {
    expect(sessions.createSession(save)).toBeNull();
  });
});
