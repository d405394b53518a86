import { useSyncExternalStore } from "react";
import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { integer } from "@/core/checks";
import { fieldsOf, or, valuesOf } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { getFresh, invalidateCached, peekCached } from "@/core/requests/readCache";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore } from "@/core/store";

/**
 * Number of players waiting for an opponent, by game id. Games without waiting players have no
 * entry.
 */
export type WaitingCounts = Readonly<Record<string, number>>;

const PATH = "/matchmaking/waiting";
const POLL_MS = 30_000;
const FRESH_MS = 15_000;
const NOBODY: WaitingCounts = Object.freeze({});

const counts = createStore(NOBODY);
let watchers = 0;
const reads = createAnswerOrder();
let stopPolling = () => {};

/** Polls the server every 30 seconds while a component uses it. */
export function useWaitingCounts(enabled = true): WaitingCounts {
  return useSyncExternalStore(enabled ? watch : ignore, enabled ? counts.get : getNobody);
}

/** Call this after the player has joined or left a queue. */
export function refreshWaitingCounts(): void {
  if (watchers > 0) void read();
  else invalidateCached(PATH);
}

const readWaiting = valuesOf(or(integer(1), null));

function watch(listener: () => void): () => void {
  const unsubscribe = counts.subscribe(listener);
  watchers += 1;
  if (watchers === 1) startPolling();
  return () => {
    unsubscribe();
    watchers -= 1;
    if (watchers > 0) return;
    stopPolling();
    reads.outdateAll();
    counts.set(NOBODY);
  };
}

function startPolling(): void {
  const copy = sessionToken.get() ? peekCached(PATH, FRESH_MS) : null;
  if (copy) publish(readWaiting(fieldsOf(copy).games));
  else void read();
  const timer = setInterval(
    unlessHidden(() => void read()),
    POLL_MS,
  );
  const stops = [onBecomeVisible(() => void read()), sessionToken.subscribe(() => void read())];
  stopPolling = () => {
    clearInterval(timer);
    for (const stop of stops) stop();
  };
}

async function read(): Promise<void> {
  // Earlier requests are outdated: the player may have joined a queue since, or signed out.
  const isUsable = reads.beginNew();
  if (sessionToken.get() === null) return publish(NOBODY);
  const result = await getFresh(PATH);
  if (!isUsable()) return;
  if (!result.ok) invalidateCached(PATH);
  publish(result.ok ? readWaiting(fieldsOf(result.data).games) : NOBODY);
}

function publish(next: WaitingCounts): void {
  const current = counts.get();
  const games = Object.keys(next);
  const same =
    games.length === Object.keys(current).length &&
    games.every((game) => next[game] === current[game]);
  if (!same) counts.set(games.length > 0 ? next : NOBODY);
}

const ignore = () => () => {};
const getNobody = () => NOBODY;
