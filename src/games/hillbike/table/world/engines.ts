/*
 * Plays a looping engine sound for each of three bikes and one brake sound for the player, who is
 * the first bike in the state. An update derives volume and pitch afresh from the bikes, so only
 * the sounds themselves live on between frames. `stop` silences them, and the end of the scene
 * destroys them.
 */
import type { Engine } from "@/runtime/engine/engine";
import { createLoopingSound } from "@/runtime/scene/loopingSound";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { type HillBike, isBoosting } from "../../bike";
import type { HillState } from "../../state";

/* Engine sounds of all riders near the player, and the player's brakes. */

export interface Engines {
  update(state: HillState, isAudible: boolean, seconds: number): void;
  stop(): void;
}

/** In metres. Riders further away aren't heard. */
const EARSHOT = 13;

export function createEngines(scene: Engine.Scene): Engines {
  const engines = [0, 1, 2].map(() => createLoopingSound(scene, "sfx-engine"));
  const brake = createLoopingSound(scene, "sfx-brake");
  const all = [...engines, brake];
  onSceneEnd(scene, () => {
    for (const sound of all) sound.destroy();
  });
  return {
    update({ bikes, activity }, isAudible, seconds) {
      const [player] = bikes;
      const elapsedMs = 1000 * seconds;
      engines.forEach((engine, index) => {
        // Sounds and bikes are matched by index, so the state must hold at least three bikes.
        const bike = bikes[index]!;
        const isRunning = !bike.crash && bike.finishedAt === null;
        const isOn = isAudible && isRunning && (index === 0 || activity === "race");
        // Falls linearly with distance: 1 for the player, 0.5 for a rider 6.5 m away, and 0 from
        // 13 m on.
        const nearness = Math.max(0, 1 - Math.abs(bike.x - player.x) / EARSHOT);
        const volume = (index === 0 ? 0.09 : 0.032) * nearness * loudness(bike);
        engine.update(isOn, volume, pitch(bike), elapsedMs);
      });
      const speed = Math.abs(player.vx);
      const brakes = isAudible && player.controls.brake && isOnGround(player) && speed > 2;
      brake.update(brakes, 0.08, 0.8 + speed / 25, elapsedMs);
    },
    stop() {
      for (const sound of all) sound.stop();
    },
  };
}

const isOnGround = ({ wheels }: HillBike) => wheels.some(({ contact }) => contact);

const loudness = (bike: HillBike) =>
  (bike.controls.throttle ? 1.7 : 1) * (isBoosting(bike) ? 1.2 : 1);

/** Higher in the air, lower uphill. */
function pitch(bike: HillBike): number {
  const pull = bike.controls.throttle ? (isOnGround(bike) ? 0.12 : 0.28) : 0;
  const boost = isBoosting(bike) ? 0.22 : 0;
  const climb = 0.08 * Math.max(0, Math.sin(bike.angle));
  // With throttle on flat ground at a speed of 15, this is 0.72 + 1 + 0.12 = 1.84. Riding downhill
  // doesn't raise it, because `climb` is never negative.
  return 0.72 + Math.abs(bike.vx) / 15 + pull + boost - climb;
}
