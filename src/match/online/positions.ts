import { deviceLoaders } from "@/catalog/loaders";
import { reportCrash } from "@/core/reportCrash";
import type { GameState } from "@/runtime/rules/state";
import { readSeen } from "@/runtime/rules/views";
import { withLoadTimeout } from "../loader/timeLimit";

/** Reads a state that the server sent; null when it is none of this game, which is reported once. */
export type PositionReader = (state: unknown) => GameState | null;

/** Fetches the rules, which come in one file with the game's table. Null when it does not arrive. */
export async function loadPositions(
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
        reportCrash(new Error(`No sound state of [${gameId}] came`), { boundary });
      }
      return position;
    };
  } catch (error) {
    reportCrash(error, { boundary });
    return null;
  }
}
