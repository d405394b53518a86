import type { StateMeta, TablePresentation, TableStatus } from "../contract";
import type { GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { BoardModule } from "../table/boardModule";
import type { StateChange } from "../table/turns";

/** What the screen shows around the board during a run. */
export interface RunPresentation {
  /** The score line. */
  detail?: string;
  status: TableStatus | null;
  /** The id of the tip that helps now. */
  tip?: string | null;
}

/**
 * Tables are typed for states with these fields. The states of a run don't have them, which does no
 * harm.
 */
type AsState<Run> = Run & GameState;

/**
 * The table of a game for one player. `Run` is what the session returns as `state`; it needs none
 * of the fields that a match has. A game implements `shellConfig`, `createScene`, `presentationOf` and
 * `show`, and handles its buttons in `onAction`.
 */
export abstract class SoloModule<
  Run extends object,
  // biome-ignore lint/suspicious/noExplicitAny: the scene can have any type of state and hints.
  Scene extends BoardScene<any, any>,
> extends BoardModule<AsState<Run>, Scene> {
  private shownSeq: number | null = null;

  abstract presentationOf(run: Run, paused: boolean): RunPresentation;

  /** Called when a button with this `data-action` is pressed while the run accepts input. */
  onAction(_action: string, _button: HTMLElement): void {}

  /** True if nothing covers the board and the run isn't paused. */
  takesInput(): boolean {
    return !this.overlayOpen() && this.host?.soloLifecycle?.paused() !== true;
  }

  /** Return true to pass a press of this button to `onAction`. */
  takesPress(_button: Element): boolean {
    return this.takesInput();
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    const button = target.closest<HTMLElement>("[data-action]");
    if (button && this.takesPress(button)) this.onAction(button.dataset.action!, button);
  }

  /**
   * There are no other players, so a new state is always the next step. After a pause, the same
   * state arrives again.
   */
  override changeTo(_run: AsState<Run>, { seq }: StateMeta): StateChange {
    const before = this.shownSeq;
    this.shownSeq = seq;
    if (before === null) return "jumped";
    return seq === before ? "repeated" : "moved";
  }

  describe(): TablePresentation<AsState<Run>> {
    return {
      ...this.presentationBase(),
      seats: (run) => [{ seat: 0, playerId: 1, detail: this.presentationOf(run, false).detail }],
      activeSeats: () => [],
      status: (run) => this.presentationOf(run, this.host?.soloLifecycle?.paused() === true).status,
      outcome: () => null,
      guidance: (run, paused = false) => {
        const { tip } = this.presentationOf(run, paused);
        return tip ? this.playTip(tip) : null;
      },
    };
  }
}
