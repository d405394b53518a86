import type { SoloSimulation } from "../contract";
import type { StillScene } from "../engine/rest";
import { BoardScene } from "../scene/boardScene";

/**
 * The board of a run that moves by itself. Each frame takes the run on by the time that has passed
 * and draws it with `renderState`; while the run is paused, the board sleeps.
 */
export abstract class MovingScene<Run> extends BoardScene<Run> implements StillScene {
  /** Its table says so. */
  simulation: SoloSimulation | null = null;
  /** The run has changed since it was drawn, perhaps in a pause. */
  private isOutdated = false;

  /** Draws the first state and those that follow from nothing before them; the rest is up to the frames. */
  override applyState(run: Run, animate = false, hints?: unknown): void {
    if (!animate || this.shownState === null) {
      super.applyState(run, animate, hints);
      return;
    }
    this.isOutdated = true;
    this.applyHints(hints);
  }

  override update(_time: number, elapsedMs: number): void {
    if (!this.simulation || !this.boardReady || (this.isStill() && !this.isOutdated)) return;
    this.isOutdated = false;
    this.renderState(this.simulation.advance(elapsedMs) as Run, true);
  }

  isStill(): boolean {
    return this.simulation?.paused() ?? true;
  }
}
