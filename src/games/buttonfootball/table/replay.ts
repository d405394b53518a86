import { type FlickContact, simulateFlick } from "../flick";
import { copyLayout, type PitchLayout, type Point, TEAM_SIZE } from "../pitch";
import type { FlickRecord } from "../rules";

/** A flick as the board shows it again. */
export interface Playback {
  /** All places after each tick, from before the first one. */
  frames: readonly Point[][];
  contacts: readonly FlickContact[];
  /** False when the record is not what the discs do here: they then glide to where they belong. */
  exact: boolean;
}

const GLIDE_FRAMES = 30;
const TICK_MS = 1000 / 60;
/** Longer flicks are played faster. */
const MOST_TICKS = 150;

export const playbackMs = (ticks: number) => Math.round(Math.min(ticks, MOST_TICKS) * TICK_MS);

export function replayFlick(record: FlickRecord): Playback {
  const { from, to, seat, piece, aim, power, goal } = record;
  const frames: Point[][] = [copyLayout(from)];
  const contacts: FlickContact[] = [];
  try {
    const result = simulateFlick(from, seat * TEAM_SIZE + piece, aim, power, {
      frame: (_tick, places) => frames.push(places),
      contact: (contact) => contacts.push(contact),
    });
    if (result.goal === goal && isSame(result.layout, to)) return { frames, contacts, exact: true };
  } catch (error) {
    if (!(error instanceof RangeError)) throw error;
  }
  return { frames: glide(from, to), contacts: [], exact: false };
}

const isSame = (one: PitchLayout, other: PitchLayout) =>
  one.length === other.length &&
  one.every(([x, y], index) => x === other[index]![0] && y === other[index]![1]);

function glide(from: PitchLayout, to: PitchLayout): Point[][] {
  return Array.from({ length: GLIDE_FRAMES + 1 }, (_, frame) =>
    between(from, to, 1 - (1 - frame / GLIDE_FRAMES) ** 2),
  );
}

/** So much of the way from one layout to another. */
export const between = (from: readonly Point[], to: readonly Point[], share: number): Point[] =>
  from.map(([x, y], body): Point => {
    const [toX, toY] = to[body] ?? [x, y];
    return [x + (toX - x) * share, y + (toY - y) * share];
  });
