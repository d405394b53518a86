import { DEVICE_PROFILES } from "../../src/device/profiles";
import { shuffleFront } from "../../src/runtime/bots/shuffleFront";
import { serverClock } from "../clock";
import type { Platform } from "../family";
import { createMatches, hasRules, type Match } from "./matches";
import { createQueueBots } from "./queueBots";

/** Tables at which this server's bots play each other, so that there is something to watch. */
export interface BotTables {
  /** Somebody looks for matches: bots sit down, and go on for as long as somebody does. */
  attend(): Promise<void>;
  /** How many tables there are from now on; what is played at others is dropped. */
  setCount(count: number): void;
}

const TABLES = 4;
/** After so long without anybody who looks, no further games begin. */
const UNATTENDED_MS = 5 * 60_000;
/** Whoever watched a game to its end can still look at it for so long. */
const KEPT_MS = 5 * 60_000;
const BREAK_MS = 6000;
/** Over before anybody who reads a list has found the way to them. */
const TOO_SHORT = ["rps", "tictactoe", "towers"];
/** Far from the numbers of the bots that play with people. */
const FIRST_BOT = 1000;

const GAMES = Object.keys(DEVICE_PROFILES).filter((id) => hasRules(id) && !TOO_SHORT.includes(id));

export function createBotTables(platform: Platform): BotTables {
  const matches = platform.part(createMatches);
  const players = platform.part(createQueueBots);
  const running = new Set<Match>();
  let wanted = TABLES;
  let attendedAt = Number.NEGATIVE_INFINITY;
  let botsSeated = 0;
  let upcoming: string[] = [];
  let filling: Promise<void> | null = null;

  async function fill(): Promise<void> {
    while (running.size < wanted && serverClock.now() - attendedAt < UNATTENDED_MS) {
      const gameId = nextGame();
      const [seats = 2] = shuffled(DEVICE_PROFILES[gameId]!.botSeatCounts);
      const bots = Array.from({ length: seats }, () => players.seat(FIRST_BOT + botsSeated++));
      running.add(await matches.start(gameId, bots, "matchmaking"));
    }
  }

  /** Every game has its turn before one comes again. */
  function nextGame(): string {
    if (upcoming.length === 0) upcoming = shuffled(GAMES);
    return upcoming.pop()!;
  }

  function goOn(): Promise<void> {
    filling ??= fill().finally(() => {
      filling = null;
    });
    return filling;
  }

  matches.onEnded.add((match) => {
    if (!running.delete(match)) return;
    serverClock.after(BREAK_MS, () => {
      goOn().catch((error) => console.error("Platform server: no new table of bots", error));
    });
    serverClock.after(KEPT_MS, () => matches.byId.delete(match.id));
  });

  return {
    attend() {
      attendedAt = serverClock.now();
      return goOn();
    },
    setCount(count) {
      wanted = count;
      for (const match of [...running].slice(count)) {
        match.referee.close();
        running.delete(match);
        matches.byId.delete(match.id);
      }
    },
  };
}

function shuffled<T>(list: readonly T[]): T[] {
  const copy = [...list];
  shuffleFront(copy, copy.length, Math.random);
  return copy;
}
