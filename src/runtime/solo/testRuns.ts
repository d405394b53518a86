import { expect } from "vitest";
import { newRandomState, openRandomStream } from "../random";
import type { GameMove } from "../rules/state";
import type { SoloGame, SoloSession } from "./soloGame";

const STEP = 1 / 120;

interface ChanceRuns {
  runs: number;
  /** Maximum duration of each run. */
  seconds: number;
  /** Returns the player's next move, or null for none. Called ten times per second. */
  act(random: () => number, session: SoloSession): GameMove | null;
  /** How many steps lie between two saves. A prime number finds the most faults. */
  every?: number;
}

/**
 * For tests: plays a continuous game with random moves, and saves and restores it repeatedly.
 * Fails if a save is refused, or if the restored run continues differently:
 *
 *     expectEveryMomentSaved(kiteFlight, { runs: 50, seconds: 60, act: (random) => steer(random()) });
 */
export function expectEveryMomentSaved(
  game: SoloGame,
  { runs, seconds, act, every = 7 }: ChanceRuns,
): void {
  for (let seed = 1; seed <= runs; seed++) {
    const { random: chance } = openRandomStream(newRandomState((words) => words.fill(seed)));
    const random = () => chance.below(2 ** 32) / 2 ** 32;
    const session = begin(game);
    let reopened: SoloSession | null = null;
    for (let step = 1; step < seconds / STEP && session.canResume?.() !== false; step++) {
      if (step % 12 === 0) {
        const move = act(random, session);
        for (const run of move ? [session, reopened] : []) run?.dispatch(move!);
      }
      session.advance!(STEP);
      if (reopened) reopened.advance!(STEP);
      if (step % every > 0) continue;
      const moment = `run ${seed}, after ${(step * STEP).toFixed(2)} s`;
      if (reopened) expect(savedBy(reopened), moment).toEqual(savedBy(session));
      session.cancelInput!();
      reopened = game.createSession(savedBy(session));
      expect(reopened, `${moment}: the save is refused`).not.toBeNull();
    }
    expect(game.createSession(savedBy(session)), `the end of run ${seed}`).not.toBeNull();
  }
}

function begin({ createSession, begin: moves = [] }: SoloGame): SoloSession {
  const session = createSession()!;
  for (const move of moves) session.dispatch(move);
  return session;
}

function savedBy(session: SoloSession): unknown {
  return JSON.parse(JSON.stringify(session.snapshot()));
}
