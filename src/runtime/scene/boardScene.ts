import { lateModule } from "@/core/defer/lateModule";
import { GameEngine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { isStill, stillness } from "./motion";
import { isOpen, onSceneEnd } from "./sceneEnd";

/** Loads sounds and plays them: without it there are none. */
export const soundLoader = lateModule(() => import("./loadSounds"));

/** A state on its way to the board. */
export interface BufferedState<State, Extra> {
  state: State;
  animate: boolean;
  extra: Extra | undefined;
}

/** A board that can be given states before it can draw them: it then draws the latest. */
export abstract class BoardScene<State = unknown, Extra = unknown> extends GameEngine.Scene {
  /** What to load with the board; its table says so. */
  sounds: { base: string; files: Readonly<Record<string, string>> } | null = null;
  /** The last state that is fully drawn: what the frame around the board may already tell of. */
  shownState: State | null = null;
  /** Called each time a motion has ended and no state waits. */
  onSettled: (() => void) | null = null;
  /** Called when a motion has ended and the next one has begun. */
  onNext: (() => void) | null = null;
  /** Takes a fault that would leave the board empty; its table says so. */
  onFirstDrawingFailed: (error: unknown) => void = (error) => {
    throw error;
  };
  protected boardReady = false;
  /** States that arrive during a motion are all animated in turn, not only the latest. */
  protected readonly animatesEveryState: boolean = false;
  private waiting: BufferedState<State, Extra>[] = [];
  private moving = false;
  private readonly awaiting: ((open: boolean) => void)[] = [];
  private hasDrawn = false;

  /** Draws what does not depend on a state. */
  protected abstract createBoard(): void;

  /**
   * Draws the state. A scene that animates answers the promise of its motion: until then further
   * states wait, and `busy` is true.
   */
  protected abstract renderState(
    state: State,
    animate: boolean,
    extra?: Extra,
  ): Promise<void> | void;

  /** False while the scene still lacks what it needs; it then calls `flushBufferedState` itself. */
  protected canRender(): boolean {
    return true;
  }

  /**
   * Draws what may change while the position stays: what can be played now, what is selected.
   * Leaves everything that moves alone. `renderState` usually ends with it.
   */
  protected renderHints(_hints: Extra | undefined): void {}

  protected onBoardReady(): void {}

  /** Takes back the preview of a sent move that came to nothing. */
  clearPending(): void {}

  /** True when the player wants boards without motion: skip or shorten tweens. */
  prefersStillness(): boolean {
    return isStill(this);
  }

  create(): void {
    try {
      this.createBoard();
      this.boardReady = true;
      // Pictures that come after the table has been left find no board.
      onSceneEnd(this, () => {
        this.boardReady = false;
      });
    } catch (error) {
      this.onFirstDrawingFailed(error);
      return;
    }
    this.flushBufferedState();
    this.onBoardReady();
  }

  get isReady(): boolean {
    return this.boardReady;
  }

  /** Plays a loaded sound, once the board stands. */
  playSfx(key: string, volume?: number, detune?: number): void {
    if (this.boardReady) soundLoader.get()?.playSceneSfx(this, key, volume, detune);
  }

  /** Where the table module sends its own sounds. */
  cue(key: string, volume?: number): void {
    this.playSfx(key, volume);
  }

  /** Draws the state now, or as soon as the board can. */
  applyState(state: State, animate = false, extra?: Extra): void {
    this.bufferState(state, animate, extra);
    this.flushBufferedState();
  }

  /** Draws the hints of the shown state anew, or of the one that waits together with it. */
  applyHints(hints?: Extra): void {
    const next = this.waiting.at(-1);
    if (next) {
      next.extra = hints;
    } else if (this.hasDrawn) {
      wakeBoard(this.game);
      this.renderHints(hints);
    }
  }

  /** Keeps only this state for later; scenes also call it while an animation runs. */
  bufferState(state: State, animate = false, extra?: Extra): void {
    const next = { state, animate, extra };
    const inTurn = this.moving && this.animatesEveryState && animate;
    this.waiting = inTurn ? [...this.waiting, next] : [next];
  }

  /** The latest state that waits. */
  get bufferedState(): BufferedState<State, Extra> | null {
    return this.waiting.at(-1) ?? null;
  }

  /** A motion runs, and `shownState` is not yet the table's. */
  get busy(): boolean {
    return this.moving;
  }

  /**
   * For sounds and notices that belong to the end of a move: true once no motion runs and no state
   * waits, false when the board was closed before that.
   */
  whenSettled(): Promise<boolean> {
    if (!this.moving) return Promise.resolve(isOpen(this));
    return new Promise((resolve) => this.awaiting.push(resolve));
  }

  /** Later than that: once not even a spark flies. */
  async whenStill(): Promise<void> {
    if (await this.whenSettled()) await stillness(this);
  }

  /** Draws the state that waits, if the board can; to be called when what held it up has ended. */
  flushBufferedState(): void {
    if (this.moving || !this.boardReady || !this.canRender()) return;
    const next = this.waiting.shift();
    if (!next) return;
    wakeBoard(this.game);
    try {
      const motion = this.renderState(next.state, next.animate, next.extra);
      if (!this.hasDrawn) this.fetchSounds();
      this.hasDrawn = true;
      if (motion) this.settleAfter(motion, next.state);
      else this.shownState = next.state;
    } catch (error) {
      this.reportFailure(error);
    }
  }

  /** Called once the board stands: on a slow line they would come in place of the pieces. */
  protected fetchSounds(): void {
    const { sounds } = this;
    if (!sounds) return;
    soundLoader.use(({ loadSounds }) => {
      if (isOpen(this)) loadSounds(this, sounds.base, sounds.files);
    });
  }

  private async settleAfter(motion: Promise<void>, state: State): Promise<void> {
    this.moving = true;
    try {
      await motion;
      this.shownState = state;
    } catch (error) {
      this.reportFailure(error);
    } finally {
      this.moving = false;
      const open = isOpen(this);
      if (open) this.flushBufferedState();
      if (this.moving) {
        this.onNext?.();
      } else {
        for (const tell of this.awaiting.splice(0)) tell(open);
        if (open) this.onSettled?.();
      }
    }
  }

  /** Later drawings may fail without leaving the board empty. */
  private reportFailure(error: unknown): void {
    if (this.shownState !== null) throw error;
    this.onFirstDrawingFailed(error);
  }
}
