/** Storage keys of saved games. `seats` is the size of the table, including the player. */
export const botSlotKey = (gameId: string, seats: number) => `${BOT_PREFIX}${gameId}.${seats}`;

export const localSlotKey = (gameId: string, seats: number) => `tarnivo.local.${gameId}.${seats}`;

export const soloSlotKey = (gameId: string) => `tarnivo.solo.${gameId}`;

/** Separate from the game's normal run. */
export const dailySlotKey = (gameId: string) => `${soloSlotKey(gameId)}.daily`;

/**
 * Name of the lock that allows a game in one tab only. A solo run and its daily puzzle share one
 * lock.
 */
export const lockNameOf = (slotKey: string) => slotKey.replace(/\.daily$/, "");

export const isBotSlot = (key: string) => key.startsWith(BOT_PREFIX);

const BOT_PREFIX = "tarnivo.bot.";
