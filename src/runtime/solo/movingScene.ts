import type { SoloSimulation } from "../contract";
import type { StillScene } from "../engine/rest";
import { wakeBoard } from "../engine/wake";
import { BoardScene, soundLoader } from "../scene/boardScene";
import { drawPictures, showFilesLater } from "../scene/filesLater";
import type { BoardPicture } from "../scene/pictures";
import { isOpen } from "../scene/sceneEnd";

/** After a longer stall, sparks and cameras go on from where they were. */
const LONGEST_FRAME_MS = 100;

/**
 * The board of a run that moves by itself. Each frame takes the run on by the time that has really
 * passed, and draws it with `renderState`. In a pause, in menus and after the end the board sleeps:
 *
 *     protected renderState(run: Ride): void {
 *       const { seconds, ahead } = this.frame;
 *       this.bike.x = run.bike.x + run.bike.vx * ahead;
 *       this.sparks.age(seconds);
 *     }
 */
export abstract class MovingScene<Run> extends BoardScene<Run> implements StillScene {
  /** Its table says so. */
  simulation: SoloSimulation | null = null;
  /** Called in each frame before it is drawn. */
  onFrame: ((run: Run) => void) | null = null;
  /** Called once all pictures and sounds are there, or so many never came. */
  onFiles: ((missing: number) => void) | null = null;
  /** The run has just ended, and its last picture may still move. */
  isFinale = false;
  /** Frames bring no time: whoever holds the run still calls `pass`. */
  isHeld = false;
  /** The frame that is being drawn. In seconds: */
  protected readonly frame = {
    /** Since the one before; 0 for what stands still. */
    seconds: 0,
    /** What moves has come so much further than the run's last step says. */
    ahead: 0,
  };
  /** The run has changed since it was drawn, perhaps in a pause. */
  private isOutdated = false;

  /** What the board opens with is drawn; the files of these pictures take its place, and sounds follow. */
  protected pictures(): readonly BoardPicture[] {
    return [];
  }

  /** For `createBoard`: makes their textures. */
  protected drawPictures(): void {
    drawPictures(this, this.pictures());
  }

  /** Draws the first state and those that follow from nothing before them; the rest is up to the frames. */
  override applyState(run: Run, animate = false, hints?: unknown): void {
    if (!animate || this.shownState === null) {
      super.applyState(run, animate, hints);
      return;
    }
    this.isOutdated = true;
    wakeBoard(this.game);
    this.applyHints(hints);
  }

  override update(): void {
    // The engine's own time between frames is smoothed: it would slow the run down and make it jerk.
    this.pass(this.isHeld ? 0 : this.game.loop.rawDelta);
  }

  /** Takes the run on by so many milliseconds, and draws it. */
  pass(elapsedMs: number): void {
    const { simulation, frame } = this;
    // Nothing moves on before it can be seen.
    if (!simulation || !this.boardReady || !this.canRender()) return;
    const isStill = this.isStill();
    if (isStill && !this.isOutdated) return;
    this.isOutdated = false;
    const run = simulation.advance(elapsedMs) as Run;
    frame.seconds = isStill ? 0 : Math.min(elapsedMs, LONGEST_FRAME_MS) / 1000;
    frame.ahead = simulation.ahead();
    this.onFrame?.(run);
    this.renderState(run, true);
  }

  /** Answers how many never came. */
  protected showFiles(): Promise<number> {
    return showFilesLater(this, this.pictures());
  }

  protected override fetchSounds(): void {
    void this.fetchFiles();
  }

  private async fetchFiles(): Promise<void> {
    const { sounds } = this;
    let missing = await this.showFiles();
    const { loadSounds } = await soundLoader.fetch();
    if (!isOpen(this)) return;
    if (sounds) missing += await loadSounds(this, sounds.base, sounds.files);
    if (isOpen(this)) this.onFiles?.(missing);
  }

  isStill(): boolean {
    const { simulation } = this;
    if (!simulation) return true;
    return !simulation.moves() && (!this.isFinale || simulation.paused());
  }
}
