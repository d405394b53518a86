import type { MovingScene } from "@/runtime/solo/movingScene";
import type { RunModule } from "@/runtime/solo/runModule";
import type { HillState } from "../state";

export const HILL_ASSETS = "/game-assets/hillbike/";

/** The table as its parts see it. */
export interface HillTable extends RunModule<HillState, MovingScene<HillState>> {
  /** Plays a short sound. */
  cue(key: string): void;
  /** Shows a short message below the strip, for this many seconds of race time. */
  say(text: string, seconds: number): void;
  /** Shows the last stunt in large text. */
  showStunt(state: HillState): void;
  /** Explains the player's fall, and hides texts about stunts. */
  explainFall(state: HillState): void;
  /** Shows that a balloon was popped. */
  showPop(state: HillState): void;
  starTotal(state: HillState): string;
}
