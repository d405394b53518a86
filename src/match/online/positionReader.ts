import { deviceLoaders } from "@/catalog/loaders";
import { reportCrash } from "@/core/reportCrash";
import type { GameState } from "@/runtime/rules/state";
import { readSeen } from "@/runtime/rules/views";
import { withLoadTimeout } from "../loader/timeLimit";

/**
 * Validates a state from the server. Returns null if it doesn't belong to the game, and reports the
 * first such state as a crash.
 */
export type PositionReader = (state: unknown) => GameState | null;

/** Loads the rules, which are bundled with the game's board. Returns null if that fails. */
export async function loadPositionReader(
  gameId: string,
  boundary: string,
): Promise<PositionReader | null> {
  try {
    const load = deviceLoaders[gameId];
    const rules = load && (await withLoadTimeout(load(), `Rules of [${gameId}]`)).default;
    let isReported = false;
    return (state) => {
      const position = rules ? readSeen(rules, state) : null;
      if (!position && !isReported) {
        isReported = true;
        reportCrash(new Error(`No valid state of [${gameId}] arrived`), { boundary });
      }
      return position;
    };
  } catch (error) {
    reportCrash(error, { boundary });
    return null;
  }
}
