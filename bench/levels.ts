import { existsSync, readdirSync } from "node:fs";
import { DEVICE_PROFILES } from "../src/device/profiles";
import { BOT_LEVELS } from "../src/runtime/bots/levels";
import type { BotLevel, BotStrategy } from "../src/runtime/bots/strategy";
import type { GameRules } from "../src/runtime/rules/gameRules";
import type { GameResult, PlayerId } from "../src/runtime/rules/state";
import { playBotGame } from "./botGame";

const GAMES = new URL("../src/games/", import.meta.url);

export function gamesWithBots(): string[] {
  const has = (id: string, file: string) => existsSync(new URL(`${id}/${file}.ts`, GAMES));
  return readdirSync(GAMES).filter((id) => has(id, "rules") && has(id, "strategy"));
}

/** How a bot level does against the next lower one, at a table of this size. */
export interface LevelMatch {
  stronger: BotLevel;
  weaker: BotLevel;
  seats: number;
  games: number;
  /** Counted for each pair of opposing seats. */
  won: number;
  lost: number;
  drawn: number;
  /** Time per decision of the stronger level. */
  medianMs: number;
  slowestMs: number;
}

const MAX_GAMES = 200;
/** Limits the number of games for slow bots. */
const TIME_A_PAIR_MS = 60_000;

/**
 * Plays each level against the next lower one at every table size, with fixed seeds and alternating
 * seats.
 */
export async function* playLevels(gameId: string): AsyncGenerator<LevelMatch> {
  const fileOf = (name: string) => import(new URL(`${gameId}/${name}.ts`, GAMES).href);
  const { default: rules }: { default: GameRules } = await fileOf("rules");
  const { strategy }: { strategy: BotStrategy } = await fileOf("strategy");
  for (const seats of DEVICE_PROFILES[gameId]!.botSeatCounts) {
    for (const [below, stronger] of BOT_LEVELS.slice(1).entries()) {
      yield await playMatch(rules, strategy, seats, stronger, BOT_LEVELS[below]!);
    }
  }
}

async function playMatch(
  rules: GameRules,
  strategy: BotStrategy,
  seats: number,
  stronger: BotLevel,
  weaker: BotLevel,
): Promise<LevelMatch> {
  const count = { games: 0, won: 0, lost: 0, drawn: 0 };
  const times: number[] = [];
  const startedAt = performance.now();
  // An even number of games, so that both levels start equally often.
  while (
    count.games < MAX_GAMES &&
    (count.games % 2 === 1 || performance.now() - startedAt < TIME_A_PAIR_MS)
  ) {
    // Levels alternate by seat, which puts partners on the same level in team games.
    const isStrong = (seat: number) => (seat + count.games) % 2 === 0;
    const levels = Array.from({ length: seats }, (_, seat) => (isStrong(seat) ? stronger : weaker));
    const result = await playBotGame({
      rules,
      strategy,
      levels,
      // Each seed is played twice with swapped seats, so that a lucky deal doesn't decide.
      seed: Math.floor(count.games / 2) + 1,
      onDecision: (level, ms) => level === stronger && times.push(ms),
    });
    const placeOf = placesOf(result);
    for (let strong = 0; strong < seats; strong++) {
      for (let weak = 0; weak < seats; weak++) {
        if (!isStrong(strong) || isStrong(weak)) continue;
        const lead = placeOf(weak + 1) - placeOf(strong + 1);
        count[lead > 0 ? "won" : lead < 0 ? "lost" : "drawn"] += 1;
      }
    }
    count.games += 1;
  }
  times.sort((a, b) => a - b);
  return {
    stronger,
    weaker,
    seats,
    ...count,
    medianMs: times[times.length >> 1]!,
    slowestMs: times.at(-1)!,
  };
}

/** Each player's place, from 0 for the best. Tied players share a place. */
function placesOf({ rankings, tiers, draw }: GameResult): (player: PlayerId) => number {
  const sizes = draw ? [rankings.length] : tiers.length > 0 ? tiers : rankings.map(() => 1);
  const places = sizes.flatMap((size, place) => Array.from({ length: size }, () => place));
  return (player) => places[rankings.indexOf(player)]!;
}
