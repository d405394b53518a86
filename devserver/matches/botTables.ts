import { DEVICE_PROFILES } from "../../src/device/profiles";
import { shuffleFront } from "../../src/runtime/bots/shuffleFront";
import { serverClock } from "../clock";
import type { Platform } from "../routeGroup";
import { createMatches, hasRules, type Match } from "./matches";
import { createQueueBots } from "./queueBots";

/** Matches between bots, so that there is something to watch. */
export interface BotTables {
  /**
   * Called when somebody looks at the list of matches. Starts matches until all tables are taken,
   * and replaces those that end during the next minutes.
   */
  keepRunning(): Promise<void>;
  /** Sets the number of tables. Matches beyond it are ended and deleted. */
  setCount(count: number): void;
}

const TABLES = 4;
/** This long after the latest `keepRunning`, no further matches start. */
const UNWATCHED_MS = 5 * 60_000;
/** Finished matches stay available to their spectators for this long. */
const KEPT_MS = 5 * 60_000;
const BREAK_MS = 6000;
/** These end before a spectator could open them. */
const TOO_SHORT = ["rps", "tictactoe", "towers"];
/** Keeps their numbers apart from those of the bots that play with people. */
const FIRST_BOT = 1000;

const GAMES = Object.keys(DEVICE_PROFILES).filter((id) => hasRules(id) && !TOO_SHORT.includes(id));

export function createBotTables(platform: Platform): BotTables {
  const matches = platform.part(createMatches);
  const players = platform.part(createQueueBots);
  const running = new Set<Match>();
  let wanted = TABLES;
  let lastWatchedAt = Number.NEGATIVE_INFINITY;
  let botsSeated = 0;
  let upcoming: string[] = [];
  let filling: Promise<void> | null = null;

  async function fill(): Promise<void> {
    while (running.size < wanted && serverClock.now() - lastWatchedAt < UNWATCHED_MS) {
      const gameId = nextGame();
      const [seats = 2] = shuffled(DEVICE_PROFILES[gameId]!.botSeatCounts);
      const bots = Array.from({ length: seats }, () => players.seat(FIRST_BOT + botsSeated++));
      running.add(await matches.start(gameId, bots, "matchmaking"));
    }
  }

  /** Plays every game once before repeating any. */
  function nextGame(): string {
    if (upcoming.length === 0) upcoming = shuffled(GAMES);
    return upcoming.pop()!;
  }

  function fillOnce(): Promise<void> {
    filling ??= fill().finally(() => {
      filling = null;
    });
    return filling;
  }

  matches.onEnded.add((match) => {
    if (!running.delete(match)) return;
    serverClock.after(BREAK_MS, () => {
      fillOnce().catch((error) => console.error("Platform server: no new table of bots", error));
    });
    serverClock.after(KEPT_MS, () => matches.byId.delete(match.id));
  });

  return {
    keepRunning() {
      lastWatchedAt = serverClock.now();
      return fillOnce();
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
