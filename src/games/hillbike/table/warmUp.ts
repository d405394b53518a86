import { createHillSession, type HillSession } from "../session";
import type { HillState } from "../state";

const STEP_SECONDS = 1 / 120;

/**
 * Code runs slowly until the browser has optimised it, so that races would stutter at the start on
 * cheap phones. During the red lights, this simulates an invisible race, one step per frame.
 */
export function createWarmUp(): (state: HillState) => void {
  let session: HillSession | null = null;
  return (state) => {
    if (state.phase !== "lights") {
      session = null;
      return;
    }
    if (!session) {
      // Not needed here, and expensive to copy.
      const race = structuredClone({ ...state, records: [], line: null });
      session = createHillSession({ ...race, phase: "racing" });
      session.dispatch({ type: "control", throttle: true, brake: false, lean: 0 });
    }
    session.advance(STEP_SECONDS);
  };
}
