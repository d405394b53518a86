import { openRandomStream, type RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { actionCount } from "@/runtime/rules/legalActions";
import { anyMove } from "@/runtime/rules/testMoves";
import { type BotTable, createBotTable, restoreBotTable } from "./botTable";

/** A test game in which all players make random moves. The same seed gives the same game. */
export interface RandomGame {
  table: BotTable;
  random: RulesRandom;
  /** Plays a random legal move, or lets a turn or phase time out. */
  step(): void;
  /** Continues from a save. Returns false if the save is invalid. */
  reopen(saved: unknown): boolean;
}

const A_MOVE_TAKES_MS = 900;

export function openRandomGame(rules: GameRules, seats: number, seed: number): RandomGame {
  let time = Date.UTC(2025, 0, 1);
  const now = () => time;
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [seed, 5, 6, 7] });

  const game: RandomGame = {
    table: createBotTable({
      engine: rules,
      seats,
      bots: seats - 1,
      stream: { algorithm: "xoshiro128**", words: [seed, 2, 3, 4] },
      now,
    }),
    random,
    step() {
      const { table } = game;
      const closesAt = table.closesAt();
      const free = table
        .current()
        .actors.filter((seat) => actionCount(table.legalActions(seat)) > 0);
      const isLate = closesAt !== null && random.below(20) === 0;
      if (free.length === 0 || isLate) {
        if (closesAt === null) throw new Error(`Nobody can act in ${rules.gameId}, seed ${seed}`);
        time = Math.max(time, closesAt);
        table.close();
        return;
      }
      const seat = random.oneOf(free);
      const move = anyMove(table.legalActions(seat), random);
      time = Math.max(time + A_MOVE_TAKES_MS, table.notBefore(seat) ?? 0);
      const answer = table.play(seat, move);
      // If the phase has just ended, the move is refused, but there is a new state.
      if (answer.outcome === "refused" && !answer.envelope) {
        throw new Error(`${answer.key} for the legal ${JSON.stringify(move)}, seed ${seed}`);
      }
    },
    reopen(saved) {
      const table = restoreBotTable(rules, saved, now);
      if (table) game.table = table;
      return table !== null;
    },
  };
  return game;
}
