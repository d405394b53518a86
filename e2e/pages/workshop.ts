import type { CheckpointStorage } from "../../src/device/checkpoints/progressStorage";
import { createWorkshopClock } from "./workshopClock";

/** What the address of the workshop asks for. */
export const query = new URLSearchParams(location.search);
export const gameId = query.get("game") ?? "tictactoe";
export const locale = query.get("lang") === "en" ? "en" : "fa";
export const chrome = query.get("chrome") ?? "platform";
export const clock = createWorkshopClock(query.get("time") === "held");

export const container = document.getElementById("table")!;

/** Nothing is kept, and nothing of the player's own saves is touched. */
export function passingStorage(): CheckpointStorage {
  const saves = new Map<string, string>();
  return {
    getItem: (key) => saves.get(key) ?? null,
    setItem: (key, text) => void saves.set(key, text),
  };
}
