import { useEffect, useMemo, useReducer, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { systemClock } from "@/core/clock";
import { serverNow, serverTimeCorrected } from "@/core/connection/serverTime";
import { listenTo } from "@/core/events";
import { useSessionToken } from "@/core/session/useSession";
import { onExplorationChange } from "@/device/checkpoints/changes";
import type { Exploration } from "@/device/checkpoints/checkpoint";
import { progressStorage } from "@/device/checkpoints/progressStorage";
import { readExploration } from "@/device/checkpoints/readers";
import { slotKeyOfStorageKey } from "@/device/checkpoints/scope";
import type { SavedSlot } from "./savedSlots";

type Mode = SavedSlot["mode"];

/** A saved table or solo run. */
export interface SavedSession<Kind extends Mode = Exclude<Mode, "daily">>
  extends Pick<SavedSlot, "gameId" | "seats"> {
  mode: Kind;
  /** Epoch milliseconds. */
  savedAt: number;
}

/** The player's activity in one game on this device. */
export interface DeviceActivity {
  explored: boolean;
  /** Number of completed runs, or null if the game doesn't count them. */
  completions: number | null;
  /** True if a save of the game can't be read. */
  unavailable: boolean;
  latest?: SavedSession<Mode>;
  /** The newest save that can be continued. */
  resume?: SavedSession;
}

export type DeviceActivities = ReadonlyMap<string, DeviceActivity>;

type SlotReading = Exploration | "unavailable" | null;
type Readings = Readonly<Record<string, SlotReading>>;

/** Saves from further in the future are ignored, because the device's clock was wrong. */
const CLOCK_SLACK_MS = 300_000;

/** Reads these slots, and updates when they change. */
export function useDeviceActivity(slots: readonly SavedSlot[]): DeviceActivities {
  const token = useSessionToken();
  const [readings, setReadings] = useState(() => withReadings({}, slots));
  const [corrections, noteCorrection] = useReducer((count: number) => count + 1, 0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: reads again for another account, which has its own saves.
  useEffect(() => {
    const read = (slotKey: string | null) =>
      setReadings((before) => {
        const changed = slotKey ? slots.filter((slot) => slot.key === slotKey) : slots;
        return withReadings(before, changed);
      });
    const readAll = () => read(null);
    readAll();
    const stops = [
      onBecomeVisible(readAll),
      onExplorationChange(read),
      serverTimeCorrected.add(noteCorrection),
      listenTo(window, "storage", (event) =>
        read(slotKeyOfStorageKey((event as StorageEvent).key)),
      ),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [slots, token]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the server's time decides which saves count.
  return useMemo(() => summarize(slots, readings), [slots, readings, corrections]);
}

/** Game ids, most recently played first, including matches online and on this device. */
export function recentGameOrder(
  matches: PlayedMatches | null,
  activity: DeviceActivities,
): string[] {
  const online = [...(matches?.active ?? []), ...(matches?.finished ?? [])].map((match) => ({
    gameId: match.gameId,
    at: Date.parse(match.finishedAt ?? match.startedAt ?? "") || 0,
  }));
  const local = [...activity.values()].flatMap(({ latest }) =>
    latest ? [{ gameId: latest.gameId, at: latest.savedAt }] : [],
  );
  const played = [...online, ...local].sort((a, b) => b.at - a.at);
  return [...new Set(played.map((entry) => entry.gameId))];
}

/** The fields of an account's matches that determine their order. */
export interface PlayedMatches {
  active: readonly PlayedMatch[];
  finished: readonly PlayedMatch[];
}

interface PlayedMatch {
  gameId: string;
  startedAt?: string | null;
  finishedAt?: string | null;
}

function withReadings(before: Readings, slots: readonly SavedSlot[]): Readings {
  const news = slots
    .map(({ key, gameId }) => [key, readSlot(key, gameId)] as const)
    .filter(([key, reading]) => !isSameReading(before[key], reading));
  return news.length === 0 ? before : { ...before, ...Object.fromEntries(news) };
}

function readSlot(key: string, gameId: string): SlotReading {
  const slot = readExploration(progressStorage, key, gameId);
  return slot === null || slot === "unavailable" ? slot : slot.exploration;
}

/** Treats a slot that was never read as empty. */
function isSameReading(before: SlotReading = null, after: SlotReading): boolean {
  if (typeof before !== "object" || typeof after !== "object") return before === after;
  return (
    (before === null) === (after === null) &&
    before?.completions === after?.completions &&
    before?.activity?.savedAt === after?.activity?.savedAt &&
    before?.activity?.resumable === after?.activity?.resumable
  );
}

export function summarize(
  slots: readonly SavedSlot[],
  readings: Readings,
  // Without a network, the device's clock may have been corrected since the last visit.
  now = Math.max(serverNow(), systemClock.now()),
): DeviceActivities {
  const games = new Map<string, DeviceActivity>();
  for (const { key, gameId, mode, seats } of slots) {
    const game = games.get(gameId) ?? { explored: false, completions: null, unavailable: false };
    games.set(gameId, game);
    const reading = readings[key];
    if (reading === "unavailable") game.unavailable = true;
    if (typeof reading !== "object" || reading === null) continue;

    game.explored = true;
    const { completions, activity } = reading;
    if (completions !== undefined) game.completions = (game.completions ?? 0) + completions;
    if (!activity || activity.savedAt > now + CLOCK_SLACK_MS) continue;
    const session = { gameId, seats, savedAt: activity.savedAt };
    game.latest = newer(game.latest, { ...session, mode });
    // A daily puzzle isn't offered: it may be from another day.
    if (activity.resumable && mode !== "daily") {
      game.resume = newer(game.resume, { ...session, mode });
    }
  }
  return games;
}

function newer<Session extends { savedAt: number }>(
  before: Session | undefined,
  next: Session,
): Session {
  return before && before.savedAt >= next.savedAt ? before : next;
}
