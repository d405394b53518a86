/**
 * Loaders of the games' bots, by path. In a file of its own, which is loaded late: see
 * `gameModules`.
 */
export const botModules = import.meta.glob("../games/*/bot.ts");
