import { type BallPath, MOMENTS, type PathPoint, pointTime } from "../recording";
import type { ShotResult } from "../shot";
import type { PlayedShot } from "./cueState";
import { easedFraction, segmentEndSpeed } from "./speeds";
import { clampNumber } from "./units";

/** The recorded path of a ball, and the next point on it. */
interface Track {
  id: number;
  points: readonly PathPoint[];
  index: number;
  fallsAt: number | null;
}

export interface Playback {
  shot: PlayedShot;
  tracks: Track[];
  /** When the cue ball starts to roll, on the clock of `performance.now()`. */
  started: number;
  msPerTick: number;
  /** The last tick that was shown; −1 before the first. */
  tick: number;
  end: number;
  /** Sorted by time. */
  events: readonly ShotEvent[];
  nextEvent: number;
}

/**
 * A ball falls, or something is hit. `at` has the positions of the balls that were touched at that
 * time.
 */
export type ShotEvent = { time: number } & (
  | { pot: ShotResult["pots"][number]; speed: number }
  | { strength: number; order: number; at: readonly Touch[] }
);
export type Touch = readonly [id: number, x: number, y: number];

/**
 * Shows a ball at a position. `settled` is how far it has turned back to upright, `sink` how far it
 * has fallen into a pocket, both from 0 to 1.
 */
export type ShowBall = (id: number, x: number, y: number, settled: number, sink: number) => void;

export const SINK_TICKS = 22;
const SETTLE_TICKS = 12;
const MAX_MS_PER_TICK = 8;
/** After a longer frame, balls aren't shown at their last contact first. */
const SHORT_FRAME_MS = 64;
/** After a longer pause, the sounds and effects that were missed are skipped. */
const AWAY_MS = 500;
/** Used when the recorded path doesn't contain the speed. */
const USUAL_SPEED = 400;
/** How far a ball moves into its pocket while it falls, in pocket radii. */
const SINK_REACH = 0.28;

/** Plays long shots faster, so that they all end within `budgetMs`. */
export function openPlayback(shot: PlayedShot, started: number, budgetMs: number): Playback {
  const lastFall = Math.max(0, ...shot.pots.map(([, , tick]) => tick + SINK_TICKS));
  const end = Math.max(shot.ticks, lastFall);
  const fallOf = (id: number) => shot.pots.find(([pot]) => pot === id)?.[2] ?? null;
  return {
    shot,
    tracks: shot.paths.map(([id, points]) => ({ id, points, index: 1, fallsAt: fallOf(id) })),
    started,
    msPerTick: Math.min(MAX_MS_PER_TICK, budgetMs / Math.max(1, end)),
    tick: -1,
    end,
    events: eventsOf(shot),
    nextEvent: 0,
  };
}

function eventsOf({ paths, pots, contacts = [] }: PlayedShot): ShotEvent[] {
  const touches = new Map<number, Touch[]>();
  for (const [id, points] of paths) {
    for (const point of points) {
      if (point.length < 4) continue;
      const time = pointTime(point) * MOMENTS;
      touches.set(time, [...(touches.get(time) ?? []), [id, point[1], point[2]]]);
    }
  }
  const falls = pots.map((pot): ShotEvent => {
    const points = paths.find(([id]) => id === pot[0])?.[1] ?? [];
    const [from, to] = points.slice(-2);
    const speed = from && to ? segmentEndSpeed(from, to) : USUAL_SPEED;
    return { time: pot[2] * MOMENTS, pot, speed };
  });
  const hits = contacts.map(
    ([time, strength], order): ShotEvent => ({
      time,
      strength,
      order,
      at: touches.get(time) ?? [],
    }),
  );
  return [...falls, ...hits].sort((one, other) => one.time - other.time);
}

/**
 * Moves all balls to their current positions. Returns the events since the last call, and whether
 * the shot has ended.
 */
export function playOn(
  playback: Playback,
  now: number,
  pocketRadius: number,
  show: ShowBall,
): { events: ShotEvent[]; isOver: boolean } {
  const { tracks, started, msPerTick, end, events } = playback;
  const before = playback.tick;
  const tick = Math.max(0, (now - started) / msPerTick);
  playback.tick = tick;
  const passedMs = (tick - before) * msPerTick;
  const first = playback.nextEvent;
  while (events[playback.nextEvent] && events[playback.nextEvent]!.time <= tick * MOMENTS) {
    playback.nextEvent += 1;
  }
  if (tick < end) {
    const isShort = passedMs <= SHORT_FRAME_MS;
    for (const track of tracks) moveTrack(track, before, tick, isShort, pocketRadius, show);
  }
  const due = passedMs > AWAY_MS ? [] : events.slice(first, playback.nextEvent);
  return { events: due, isOver: tick >= end };
}

function moveTrack(
  track: Track,
  before: number,
  tick: number,
  isShort: boolean,
  pocketRadius: number,
  show: ShowBall,
): void {
  const { id, points, fallsAt } = track;
  const last = points.at(-1)!;
  if (fallsAt !== null && tick >= fallsAt) {
    const sink = clampNumber((tick - fallsAt) / SINK_TICKS, 0, 1);
    const from = points.at(-2)!;
    const [dx, dy] = [last[1] - from[1], last[2] - from[2]];
    const deep = (pocketRadius * SINK_REACH * (1 - (1 - sink) ** 2)) / (Math.hypot(dx, dy) || 1);
    show(id, last[1] + dx * deep, last[2] + dy * deep, 0, sink);
    return;
  }
  let touched: PathPoint | null = null;
  while (track.index < points.length - 1 && pointTime(points[track.index]!) < tick) {
    const passed = points[track.index]!;
    if (passed.length === 4 && pointTime(passed) > before) touched = passed;
    track.index += 1;
  }
  const settled =
    fallsAt === null ? clampNumber((tick - pointTime(last)) / SETTLE_TICKS + 1, 0, 1) : 0;
  if (touched && isShort) {
    // Show the contact first, even if the ball is already past it.
    show(id, touched[1], touched[2], settled, 0);
    return;
  }
  const from = points[track.index - 1]!;
  const to = points[track.index]!;
  const span = Math.max(1 / MOMENTS, pointTime(to) - pointTime(from));
  const part = clampNumber((tick - pointTime(from)) / span, 0, 1);
  const [dx, dy] = [to[1] - from[1], to[2] - from[2]];
  const way = easedFraction(Math.hypot(dx, dy), span, part);
  show(id, from[1] + dx * way, from[2] + dy * way, settled, 0);
}

export const pathOf = (paths: readonly BallPath[], ball: number): readonly PathPoint[] =>
  paths.find(([id]) => id === ball)?.[1] ?? [];
