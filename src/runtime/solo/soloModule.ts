import type { StateMeta, TablePresentation, TableStatus } from "../contract";
import type { GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { BoardModule } from "../table/boardModule";
import type { StateChange } from "../table/turns";

/** What a game says of a run, for the screen to show around the board. */
export interface RunNews {
  /** The score line. */
  detail?: string;
  status: TableStatus | null;
  /** The id of the tip that would help now. */
  tip?: string | null;
}

/** Every table reads these fields; of a run they are simply not there, and nothing comes of it. */
type AsState<Run> = Run & GameState;

/**
 * The table of a game that is only played alone. `Run` is what its session answers as `state`; it
 * needs none of the fields that a match has. The game writes `shellConfig`, `createScene`, `newsOf`
 * and `show`, and what its buttons do.
 */
export abstract class SoloModule<
  Run extends object,
  // biome-ignore lint/suspicious/noExplicitAny: a scene that draws runs, whichever they are.
  Scene extends BoardScene<any, any>,
> extends BoardModule<AsState<Run>, Scene> {
  private shownSeq: number | null = null;

  abstract newsOf(run: Run, paused: boolean): RunNews;

  /** A press of a button with this `data-action`, while the run takes input. */
  onAction(_action: string, _button: HTMLElement): void {}

  /** Nothing covers the board, and the run is not paused. */
  takesInput(): boolean {
    return !this.overlayOpen() && this.host?.soloLifecycle?.paused() !== true;
  }

  /** Whether a press of this button is handed on. */
  takesPress(_button: Element): boolean {
    return this.takesInput();
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    const button = target.closest<HTMLElement>("[data-action]");
    if (button && this.takesPress(button)) this.onAction(button.dataset.action!, button);
  }

  /** Nobody else plays: whatever is new is the next step, and a pause brings the same run again. */
  override changeTo(_run: AsState<Run>, { seq }: StateMeta): StateChange {
    const before = this.shownSeq;
    this.shownSeq = seq;
    if (before === null) return "jumped";
    return seq === before ? "repeated" : "moved";
  }

  describe(): TablePresentation<AsState<Run>> {
    return {
      ...this.presentationBase(),
      seats: (run) => [{ seat: 0, playerId: 1, detail: this.newsOf(run, false).detail }],
      activeSeats: () => [],
      status: (run) => this.newsOf(run, this.host?.soloLifecycle?.paused() === true).status,
      outcome: () => null,
      guidance: (run, paused = false) => {
        const { tip } = this.newsOf(run, paused);
        return tip ? this.playTip(tip) : null;
      },
    };
  }
}
