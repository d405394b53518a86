/*
 * Runs one frame of the race picture: it compares the new state with what was remembered of the
 * last frame, moves the view, then paints landscape, ground and objects. `view` is shared with the
 * caller and with every painter, so it has to be up to date before the first of them runs. Image
 * files load in the background and the frames don't wait for them.
 */
import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { showFilesLater } from "@/runtime/scene/pictures";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, showStampFiles } from "@/runtime/scene/stamps";
import type { Environment } from "../../course";
import { courseById } from "../../courses";
import type { HillState } from "../../state";
import { aimCamera } from "./camera";
import { createEngines } from "./engines";
import { putForeground, putFurniture } from "./furniture";
import { createGround } from "./ground";
import { createLandscape } from "./landscape";
import { createLastFrame, followBalloons, followBikes, followRun } from "./lastFrame";
import { MARKS } from "./marks";
import { environmentPictures } from "./pictures";
import { putGhost, putRider } from "./riders";
import { createSparks, putSparks, putStreaks } from "./sparks";
import type { View } from "./view";

export interface Race {
  /**
   * `seconds` is the time since the last frame. `ahead` is the time since the last simulation step,
   * to extrapolate positions.
   */
  paint(state: HillState, seconds: number, ahead: number): void;
  /** Replaces the drawings by image files. Returns the number of files that failed to load. */
  showFiles(): Promise<number>;
  stopEngines(): void;
}

export function createRace(scene: Engine.Scene, view: View): Race {
  const stop = watchReducedMotion(document, (reduced) => {
    view.still = reduced;
  });
  // Ends the subscription with the scene, so that the listener doesn't outlive it.
  onSceneEnd(scene, stop);
  const sheet = paintStampSheet(scene, "hill-marks", MARKS);
  const landscape = createLandscape(scene);
  const ground = createGround(scene, createStamps(scene, sheet, 3));
  /** Objects on and above the ground, drawn from back to front. */
  const marks = createStamps(scene, sheet, 4);
  const engines = createEngines(scene);
  const last = createLastFrame();
  const sparks = createSparks();
  const files = new Map<Environment, Promise<number>>();

  /** Loads the background of an environment on first use. */
  function showEnvironment(environment: Environment): Promise<number> {
    const coming =
      files.get(environment) ?? showFilesLater(scene, environmentPictures(environment));
    // Stores the promise, not the result. `paint` asks on every frame, and without this each frame
    // would start another load until the first one finished.
    files.set(environment, coming);
    return coming;
  }

  function follow(state: HillState, seconds: number, ahead: number): void {
    const course = courseById(state.courseId);
    const [player] = state.bikes;
    const moving = isRidden(state) ? seconds : 0;
    const isNew = followRun(last, state, course, sparks);
    // Stops the camera shake of the previous ride.
    if (isNew) view.shake = view.dip = 0;
    // On the first frame of a run, bikes and balloons aren't compared, since `last` has nothing
    // from this run to compare with.
    const isPutBack = !isNew && followBikes(last, state, course, view, sparks, moving > 0);
    if (!isNew) followBalloons(last, state, course, view, sparks);
    view.clock += seconds;
    view.shake = Math.max(0, view.shake - seconds);
    // Exponential decay depends on the time passed, not on the number of frames: two frames of 10
    // ms shrink the dip exactly as much as one of 20 ms.
    view.dip *= Math.exp(-9 * seconds);
    // A crashed player isn't extrapolated, as in `paintBike`, so view and bike stay together.
    view.x = player.x + (player.crash ? 0 : player.vx * ahead);
    const isCut = isNew || isPutBack;
    // A cut passes `null` instead of a time. Otherwise the camera is only aimed while the ride is
    // moving.
    if (isCut || moving > 0) aimCamera(view, course, player, isCut ? null : moving);
  }

  return {
    paint(state, seconds, between) {
      const course = courseById(state.courseId);
      const ahead = isRidden(state) ? between : 0;
      view.height = scene.scale.height;
      engines.update(state, seconds > 0 && state.phase !== "finished", seconds);
      follow(state, seconds, ahead);
      void showEnvironment(course.environment);
      landscape.paint(view, course.environment);
      ground.paint(view, course);
      const put = (index: number) =>
        putRider(marks, view, course, state, index, last.bikes[index]!, ahead);
      // Later stamps cover earlier ones: the rivals come first, then the sparks, then the player,
      // who is never hidden by a rival.
      marks.begin();
      putFurniture(marks, view, course, state, last.poppedAt);
      putGhost(marks, view, state, ahead);
      put(2);
      put(1);
      putSparks(sparks, marks, view, seconds);
      put(0);
      putStreaks(sparks, marks, view, state.bikes[0], seconds);
      putForeground(marks, view, course);
      marks.end();
      // Set at the very end, so that everything above still sees the count of the previous frame.
      last.stunts = state.bikes[0].stuntSeq;
    },
    async showFiles() {
      const missing = await showStampFiles(scene, sheet);
      // Read after the stamps have loaded, so environments first painted in the meantime are
      // counted too.
      const hills = await Promise.all(files.values());
      return hills.reduce((sum, count) => sum + count, missing);
    },
    stopEngines: engines.stop,
  };
}

/**
 * In the other phases the simulation time isn't extrapolated and the view gets no moving time.
 */
const isRidden = ({ phase }: HillState) => phase === "racing" || phase === "intro";
