import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { BallPosition } from "../cue/approach";
import type { ShotContact } from "../cue/recording";
import type { ShotResult } from "../cue/shot";
import type { Strike } from "../cue/strike";
import { type Group, type PoolVerdict, poolTargets } from "./judgement";

/** The last shot, as the table plays it again and puts it into words. */
export interface PoolShot
  extends Pick<ShotResult, "first" | "rails" | "pots" | "ticks" | "paths">,
    PoolVerdict {
  shooter: PlayerId;
  /** Missing in older saves. */
  contacts?: ShotContact[] | undefined;
  /** The state's `moveSeq` after it. */
  seq: number;
  /** The pocket that was named for the eight. */
  pocket: number | null;
}

export interface PoolState extends GameState {
  phase: "place" | "break" | "play" | "finished";
  /** Who broke first in this game, and who breaks the rack on the table. */
  openingSeat: 0 | 1;
  breaker: PlayerId;
  /** How the balls were racked; a rack that is played again stands so too. */
  order: number[];
  balls: BallPosition[];
  /** Nobody has a group until a ball has fallen. */
  groups: Record<PlayerId, Group>;
  /** The next shot is a break. */
  breaking: boolean;
  /** Where the white may be put: behind the head string, or anywhere. */
  hand: "head" | "any" | null;
  /** Visits in a row in which nothing fell. */
  dry: number;
  lastShot: PoolShot | null;
  endReason: "called_eight" | "illegal_eight" | "resign" | null;
  /** What may be hit first. Worked out after every change. */
  targets: number[];
}

export type ShotMove = Strike & { type: "shot"; pocket: number | null };

/** After so many dry visits the rack is played again. */
export const MOST_DRY = 20;

/** What the player to move may hit first. */
export function targetsOf({ phase, breaking, turn, balls, groups }: PoolState): number[] {
  const aims = (phase === "place" || phase === "play") && !breaking && turn !== null;
  return aims ? poolTargets(balls, groups[turn]!) : [];
}
