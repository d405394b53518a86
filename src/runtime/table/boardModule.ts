import { afterPaint } from "@/core/defer/afterPaint";
import type {
  GameEvent,
  IntentAnswer,
  ResyncOutcome,
  StateMeta,
  TablePresentation,
} from "../contract";
import { createBoardGame } from "../engine/boardGame";
import type { Engine } from "../engine/engine";
import { FINISHED_PHASE, type GameMove, type GameState } from "../rules/state";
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
import { changeBetween, type StateChange } from "./turns";

/** What a scene draws besides the position, by the third type that it gives `BoardScene`. */
type HintsOf<Scene extends BoardScene> = Parameters<Scene["applyState"]>[2];

/**
 * A table whose board is one scene, as most are. The game writes `shellConfig`, `createScene`,
 * `describe` and `show`, and what a tap means: `guardTap`, then `play`.
 */
export abstract class BoardModule<
  State extends GameState,
  Scene extends BoardScene<State>,
> extends BaseGameModule<State> {
  scene: Scene | null = null;
  /** The board's cells for keyboard and screen reader, where `addTargets` has laid them. */
  targets: BoardTargets | null = null;
  private motions = 0;

  abstract createScene(): Scene;

  /** What the screen around the board says of a state: seats, status, tips, outcome. */
  abstract describe(): TablePresentation<State>;

  /**
   * Says in cells, dock and notices what the state means; the scene has it already. `before` is
   * what was shown until now, for whoever tells what has happened.
   */
  abstract show(state: State, change: StateChange, before: State | null): void;

  /** What the scene draws besides the position: who may play where, what is selected. */
  hintsFor(_state: State): HintsOf<Scene> {
    return undefined;
  }

  override presentation(): TablePresentation<State> {
    const isDelayed = () => this.isDelayed;
    const isBusy = () => this.isMoving() || (this.pending && !this.isLate);
    const shown = () => this.scene?.shownState?.moveSeq;
    return { ...this.describe(), isBusy, isDelayed, shown, spoken: this.spoken };
  }

  /** The first picture of a table has nothing before it that could still be told. */
  override isMoving(): boolean {
    const { scene } = this;
    return this.motions > 0 || (scene?.busy === true && scene.shownState !== null);
  }

  /** The board rests only after that, whatever else there is to see. */
  async awaitMotion(motion: Promise<unknown>): Promise<void> {
    this.motions += 1;
    try {
      await motion;
    } finally {
      this.motions -= 1;
      if (this.host && !this.isMoving()) this.onBoardRest();
    }
  }

  /** Lays the cells over the board, under an accessible name; `show` keeps them up to date. */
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

  /** Sends the move, and lets the scene show it until the answer comes. */
  play(move: GameMove, showPending?: (scene: Scene) => void): boolean {
    const { state } = this;
    const sent = this.send(move);
    if (sent) attempt(() => this.host?.haptic("light"));
    // On this device the answer may be there already.
    if (state && sent && this.scene && this.state === state) {
      this.scene.applyHints(this.hintsFor(state));
      showPending?.(this.scene);
      // Unless the answer comes first, which is then shown in its place.
      this.later(afterPaint, () => this.state === state && this.show(state, "repeated", state));
    }
    return sent;
  }

  /** After a selection or anything else of the table's own has changed: the position has not. */
  override repaint(): void {
    this.showHints();
    this.refreshPresentation();
  }

  createGame(parent: HTMLElement): Engine.Game {
    const { assetBase, sfxFiles, boardWidth, boardHeight } = this.cfg;
    const { match, onBoardFailure } = this.requireHost("createGame");
    this.scene = this.createScene();
    this.scene.onSettled = () => {
      if (!this.isMoving()) this.onBoardRest();
    };
    this.scene.onNext = () => this.host?.refreshPresentation();
    const onMotion = (event: Event) => void this.awaitMotion((event as CustomEvent).detail);
    if (this.root) this.listen(this.root, MOTION_EVENT, onMotion);
    this.scene.sounds = { base: assetBase ?? `/game-assets/${match.gameId}/`, files: sfxFiles };
    if (onBoardFailure) this.scene.onFirstDrawingFailed = onBoardFailure;
    return createBoardGame({ parent, scene: this.scene, width: boardWidth, height: boardHeight });
  }

  /** The last move has been seen: everything that waited for it is told. */
  onBoardRest(): void {
    if (this.owesEnd) {
      this.owesEnd = false;
      this.showHints();
    }
    settleUrgency(this);
    lateLayers.get()?.endOutdatedLine(this);
    this.refreshPresentation();
    if (this.state) this.standalone?.renderSurroundings(this.state);
    renderEnd(this);
  }

  /** How a state that arrives follows from the shown one. */
  changeTo(state: State, _meta: StateMeta): StateChange {
    return changeBetween(this.state, state);
  }

  handleState(state: State, meta: StateMeta): void {
    this.hold(state, this.changeTo(state, meta));
  }

  handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") {
      this.takeBackMove();
      this.refuse(event);
      return;
    }
    const ended = forfeitedState(this.state, event);
    if (ended) this.hold(ended, changeBetween(this.state, ended));
  }

  override onLockExpired(): void {
    this.showHints();
  }

  override onSettled(answer: IntentAnswer, detail?: ResyncOutcome): void {
    const lost = answer === "refused" || (answer === "uncertain" && detail !== "newer");
    if (lost) this.takeBackMove();
  }

  /** The sent move has come to nothing: shows the board as if it had never been made. */
  takeBackMove(): void {
    this.scene?.clearPending();
  }

  override cueSfx(key: string, volume: number): void {
    this.scene?.cue(key, volume);
  }

  private hold(state: State, change: StateChange): void {
    const before = this.state;
    this.state = state;
    // Some games end in the phase in which they were played.
    const isOver = state.phase === FINISHED_PHASE || (state.winner ?? null) !== null;
    // Before the game speaks of its last move, which nothing may cover.
    if (isOver && change !== "repeated") clearAllFeedback(this);
    const hints = this.hintsFor(state);
    if (change === "repeated") this.scene?.applyHints(hints);
    else this.scene?.applyState(state, change === "moved", hints);
    this.show(state, change, before);
    // An end is told of only when everything stands still, sparks included.
    if (isOver && change === "moved" && this.scene) void this.awaitMotion(this.scene.whenStill());
    lateLayers.get()?.endOutdatedLine(this);
    if (this.isMoving()) return;
    this.standalone?.renderSurroundings(state);
    renderEnd(this);
  }

  /** Draws the board and its dock anew; the screen around them stays. */
  showHints(): void {
    const { state } = this;
    if (!state) return;
    this.scene?.applyHints(this.hintsFor(state));
    this.show(state, "repeated", state);
  }
}
