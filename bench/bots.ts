import { existsSync, readdirSync } from "node:fs";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { DEVICE_PROFILES } from "@/runtime/device/profiles";
import { openRandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { PlayerId } from "@/runtime/rules/state";
import { viewFor } from "@/runtime/rules/views";

const GAMES = new URL("../src/games/", import.meta.url);

/** Every game with a bot that two can play. */
export function gamesOfTwo(): string[] {
  return readdirSync(GAMES).filter(
    (id) =>
      existsSync(new URL(`${id}/strategy.ts`, GAMES)) &&
      DEVICE_PROFILES[id]?.botSeatCounts.includes(2),
  );
}

/** How a level fares against the one below it. */
export interface LevelMatch {
  stronger: BotLevel;
  weaker: BotLevel;
  won: number;
  lost: number;
  drawn: number;
  /** Of the stronger level. */
  decisionsPerSecond: number;
  slowestMs: number;
}

const GAMES_A_PAIR = 200;
const NODE_BUDGET = 2_000_000;
/** Out of reach: only the nodes may end a search, so that a game repeats exactly. */
const BUDGET_MS = 600_000;

/** Plays each level against the one below it: seeded games for two, changing seats. */
export async function playLevels(gameId: string): Promise<LevelMatch[]> {
  const fileOf = (name: string) => import(new URL(`${gameId}/${name}.ts`, GAMES).href);
  const { default: rules }: { default: GameRules } = await fileOf("rules");
  const { strategy }: { strategy: BotStrategy } = await fileOf("strategy");
  return BOT_LEVELS.slice(1).map((stronger, below) => {
    const weaker = BOT_LEVELS[below]!;
    const match = { stronger, weaker, won: 0, lost: 0, drawn: 0 };
    const times: number[] = [];
    for (let game = 0; game < GAMES_A_PAIR; game++) {
      const strongSeat = game % 2;
      const levels = strongSeat === 0 ? [stronger, weaker] : [weaker, stronger];
      const winner = playGame(rules, strategy, levels, game + 1, (level, ms) => {
        if (level === stronger) times.push(ms);
      });
      if (winner === null) match.drawn += 1;
      else if (winner === strongSeat + 1) match.won += 1;
      else match.lost += 1;
    }
    const spentMs = times.reduce((sum, ms) => sum + ms, 0);
    return {
      ...match,
      decisionsPerSecond: (times.length / spentMs) * 1000,
      slowestMs: Math.max(...times),
    };
  });
}

/** The winner; null for a draw. Player 1 has the first level, player 2 the second. */
function playGame(
  rules: GameRules,
  strategy: BotStrategy,
  levels: readonly BotLevel[],
  seed: number,
  onDecision: (level: BotLevel, ms: number) => void,
): PlayerId | null {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] });
  let state = rules.initialState([1, 2], {}, random);
  for (let seq = 0; ; seq++) {
    const { finished, draw, rankings } = rules.checkResult(state);
    if (finished) return draw ? null : rankings[0]!;
    const playerId = rules.currentActors(state)[0]!;
    const level = levels[playerId - 1]!;
    const startedAt = performance.now();
    const decision = decide(strategy, {
      gameId: rules.gameId,
      matchId: "bench",
      seq,
      playerId,
      seat: playerId - 1,
      state: viewFor(rules, state, playerId),
      level,
      budgetMs: BUDGET_MS,
      nodeBudget: NODE_BUDGET,
      seed: random.intBetween(1, 2 ** 31),
    });
    onDecision(level, performance.now() - startedAt);
    if (decision.status !== "move") throw new Error(`${rules.gameId} bot: ${decision.status}`);
    state = rules.applyMove(state, playerId, decision.move, random);
  }
}
