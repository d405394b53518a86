import type { MovingScene } from "@/runtime/solo/movingScene";
import type { RunModule } from "@/runtime/solo/runModule";
import type { HillState } from "../state";

export const HILL_ASSETS = "/game-assets/hillbike/";

/** What the parts of the table know of the whole. */
export interface HillTable extends RunModule<HillState, MovingScene<HillState>> {
  /** A short sound of the ride. */
  cue(key: string): void;
  /** A short line under the strip, for so many seconds of the race. */
  say(text: string, seconds: number): void;
  /** What the last stunt has brought, in big words. */
  tellStunt(state: HillState): void;
  /** Why the player has just fallen. Praise ends with it. */
  tellFall(state: HillState): void;
  /** Another balloon is popped. */
  tellPop(state: HillState): void;
  starTotal(state: HillState): string;
}
