import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { ShotContact } from "../cue/recording";
import type { ShotResult } from "../cue/shot";
import type { Strike } from "../cue/strike";
import type { BallPosition } from "../cue/tablePhysics";
import { type Group, type PoolVerdict, poolTargets } from "./judgement";

export interface PoolShot
  extends Pick<ShotResult, "first" | "rails" | "pots" | "ticks" | "paths">,
    PoolVerdict {
  shooter: PlayerId;
  /** Missing in older saves. */
  contacts?: ShotContact[] | undefined;
  /** The `moveSeq` after the shot. */
  seq: number;
  pocket: number | null;
}

export interface PoolState extends GameState {
  phase: "place" | "break" | "play" | "finished";
  /** `openingSeat` had the first break of the game, `breaker` has the break of this rack. */
  openingSeat: 0 | 1;
  breaker: PlayerId;
  /** The order of the rack. If the balls are racked again, it stays the same. */
  order: number[];
  balls: BallPosition[];
  /** All 0 until the groups are assigned. */
  groups: Record<PlayerId, Group>;
  breaking: boolean;
  /**
   * Where the cue ball may be placed: behind the head string, or anywhere. Null if it isn't in
   * hand.
   */
  hand: "head" | "any" | null;
  /** Consecutive visits without a potted ball. */
  dry: number;
  lastShot: PoolShot | null;
  endReason: "called_eight" | "illegal_eight" | "resign" | null;
  /** The balls that may be hit first. Derived after each move. */
  targets: number[];
}

export type ShotMove = Strike & { type: "shot"; pocket: number | null };

/** After this many visits without a potted ball, the balls are racked again. */
export const MAX_DRY = 20;

export function targetsOf({ phase, breaking, turn, balls, groups }: PoolState): number[] {
  const aims = (phase === "place" || phase === "play") && !breaking && turn !== null;
  return aims ? poolTargets(balls, groups[turn]!) : [];
}
