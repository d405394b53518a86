import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { openRoom, type Room } from "./room";

/** The one room that is open to everybody. */
export interface Lobby {
  /** Its name, and that of its channel. */
  name: string;
  room: Room;
  /** Who is there, by the visit that each page makes; guests, who only read, make one together. */
  visits: Map<string, { account: Account | null; seenAt: number }>;
  /** When each player may speak and send a sticker again (epoch ms). */
  waits: Map<Account, Record<Expression, number>>;
  /** Lines that visitors without an account may not see, or not by whom. */
  withheld: { lines: Set<string>; names: Set<string> };
}

type Expression = "message" | "sticker";

/** How long everybody waits after what they said. */
export const COOLDOWN_S: Record<Expression, number> = { message: 3, sticker: 10 };

/** Heartbeats come every 30 s, and once a minute from a page in the background. */
const SILENT_MS = 130_000;

export function createLobby(): Lobby {
  return {
    name: "lobby.1",
    room: openRoom(),
    visits: new Map(),
    waits: new Map(),
    withheld: { lines: new Set(), names: new Set() },
  };
}

export function visitorsOf({ visits }: Lobby): Set<Account | null> {
  const since = serverClock.now() - SILENT_MS;
  for (const [visit, { seenAt }] of visits) if (seenAt < since) visits.delete(visit);
  return new Set([...visits.values()].map(({ account }) => account));
}

/** Seconds that the player still has to wait. */
export function waitOf({ waits }: Lobby, account: Account, expression: Expression): number {
  const until = waits.get(account)?.[expression] ?? 0;
  return Math.max(0, Math.ceil((until - serverClock.now()) / 1000));
}

export function startWait({ waits }: Lobby, account: Account, expression: Expression): void {
  const until = serverClock.now() + COOLDOWN_S[expression] * 1000;
  waits.set(account, { message: 0, sticker: 0, ...waits.get(account), [expression]: until });
}
