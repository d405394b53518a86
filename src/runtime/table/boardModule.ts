import { afterPaint } from "@/core/defer/afterPaint";
import type { GameEvent, StateMeta, TablePresentation } from "../contract";
import { createBoardGame } from "../engine/boardGame";
import type { Engine } from "../engine/engine";
import type { GameMove, GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { BoardTargets } from "../scene/boardTargets";
import { MOTION_EVENT } from "../scene/pageMotion";
import { BaseGameModule } from "./baseGameModule";
import { clearAllFeedback } from "./feedback";
import { settleUrgency } from "./followClock";
import { lateLayers } from "./layers";
import { forfeitedState } from "./outcome";
import { renderEnd } from "./results";
import { attempt } from "./table";
import { changeBetween, hasPlayedOn, type StateChange } from "./turns";

/** What a scene draws besides the position: the third parameter of its `applyState`. */
type HintsOf<Scene extends BoardScene> = Parameters<Scene["applyState"]>[2];

/**
 * A table whose board is a single scene, as in most games. A game implements `shellConfig`,
 * `createScene`, `describe` and `show`. To handle a tap, it calls `guardTap` and then `play`.
 */
export abstract class BoardModule<
  State extends GameState,
  Scene extends BoardScene<State>,
> extends BaseGameModule<State> {
  scene: Scene | null = null;
  /** The cells for keyboard and screen reader users; null without `addTargets`. */
  targets: BoardTargets | null = null;
  private motions = 0;

  abstract createScene(): Scene;

  /** What the screen shows around the board: seats, status, tips and outcome. */
  abstract describe(): TablePresentation<State>;

  /**
   * Updates cells, dock and notices for a state that the scene has already received. `before` is
   * the previous state.
   */
  abstract show(state: State, change: StateChange, before: State | null): void;

  /** What the scene draws besides the position, such as the selection and the playable cells. */
  hintsFor(_state: State): HintsOf<Scene> {
    return undefined;
  }

  override presentation(): TablePresentation<State> {
    const isDelayed = () => this.isDelayed;
    const isBusy = () => this.isMoving() || (this.pending && !this.isLate);
    const shown = () => this.scene?.shownState?.moveSeq;
    const hasDialog = () => this.gameLayerOpen();
    return { ...this.describe(), isBusy, isDelayed, shown, hasDialog, spoken: this.spoken };
  }

  /** The first drawing of a table doesn't count, because no earlier move is being shown. */
  override isMoving(): boolean {
    const { scene } = this;
    return this.motions > 0 || (scene?.busy === true && scene.shownState !== null);
  }

  /** Keeps the table busy until the animation has ended. */
  async awaitMotion(motion: Promise<unknown>): Promise<void> {
    this.motions += 1;
    try {
      await motion;
    } finally {
      this.motions -= 1;
      this.endMotion();
    }
  }

  /** Call this when an animation has ended. Calls `onBoardRest` unless another one is running. */
  endMotion(): void {
    if (!this.host || this.isMoving()) return;
    lateLayers.get()?.noteRedraw(this);
    this.onBoardRest();
  }

  /**
   * Adds the board's cells for keyboard and screen readers, labelled with the text of `labelKey`.
   * Update them in `show`.
   */
  addTargets(labelKey: string, onActivate: (row: number, col: number) => void): void {
    if (!this.els.board) return;
    const { boardWidth: width, boardHeight: height } = this.cfg;
    this.targets = new BoardTargets(this.els.board, {
      width,
      height,
      onActivate,
      label: this.text(labelKey),
    });
  }

  /** Sends a move. `showPending` can draw it in the scene until the answer arrives. */
  play(move: GameMove, showPending?: (scene: Scene) => void): boolean {
    const { state } = this;
    const sent = this.send(move);
    if (sent) attempt(() => this.host?.haptic("light"));
    // If the referee is this device, the answer may already be here.
    if (state && sent && this.scene && this.state === state) {
      this.scene.applyHints(this.hintsFor(state));
      showPending?.(this.scene);
      this.drawPending(state, () => this.show(state, "repeated", state));
    }
    return sent;
  }

  /** Draws a move sent in `state`. If the answer arrives before the next paint, only that is shown. */
  drawPending(state: State | null, draw: () => void): void {
    this.later(afterPaint, () => this.state === state && draw());
  }

  /** Call this after a change that isn't a new state, such as a selection. */
  override repaint(): void {
    this.showHints();
    this.refreshPresentation();
  }

  createGame(parent: HTMLElement): Engine.Game {
    const { assetBase, sfxFiles, boardWidth, boardHeight } = this.cfg;
    const { match, onBoardFailure } = this.requireHost("createGame");
    this.scene = this.createScene();
    this.scene.onSettled = () => this.endMotion();
    this.scene.onNext = () => this.host?.refreshPresentation();
    const onMotion = (event: Event) => void this.awaitMotion((event as CustomEvent).detail);
    if (this.root) this.listen(this.root, MOTION_EVENT, onMotion);
    this.scene.sounds = { base: assetBase ?? `/game-assets/${match.gameId}/`, files: sfxFiles };
    if (onBoardFailure) this.scene.onFirstDrawingFailed = onBoardFailure;
    return createBoardGame({ parent, scene: this.scene, width: boardWidth, height: boardHeight });
  }

  /**
   * Called when the latest move has been shown completely. Updates everything that waited for this.
   */
  onBoardRest(): void {
    if (this.isEndPending) {
      this.isEndPending = false;
      this.showHints();
    }
    settleUrgency(this);
    lateLayers.get()?.endOutdatedLine(this);
    this.refreshPresentation();
    if (this.state) this.standalone?.renderSurroundings(this.state);
    renderEnd(this);
  }

  /** How a new state follows from the current one. */
  changeTo(state: State, _meta: StateMeta): StateChange {
    return changeBetween(this.state, state);
  }

  handleState(state: State, meta: StateMeta): void {
    this.acceptState(state, this.changeTo(state, meta));
  }

  handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") {
      this.takeBackMove();
      this.refuse(event);
      return;
    }
    const ended = forfeitedState(this.state, event);
    if (ended) this.acceptState(ended, changeBetween(this.state, ended));
  }

  override onLockExpired(): void {
    this.takeBackMove();
    this.showHints();
  }

  /** Removes a sent move from the board after it was refused or lost. */
  takeBackMove(): void {
    this.scene?.clearPending();
  }

  override cueSfx(key: string, volume: number): void {
    this.scene?.cue(key, volume);
  }

  private acceptState(state: State, change: StateChange): void {
    const before = this.state;
    lateLayers.get()?.noteRedraw(this);
    this.state = state;
    // The live channel may deliver a move long before its answer. Races are unlocked after drawing,
    // just before their queued taps are played.
    if (!this.ownMoves && hasPlayedOn(this)) this.releaseLock();
    const isLast = this.isOver(state);
    // Done before the game announces its last move, which no older notice may cover.
    if (isLast && change !== "repeated") clearAllFeedback(this);
    const hints = this.hintsFor(state);
    if (change === "repeated") this.scene?.applyHints(hints);
    else this.scene?.applyState(state, change === "moved", hints);
    // Also waits for sparks. Begins before `show`, which must not reveal the end early.
    if (isLast && change === "moved" && this.scene) void this.awaitMotion(this.scene.whenStill());
    this.show(state, change, before);
    lateLayers.get()?.endOutdatedLine(this);
    if (this.isMoving()) return;
    this.standalone?.renderSurroundings(state);
    renderEnd(this);
  }

  /** Redraws the board and the dock, but not the screen around them. */
  showHints(): void {
    const { state } = this;
    if (!state) return;
    this.scene?.applyHints(this.hintsFor(state));
    this.show(state, "repeated", state);
  }
}
