import type { SoloSimulation } from "../contract";
import type { StillScene } from "../engine/rest";
import { wakeBoard } from "../engine/wake";
import { BoardScene, soundLoader } from "../scene/boardScene";
import { type BoardPicture, drawPictures, showFilesLater } from "../scene/pictures";
import { isOpen } from "../scene/sceneEnd";

/** After a longer stall, effects and cameras continue from where they were. */
const MAX_FRAME_MS = 100;

/**
 * The board of a continuous run. Each frame advances the run by the time that has really passed,
 * and draws it with `renderState`. During a pause, in menus and after the end, the board sleeps:
 *
 *     protected renderState(run: Ride): void {
 *       const { seconds, ahead } = this.frame;
 *       this.bike.x = run.bike.x + run.bike.vx * ahead;
 *       this.sparks.age(seconds);
 *     }
 */
export abstract class MovingScene<Run> extends BoardScene<Run> implements StillScene {
  /** Set by the table. */
  simulation: SoloSimulation | null = null;
  /** Called in each frame before it is drawn. */
  onFrame: ((run: Run) => void) | null = null;
  /**
   * Called when all pictures and sounds have loaded or failed. `missing` counts those that failed.
   */
  onFiles: ((missing: number) => void) | null = null;
  /** The run has just ended, and its last scene may still be animated. */
  isFinale = false;
  /** Frames don't advance the time; only calls of `pass` do. */
  isHeld = false;
  /** The frame that is being drawn, in seconds. */
  protected readonly frame = {
    /** Time since the previous frame; 0 while the run stands still. */
    seconds: 0,
    /** Time since the run's last step. Draw moving objects this much further along. */
    ahead: 0,
  };
  /** The run has changed since it was last drawn, perhaps during a pause. */
  private isOutdated = false;
  private drawnHeight = 0;

  /**
   * The board starts with drawings of these pictures. Their files replace them when they have
   * loaded; sounds load after that.
   */
  protected pictures(): readonly BoardPicture[] {
    return [];
  }

  /** Creates the textures of `pictures`. Call this in `createBoard`. */
  protected drawPictures(): void {
    drawPictures(this, this.pictures());
  }

  /**
   * Draws the first state, and states that don't follow from the previous one. `update` draws all
   * others.
   */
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
    // The engine's own frame time is smoothed, which would slow the run down and make it jerky.
    this.pass(this.isHeld ? 0 : this.game.loop.rawDelta);
  }

  /** Advances the run by this many milliseconds and draws it. */
  pass(elapsedMs: number): void {
    const { simulation, frame } = this;
    // Time doesn't pass before the player can see the board.
    if (!simulation || !this.boardReady || !this.canRender()) return;
    const isStill = this.isStill();
    const { height } = this.scale;
    if (isStill && !this.isOutdated && height === this.drawnHeight) return;
    this.isOutdated = false;
    this.drawnHeight = height;
    const run = simulation.advance(elapsedMs) as Run;
    frame.seconds = isStill ? 0 : Math.min(elapsedMs, MAX_FRAME_MS) / 1000;
    frame.ahead = simulation.ahead();
    this.onFrame?.(run);
    this.renderState(run, true);
  }

  /** Returns the number of files that failed. */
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
    return !simulation.isRunning() && (!this.isFinale || simulation.paused());
  }
}
