/** Where a device keeps each game; also the name of its lock. `seats` counts the whole table. */
export const botSlotKey = (gameId: string, seats: number) => `${BOT_PREFIX}${gameId}.${seats}`;

export const localSlotKey = (gameId: string, seats: number) => `tarnivo.local.${gameId}.${seats}`;

export const soloSlotKey = (gameId: string) => `tarnivo.solo.${gameId}`;

/** A daily puzzle is kept beside the game's solo run. */
export const dailySlotKey = (gameId: string) => `${soloSlotKey(gameId)}.daily`;

/** The lock that keeps a slot's game in one tab: a solo run and its daily puzzle share theirs. */
export const lockNameOf = (slotKey: string) => slotKey.replace(/\.daily$/, "");

export const isBotSlot = (key: string) => key.startsWith(BOT_PREFIX);

const BOT_PREFIX = "tarnivo.bot.";
