import type Phaser from "phaser";
import TweenManager from "phaser/src/tweens/TweenManager";

/** After a longer stall, motion goes on from where it was. */
const LONGEST_FRAME_MS = 500;
const USUAL_FRAME_MS = 33;

interface Tweens {
  scene: Phaser.Scene;
  getDelta(): number;
}

// The engine's tweens go by the phone's clock: set back by an hour, they stand still for an hour.
// The time between two frames never goes back.
(TweenManager as { prototype: Tweens }).prototype.getDelta = function () {
  const { rawDelta } = this.scene.sys.game.loop;
  return rawDelta > LONGEST_FRAME_MS ? USUAL_FRAME_MS : rawDelta;
};
