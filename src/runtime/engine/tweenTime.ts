import type Phaser from "phaser";
import TweenManager from "phaser/src/tweens/TweenManager";
import { setTweenStep } from "./internals";

/** After a longer stall, motion goes on from where it was. */
const LONGEST_FRAME_MS = 500;
const USUAL_FRAME_MS = 33;

// The engine's tweens go by the phone's clock: set back by an hour, they stand still for an hour.
// The time between two frames never goes back.
setTweenStep(TweenManager as typeof Phaser.Tweens.TweenManager, ({ rawDelta }) =>
  rawDelta > LONGEST_FRAME_MS ? USUAL_FRAME_MS : rawDelta,
);
