/** Where a table is saved; also the name of its lock. `seats` counts the whole table. */
export const botSlotKey = (gameId: string, seats: number) => `tarnivo.bot.${gameId}.${seats}`;

export const localSlotKey = (gameId: string, seats: number) => `tarnivo.local.${gameId}.${seats}`;
