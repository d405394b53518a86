import type { GameState } from "@/runtime/rules/state";
import type { BallPosition } from "../approach";
import type { ShotContact } from "../recording";
import type { ShotResult } from "../shot";

/** What is played again of a shot. Older saves know no contacts. */
export type PlayedShot = Pick<ShotResult, "ticks" | "pots" | "paths"> & {
  contacts?: readonly ShotContact[];
};

/** What every cue game's state has. */
export interface CueState extends GameState {
  balls: BallPosition[];
  /** What may be hit first. */
  targets: number[];
  /** `seq` is the `moveSeq` after it, `pocket` the one that was named. */
  lastShot: (PlayedShot & { seq: number; pocket?: number | null }) | null;
}
