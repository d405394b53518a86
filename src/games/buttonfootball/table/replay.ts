import type { FlickContact, Places } from "../flick";
import { isSameLayout, type PitchLayout, TEAM_SIZE } from "../pitch";
import type { FlickRecord } from "../rules";
import { watchFlick } from "../watchedFlick";
import type { FlickPlan } from "./pull";

/** A flick that can be shown; the referee's record of it adds when it was. */
export type ShownFlick = Omit<FlickRecord, "seq">;

/** A flick as the board shows it again. */
export interface Playback {
  /** All places after each tick, from before the first one. */
  frames: readonly Places[];
  contacts: readonly FlickContact[];
  /** False when the record is not what the discs do here: they then glide to where they belong. */
  exact: boolean;
}

const GLIDE_FRAMES = 30;
const TICK_MS = 1000 / 60;
/** Longer flicks are played faster. */
const MOST_TICKS = 150;

export const playbackMs = (ticks: number) => Math.round(Math.min(ticks, MOST_TICKS) * TICK_MS);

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

/** What the referee will say of a flick: the same numbers lead to the same end everywhere. */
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
  const result = watchFlick(from, body, aim, power, {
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
