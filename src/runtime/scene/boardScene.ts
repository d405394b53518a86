import { lateModule } from "@/core/defer/lateModule";
import { GameEngine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { allMotionEnded, isMotionReduced } from "./motion";
import { hasEnded, isOpen, onSceneEnd } from "./sceneEnd";

/** The board is silent until this module has loaded. */
export const soundLoader = lateModule(() => import("./loadSounds"));

/** A state that waits to be drawn. */
export interface BufferedState<State, Extra> {
  state: State;
  animate: boolean;
  extra: Extra | undefined;
}

/** Accepts states before the board is ready, and then draws the latest one. */
export abstract class BoardScene<State = unknown, Extra = unknown> extends GameEngine.Scene {
  /** Sounds to load; set by the table. */
  sounds: { base: string; files: Readonly<Record<string, string>> } | null = null;
  /** The last completely drawn state. The frame around the board shows nothing newer. */
  shownState: State | null = null;
  /** Called when an animation has ended and no state is waiting. */
  onSettled: (() => void) | null = null;
  /** Called when an animation has ended and the next one has started. */
  onNext: (() => void) | null = null;
  /** Receives errors that leave the board empty; set by the table. */
  onFirstDrawingFailed: (error: unknown) => void = (error) => {
    throw error;
  };
  protected boardReady = false;
  /** Animates every state that arrives during an animation, instead of only the latest. */
  protected readonly animatesEveryState: boolean = false;
  private waiting: BufferedState<State, Extra>[] = [];
  private moving = false;
  /** Resolve the promises of `whenSettled`. */
  private readonly settledResolvers: ((open: boolean) => void)[] = [];
  private hasDrawn = false;

  /** Draws everything that doesn't depend on the state. */
  protected abstract createBoard(): void;

  /**
   * Draws the state. An animated scene returns a promise; until it settles, `busy` is true and
   * further states wait.
   */
  protected abstract renderState(
    state: State,
    animate: boolean,
    extra?: Extra,
  ): Promise<void> | void;

  /** Return false while something is missing, and call `flushBufferedState` once it is there. */
  protected canRender(): boolean {
    return true;
  }

  /**
   * Draws what can change without a move, such as the selection or the playable cells. Must not
   * touch anything that is being animated. `renderState` usually ends with a call of this.
   */
  protected renderHints(_hints: Extra | undefined): void {}

  protected onBoardReady(): void {}

  /** Removes the preview of a sent move that was refused or lost. */
  clearPending(): void {}

  /** True if the player prefers reduced motion: skip or shorten animations. */
  prefersStillness(): boolean {
    return isMotionReduced(this);
  }

  create(): void {
    try {
      this.createBoard();
      this.boardReady = true;
      // Pictures may still arrive after the table was left.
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

  /** Does nothing until the board is ready and the sound has loaded. */
  playSfx(key: string, volume?: number, detune?: number): void {
    if (this.boardReady) soundLoader.get()?.playSceneSfx(this, key, volume, detune);
  }

  /** Called by the table module for its own sounds, so that scenes can override it. */
  cue(key: string, volume?: number): void {
    this.playSfx(key, volume);
  }

  /** Draws the state now, or as soon as the board can. */
  applyState(state: State, animate = false, extra?: Extra): void {
    this.bufferState(state, animate, extra);
    this.flushBufferedState();
  }

  /** Redraws the hints of the current state. If a state is waiting, the hints are drawn with it. */
  applyHints(hints?: Extra): void {
    const next = this.waiting.at(-1);
    if (next) {
      next.extra = hints;
    } else if (this.hasDrawn) {
      wakeBoard(this.game);
      this.renderHints(hints);
    }
  }

  /** Stores the state without drawing it. Replaces a waiting one, unless `animatesEveryState`. */
  bufferState(state: State, animate = false, extra?: Extra): void {
    // Until the first state is drawn, the board has no pieces that could move to the next one.
    const replacesFirst = !this.hasDrawn && this.waiting.length > 0;
    const next = { state, animate: animate && !replacesFirst, extra };
    const inTurn = this.moving && this.animatesEveryState && animate;
    this.waiting = inTurn ? [...this.waiting, next] : [next];
  }

  /** The latest waiting state. */
  get bufferedState(): BufferedState<State, Extra> | null {
    return this.waiting.at(-1) ?? null;
  }

  /** True while an animation runs; `shownState` is then older than the table's state. */
  get busy(): boolean {
    return this.moving;
  }

  /**
   * For sounds and notices at the end of a move. Resolves to true once no animation runs, and at
   * once if the engine hasn't started yet. Resolves to false if the board was closed before.
   */
  whenSettled(): Promise<boolean> {
    if (!this.moving) return Promise.resolve(!hasEnded(this));
    return new Promise((resolve) => this.settledResolvers.push(resolve));
  }

  /** Also waits for decorations such as sparks. */
  async whenStill(): Promise<void> {
    if (await this.whenSettled()) await allMotionEnded(this);
  }

  /** Draws the waiting state if the board can. Call this when the reason for waiting is gone. */
  flushBufferedState(): void {
    if (this.moving || !this.boardReady || !this.canRender()) return;
    const next = this.waiting.shift();
    if (!next) return;
    wakeBoard(this.game);
    try {
      const motion = this.renderState(next.state, next.animate, next.extra);
      if (!this.hasDrawn) this.fetchSounds();
      this.hasDrawn = true;
      if (motion) {
        this.settleAfter(motion, next.state);
      } else {
        this.shownState = next.state;
        // With `animatesEveryState`, others may have been waiting behind this one.
        this.flushBufferedState();
      }
    } catch (error) {
      this.reportFailure(error);
    }
  }

  /**
   * Called after the first drawing. Earlier, on a slow connection, the sounds would delay the
   * pieces.
   */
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
        for (const resolve of this.settledResolvers.splice(0)) resolve(open);
        if (open) this.onSettled?.();
      }
    }
  }

  /** An error after the first drawing doesn't leave the board empty. */
  private reportFailure(error: unknown): void {
    if (this.shownState !== null) throw error;
    this.onFirstDrawingFailed(error);
  }
}
