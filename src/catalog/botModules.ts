/** Path → how to fetch the bot of a game. Comes once a board stands: see `gameModules`. */
export const botModules = import.meta.glob("../games/*/bot.ts");
