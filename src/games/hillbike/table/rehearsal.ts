import { createHillSession, type HillSession } from "../session";
import type { HillState } from "../state";

const STEP_SECONDS = 1 / 120;

/**
 * Code that runs for the first time is many times slower: on a cheap phone, a race would begin with a
 * stutter. So another one, which nobody sees, is ridden a step a frame while the lights are red.
 */
export function createRehearsal(): (state: HillState) => void {
  let session: HillSession | null = null;
  return (state) => {
    if (state.phase !== "lights") {
      session = null;
      return;
    }
    if (!session) {
      // Nobody's records are needed for that.
      const race = structuredClone({ ...state, records: [], line: null });
      session = createHillSession({ ...race, phase: "racing" });
      session.dispatch({ type: "control", throttle: true, brake: false, lean: 0 });
    }
    session.advance(STEP_SECONDS);
  };
}
