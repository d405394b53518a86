/** Dice alone decide here, so a bot cannot be better or worse. */
const GAMES_WITHOUT_LEVELS = ["snakesladders"];

/** Whether bots of this game, where it has any, can be better or worse. */
export const hasLevelledBots = (gameId: string) => !GAMES_WITHOUT_LEVELS.includes(gameId);
