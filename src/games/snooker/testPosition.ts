import type { ShotResult } from "../cue/shot";
import type { BallPosition } from "../cue/tablePhysics";
import { applySnookerShot, initialFrame } from "./rules";
import { deriveSnookerFields, type ShotMove, type SnookerState } from "./state";

export const opened = initialFrame([1, 2], 1, 2);

/** A position with the first player to move. */
export const position = (
  balls: BallPosition[],
  changes: Partial<SnookerState> = {},
): SnookerState => deriveSnookerFields({ ...opened, phase: "play", hand: null, balls, ...changes });

export const shot = (changes: Partial<ShotMove> = {}): ShotMove => ({
  type: "shot",
  aim: 0,
  power: 40,
  follow: 0,
  side: 0,
  nominate: null,
  ...changes,
});

/** Applies a shot with a given result, without simulating it. */
export function outcome(
  state: SnookerState,
  { firsts = [], pots = [] }: { firsts?: number[]; pots?: number[] },
  move = shot(),
): SnookerState {
  const result: ShotResult = {
    balls: state.balls.filter(([id]) => !pots.includes(id)),
    first: firsts[0] ?? null,
    firsts,
    rails: [],
    pots: pots.map((id) => [id, 0, 9]),
    ticks: 10,
    paths: [],
    contacts: [],
  };
  return deriveSnookerFields(applySnookerShot(state, move, result));
}
