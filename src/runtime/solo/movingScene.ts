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

  override update(_time: number, elapsedMs: number): void {
    if (!this.simulation || !this.boardReady || this.isStill()) return;
    this.renderState(this.simulation.advance(elapsedMs) as Run, true);
  }

  isStill(): boolean {
    return this.simulation?.paused() ?? true;
  }
}
