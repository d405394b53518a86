/*
 * Reads the workshop's settings from the address once, when the module loads, so a changed address
 * takes effect only after a reload. Next to these constants, it offers a store for saved games and
 * a check of what the chosen game still lacks.
 */
import { catalogGames } from "../../src/catalog/games";
import type { CheckpointStorage } from "../../src/device/checkpoints/progressStorage";
import { PROFILE_ROWS } from "../../src/device/profileRows";
import { GAME_NAMES } from "../../src/runtime/gameNames";
import { createWorkshopClock } from "./workshopClock";

/** Parameters of the workshop's address. */
export const query = new URLSearchParams(location.search);
export const gameId = query.get("game") ?? "tictactoe";
/**
 * Anything but `en` gives Persian, also a missing value.
 */
export const locale = query.get("lang") === "en" ? "en" : "fa";
export const chrome = query.get("chrome") ?? "platform";
export const clock = createWorkshopClock(query.get("time") === "held");

export const container = document.getElementById("table")!;

/** Keeps saved games in memory only, so that the developer's own ones stay untouched. */
export function memoryStorage(): CheckpointStorage {
  const saves = new Map<string, string>();
  return {
    getItem: (key) => saves.get(key) ?? null,
    setItem: (key, text) => void saves.set(key, text),
  };
}

/**
 * Vite expands the pattern at build time, so it must be a literal. Only the keys are used here;
 * the files themselves aren't loaded.
 */
const gameFiles = import.meta.glob("../../src/games/*/{rules,solo}.ts");

/** Files that a new game still needs before it can be opened. */
export function missingRows(): string[] {
  const has = (file: string) => `../../src/games/${gameId}/${file}.ts` in gameFiles;
  // A game with only `solo.ts` needs no row in the profile.
  const isSeated = has("rules");
  if (!isSeated && !has("solo")) return [`a file src/games/${gameId}/rules.ts or solo.ts`];
  const rows = {
    "src/runtime/gameNames.ts": gameId in GAME_NAMES,
    "src/catalog/games.ts": catalogGames.has(gameId),
    "src/device/profileRows.ts": !isSeated || gameId in PROFILE_ROWS,
  };
  const missing = Object.entries(rows).filter(([, isThere]) => !isThere);
  return missing.map(([file]) => `a row in ${file}`);
}
