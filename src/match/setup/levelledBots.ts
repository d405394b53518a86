/** Games of pure luck, where a bot can't be better or worse. */
const GAMES_WITHOUT_LEVELS = ["snakesladders"];

/** Says nothing about whether the game has bots at all. */
export const hasBotLevels = (gameId: string) => !GAMES_WITHOUT_LEVELS.includes(gameId);
