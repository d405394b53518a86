import { GameEngine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { prefersReducedMotionIn } from "./reducedMotion";
import { playSceneSfx, preloadSfx } from "./sceneSounds";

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
  protected boardReady = false;
  private pendingState: BufferedState<State, Extra> | null = null;

  /** Draws what does not depend on a state. */
  protected abstract createBoard(): void;
  protected abstract renderState(state: State, animate: boolean, extra?: Extra): void;

  /** False while the scene still lacks what it needs; it then calls `flushBufferedState` itself. */
  protected canRender(): boolean {
    return true;
  }

  protected onBoardReady(): void {}

  /** Takes back the preview of a sent move that came to nothing. */
  clearPending(): void {}

  /** True when the player wants boards without motion: skip or shorten tweens. */
  prefersStillness(): boolean {
    return prefersReducedMotionIn(this.game.canvas?.ownerDocument);
  }

  create(): void {
    this.createBoard();
    this.boardReady = true;
    this.flushBufferedState();
    this.onBoardReady();
    if (this.sounds) preloadSfx(this, this.sounds.base, this.sounds.files);
  }

  get isReady(): boolean {
    return this.boardReady;
  }

  /** Plays a loaded sound, once the board stands. */
  playSfx(key: string, volume?: number, detune?: number): void {
    if (this.boardReady) playSceneSfx(this, key, volume, detune);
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

  /** Keeps only this state for later; scenes also call it while an animation runs. */
  bufferState(state: State, animate = false, extra?: Extra): void {
    this.pendingState = { state, animate, extra };
  }

  get bufferedState(): BufferedState<State, Extra> | null {
    return this.pendingState;
  }

  /** Draws the state that waits, if the board can; to be called when what held it up has ended. */
  flushBufferedState(): void {
    const pending = this.pendingState;
    if (!pending || !this.boardReady || !this.canRender()) return;
    this.pendingState = null;
    wakeBoard(this.game);
    this.renderState(pending.state, pending.animate, pending.extra);
  }
}
