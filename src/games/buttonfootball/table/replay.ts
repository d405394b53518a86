import type { FlickContact, Places } from "../flick";
import { simulateForBoard } from "../flickCache";
import { isSameLayout, type PitchLayout, TEAM_SIZE } from "../pitch";
import type { FlickRecord } from "../rules";
import type { FlickPlan } from "./pull";

/** A flick that can be animated. `FlickRecord` adds its number. */
export type ShownFlick = Omit<FlickRecord, "seq">;

export interface Playback {
  /** The positions before the first tick, and after each one. */
  frames: readonly Places[];
  contacts: readonly FlickContact[];
  /**
   * False if the simulation on this device doesn't match the record. The pieces then glide to their
   * final places.
   */
  exact: boolean;
}

const GLIDE_FRAMES = 30;
const TICK_MS = 1000 / 60;
/** Longer flicks are played faster. */
const MAX_TICKS = 150;

export const playbackMs = (ticks: number) => Math.round(Math.min(ticks, MAX_TICKS) * TICK_MS);

export function replayFlick(record: ShownFlick): Playback {
  const { from, to, seat, piece, aim, power, goal } = record;
  try {
    const { result, ...played } = play(from, { body: seat * TEAM_SIZE + piece, aim, power });
    if (result.goal === goal && isSameLayout(result.layout, to)) return { ...played, exact: true };
  } catch (error) {
    if (!(error instanceof RangeError)) throw error;
  }
  return { frames: glide(from, to), contacts: [], exact: false };
}

/** Predicts the referee's result, which is the same because the simulation is deterministic. */
export function foreseeFlick(
  from: PitchLayout,
  plan: FlickPlan,
): { flick: ShownFlick; playback: Playback } {
  const { result, ...played } = play(from, plan);
  const { layout: to, goal, ticks } = result;
  const { body, aim, power } = plan;
  const [seat, piece] = [Math.floor(body / TEAM_SIZE), body % TEAM_SIZE];
  return {
    flick: { seat, piece, aim, power, from, to, goal, ticks },
    playback: { ...played, exact: true },
  };
}

export const isSameFlick = (one: ShownFlick, other: ShownFlick) =>
  (["seat", "piece", "aim", "power", "goal", "ticks"] as const).every(
    (fact) => one[fact] === other[fact],
  ) &&
  isSameLayout(one.from, other.from) &&
  isSameLayout(one.to, other.to);

function play(from: PitchLayout, { body, aim, power }: FlickPlan) {
  const frames: Places[] = [from.flat()];
  const contacts: FlickContact[] = [];
  const result = simulateForBoard(from, body, aim, power, {
    frame: (_tick, places) => frames.push(places),
    contact: (contact) => contacts.push(contact),
  });
  return { frames, contacts, result };
}

function glide(from: PitchLayout, to: PitchLayout): Places[] {
  const [start, end] = [from.flat(), to.flat()];
  return Array.from({ length: GLIDE_FRAMES + 1 }, (_, frame) => {
    const share = 1 - (1 - frame / GLIDE_FRAMES) ** 2;
    return start.map((place, index) => place + (end[index]! - place) * share);
  });
}
