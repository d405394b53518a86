import type { GameState } from "@/runtime/rules/state";
import type { ShotContact } from "../recording";
import type { ShotResult } from "../shot";
import type { BallPosition } from "../tablePhysics";

/** The part of a shot that is animated. Older saves have no contacts. */
export type PlayedShot = Pick<ShotResult, "ticks" | "pots" | "paths"> & {
  contacts?: readonly ShotContact[];
};

export interface CueState extends GameState {
  balls: BallPosition[];
  /** The balls that may be hit first. */
  targets: number[];
  /** `seq` is the `moveSeq` after the shot, `pocket` the called pocket. */
  lastShot: (PlayedShot & { seq: number; pocket?: number | null }) | null;
}
