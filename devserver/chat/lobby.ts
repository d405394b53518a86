import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { openRoom, type Room } from "./room";

/** The public chat room. */
export interface Lobby {
  /** Also the name of its live channel. */
  name: string;
  room: Room;
  /** Keyed by an id per page. All guests, who can only read, count as a single visitor. */
  visits: Map<string, { account: Account | null; seenAt: number }>;
  /** When each player may send the next message or sticker (epoch ms). */
  waits: Map<Account, Record<Expression, number>>;
  /** Ids of messages that guests may not see, or only without the author. */
  withheld: { lines: Set<string>; names: Set<string> };
}

type Expression = "message" | "sticker";

/** Seconds that a player must wait after each message or sticker. */
export const COOLDOWN_S: Record<Expression, number> = { message: 3, sticker: 10 };

/** Heartbeats come every 30 s, or once a minute from background pages. */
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

export function waitOf({ waits }: Lobby, account: Account, expression: Expression): number {
  const until = waits.get(account)?.[expression] ?? 0;
  return Math.max(0, Math.ceil((until - serverClock.now()) / 1000));
}

export function startWait({ waits }: Lobby, account: Account, expression: Expression): void {
  const until = serverClock.now() + COOLDOWN_S[expression] * 1000;
  waits.set(account, { message: 0, sticker: 0, ...waits.get(account), [expression]: until });
}
