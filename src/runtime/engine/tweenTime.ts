import type Phaser from "phaser";
import TweenManager from "phaser/src/tweens/TweenManager";
import { setTweenStep } from "./internals";

/** After a longer stall, animations continue from where they were instead of jumping ahead. */
const MAX_FRAME_MS = 500;
const USUAL_FRAME_MS = 33;

// The engine's tweens use the system clock: if it is set back by an hour, they stop for an hour.
// The time between two frames never goes back.
setTweenStep(TweenManager as typeof Phaser.Tweens.TweenManager, ({ rawDelta }) =>
  rawDelta > MAX_FRAME_MS ? USUAL_FRAME_MS : rawDelta,
);
