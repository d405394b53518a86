import { gamesWithBots, playLevels } from "./levels";
import { printRow, printTitle } from "./print";

/* Plays the bots of the given games, or of all: tsx bench/bots.ts hokm hex */

const chosen = process.argv.slice(2);
for (const gameId of chosen.length > 0 ? chosen : gamesWithBots()) {
  printTitle(`Bots of ${gameId}`);
  for await (const match of playLevels(gameId)) {
    const { stronger, weaker, seats, games, won, lost, drawn, medianMs, slowestMs } = match;
    printRow(
      `${stronger} against ${weaker}, ${seats} seats, ${games} games`,
      `${won} won, ${lost} lost, ${drawn} drawn; ` +
        `decisions take ${medianMs.toFixed(1)} ms, at most ${slowestMs.toFixed(0)} ms`,
    );
  }
}
