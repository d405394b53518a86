import { type Account, addAccount, createAccounts, openSession, playerBy } from "../accounts";
import { seedAlliances } from "../alliances/seedAlliances";
import { nowSeconds, serverClock } from "../clock";
import { type Platform, Refusal } from "../routeGroup";
import { CAST, type Character } from "./cast";

/**
 * Accounts that this server plays, so that a single player finds company. Each acts like a normal
 * client: it subscribes to live channels and makes the same calls. Their behaviour is in `habits/`,
 * one file per topic; the files are found automatically.
 */
export interface Regulars {
  /** `pace` multiplies all their delays. */
  start(pace?: number): void;
  stop(): void;
}

/** One of these accounts, as its habits see it. */
export interface Regular {
  account: Account;
  manner: Character["manner"];
  /** Whether the account is not played by this server. */
  isPerson(publicId: string | null): boolean;
  /** Makes a call such as `POST /friends/ab12cd`. Returns undefined if it is refused. */
  call(name: string, body?: Record<string, unknown>): Promise<unknown>;
  /**
   * Subscribes to an event, by default on the account's own channel. Returns a function that
   * unsubscribes.
   */
  listen<Data>(event: string, run: (data: Data) => void, channel?: string): () => void;
  after(ms: number, run: () => void): () => void;
  /**
   * Repeats `run` at random intervals around `ms`, so that the accounts don't act at the same time.
   */
  every(ms: number, run: () => void): void;
}

export type Habit = (self: Regular, platform: Platform) => void;

const HABITS = import.meta.glob<Habit>("./habits/*.ts", { eager: true, import: "default" });
const DAY_S = 86_400;
const YEAR_S = 365 * DAY_S;

export function createRegulars(platform: Platform): Regulars {
  const accounts = platform.part(createAccounts);
  const here = new Set<{ account: Account; ends: Set<() => void> }>();

  function enter({ manner, ...character }: Character, pace: number): void {
    const account =
      playerBy(accounts, character.publicId) ?? addAccount(accounts, known(character));
    const isAway = manner === "away";
    account.online = !isAway;
    account.lastSeen = nowSeconds() - (isAway ? DAY_S : 0);
    if (isAway) return;

    const session = openSession(accounts, account, { platform: "web", label: "" });
    // Never counts as inactive.
    session.lastUsedAt = Number.POSITIVE_INFINITY;
    const ends = new Set<() => void>();
    ends.add(() => accounts.sessions.delete(session.token));
    here.add({ account, ends });
    if (manner === "silent") return;

    const self: Regular = {
      account,
      manner,
      isPerson: (publicId) => playerBy(accounts, publicId)?.automatic === false,
      async call(name, body) {
        try {
          return await platform.call(session, name, body);
        } catch (error) {
          if (!(error instanceof Refusal)) console.error(`Platform server: ${name}`, error);
        }
      },
      listen(event, run, channel = `private-App.Models.User.${account.id}`) {
        const end = platform.listen(channel, (name, data) => {
          if (name === event) run(data as never);
        });
        ends.add(end);
        return end;
      },
      after(ms, run) {
        const cancel = serverClock.after(ms * pace, () => {
          ends.delete(cancel);
          run();
        });
        ends.add(cancel);
        return cancel;
      },
      every(ms, run) {
        self.after(ms * (0.5 + Math.random()), () => {
          run();
          self.every(ms, run);
        });
      },
    };
    for (const habit of Object.values(HABITS)) habit(self, platform);
  }

  function stop(): void {
    for (const { account, ends } of here) {
      account.online = false;
      for (const end of ends) end();
    }
    here.clear();
  }

  return {
    stop,
    start(pace = 1) {
      stop();
      for (const character of CAST) enter(character, pace);
      platform.part(seedAlliances);
    },
  };
}

function known({ bio, province, favoriteGame, ...character }: Omit<Character, "manner">) {
  const facts = { bio, province, favoriteGame, gender: null, birthYear: null };
  return {
    ...character,
    facts,
    createdAt: nowSeconds() - YEAR_S,
    nameChosen: true,
    usernameGenerated: false,
    automatic: true,
  };
}
