import { showFilesLater } from "@/runtime/scene/filesLater";
import { watchReducedMotion } from "@/runtime/scene/reducedMotion";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, showStampFiles } from "@/runtime/scene/stamps";
import { MovingScene } from "@/runtime/solo/movingScene";
import type { Environment } from "../../course";
import { courseById } from "../../courses";
import type { HillState } from "../../state";
import { type CalloutLine, type Callouts, createCallouts } from "./callouts";
import { aimCamera } from "./camera";
import { createEngines, type Engines } from "./engines";
import { putForeground, putFurniture } from "./furniture";
import { createGround, type Ground } from "./ground";
import { createLandscape, type Landscape } from "./landscape";
import type { Marks } from "./lines";
import { MARKS } from "./marks";
import { environmentPictures } from "./pictures";
import { putGhost, putRider } from "./riders";
import { createSparks, putSparks, putStreaks } from "./sparks";
import { createTracks, followBalloons, followBikes, followRun } from "./tracks";
import { createView } from "./view";

/** What the scene says in words; its table knows the language. */
export interface HillWords {
  isRtl: boolean;
  stunt(state: HillState): readonly CalloutLine[];
  pop(state: HillState): string;
}

interface Layers {
  landscape: Landscape;
  ground: Ground;
  callouts: Callouts;
  engines: Engines;
  /** Everything that stands on the ground or flies over it, from the back to the front. */
  marks: Marks;
}

/** The race from the side, riding to the right. */
export class HillScene extends MovingScene<HillState> {
  /** What covers the board above and below is told by its table. */
  readonly view = createView();
  private readonly tracks = createTracks();
  private readonly sparks = createSparks();
  private readonly painted = new Set<Environment>();
  private layers!: Layers;

  constructor(private readonly words: HillWords) {
    super("hill-bike");
  }

  protected override pictures() {
    return environmentPictures("forest");
  }

  /** The bikes before the hills. */
  protected override async showFiles(): Promise<number> {
    const missing = await showStampFiles(this, this.sheet());
    return missing + (await super.showFiles());
  }

  private sheet() {
    return paintStampSheet(this, "hill-marks", MARKS);
  }

  protected createBoard(): void {
    const stop = watchReducedMotion(document, (reduced) => {
      this.view.still = reduced;
    });
    onSceneEnd(this, stop);
    this.drawPictures();
    this.painted.add("forest");
    const sheet = this.sheet();
    this.layers = {
      landscape: createLandscape(this),
      ground: createGround(this, createStamps(this, sheet, 3)),
      marks: createStamps(this, sheet, 4),
      callouts: createCallouts(this, this.words.isRtl),
      engines: createEngines(this),
    };
  }

  protected renderState(state: HillState): void {
    const { view, tracks, sparks, layers, frame } = this;
    const { seconds } = frame;
    const course = courseById(state.courseId);
    const [player] = state.bikes;
    const isPlayed = state.phase === "racing" || state.phase === "intro";
    const moving = isPlayed ? seconds : 0;
    view.height = this.scale.height;
    layers.engines.update(state, seconds > 0 && (isPlayed || state.phase === "lights"), seconds);

    const isNew = followRun(tracks, state, course, sparks);
    const isPutBack = !isNew && followBikes(tracks, state, course, view, sparks, moving > 0);
    if (!isNew && followBalloons(tracks, state, course, view, sparks)) {
      layers.callouts.tellPop(this.words.pop(state), course.balloons[tracks.lastPop]!, view);
    }
    view.clock += seconds;
    view.shake = Math.max(0, view.shake - seconds);
    view.dip *= Math.exp(-9 * seconds);
    const ahead = isPlayed ? frame.ahead : 0;
    view.x = player.x + (player.crash ? 0 : player.vx * ahead);
    const isCut = isNew || isPutBack;
    if (isCut || moving > 0) aimCamera(view, course, player, isCut ? null : moving);

    this.showEnvironment(course.environment);
    layers.landscape.paint(view, course.environment);
    layers.ground.paint(view, course);
    const { marks } = layers;
    marks.begin();
    putFurniture(marks, view, course, state, tracks.poppedAt);
    putGhost(marks, view, state);
    for (const index of [2, 1]) {
      putRider(marks, view, course, state, index, tracks.bikes[index]!, ahead);
    }
    putSparks(sparks, marks, view, seconds);
    putRider(marks, view, course, state, 0, tracks.bikes[0]!, ahead);
    putStreaks(sparks, marks, view, player, seconds);
    putForeground(marks, view, course);
    marks.end();

    if (player.stuntSeq > tracks.stunts && isPlayed) this.tellStunt(state);
    tracks.stunts = player.stuntSeq;
    layers.callouts.paint(view, player, isPlayed);
  }

  private tellStunt(state: HillState): void {
    const lines = this.words.stunt(state);
    if (lines.length > 0) this.layers.callouts.tell(lines, this.view);
  }

  /** The landscape of a course comes when it is first ridden. */
  private showEnvironment(environment: Environment): void {
    if (this.painted.has(environment)) return;
    this.painted.add(environment);
    void showFilesLater(this, environmentPictures(environment));
  }

  stopEngines(): void {
    if (this.boardReady) this.layers.engines.stop();
  }
}
