/*
 * Chooses a game that two can play in a room, from a chat message or the account's favourite, with
 * "tictactoe" as the last resort.
 */
import { gameCatalog, seatCountsOf } from "../../src/catalog/games";
import { GAME_NAMES } from "../../src/runtime/gameNames";
import type { Account } from "../accounts";

const FOR_TWO = gameCatalog
  .filter((game) => game.modes.includes("room") && seatCountsOf(game).includes(2))
  .map(({ id }) => id);

/** The game that the text names, otherwise the player's favourite. */
export function gameFor(message: string, { facts }: Account): string {
  // If the text names several games, the earliest in the catalogue wins.
  const named = FOR_TWO.find((id) => {
    const { fa, en } = GAME_NAMES[id]!;
    return message.includes(fa) || message.toLowerCase().includes(en.toLowerCase());
  });
  return named ?? FOR_TWO.find((id) => id === facts.favoriteGame) ?? "tictactoe";
}
