/*
 * Turns the game catalog, once when the module loads, into a flat list of storage slots and a
 * lookup from slot key to game id. The lookup is built from the list, so each of its keys belongs
 * to a listed slot.
 */
import { gameCatalog, seatCountsOf } from "@/catalog/games";
import { botSlotKey, dailySlotKey, localSlotKey, soloSlotKey } from "@/device/checkpoints/slotKeys";

/** The storage slot of a game for one mode and table size. */
export interface SavedSlot {
  gameId: string;
  key: string;
  mode: "solo" | "daily" | "bot" | "local";
  seats: number;
}

const TABLE_KEYS = [
  ["bot", botSlotKey],
  ["local", localSlotKey],
] as const;

export const SAVED_SLOTS: readonly SavedSlot[] = gameCatalog.flatMap((game) => {
  const slots: SavedSlot[] = [];
  const add = (mode: SavedSlot["mode"], seats: number, key: string) =>
    slots.push({ gameId: game.id, key, mode, seats });
  if (game.solo) {
    add("solo", 1, soloSlotKey(game.id));
    add("daily", 1, dailySlotKey(game.id));
  }
  for (const [mode, keyOf] of TABLE_KEYS) {
    if (!game.modes.includes(mode)) continue;
    // If `seatCountsOf` returns 2 and 3, a game with both table modes gets four slots here.
    for (const seats of seatCountsOf(game)) add(mode, seats, keyOf(game.id, seats));
  }
  return slots;
});

/** Game ids by slot key. */
export const SLOT_GAME_IDS: Readonly<Record<string, string>> = Object.fromEntries(
  SAVED_SLOTS.map(({ gameId, key }) => [key, gameId]),
);
