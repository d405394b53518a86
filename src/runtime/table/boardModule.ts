import type { GameEvent, IntentAnswer, ResyncOutcome } from "../contract";
import type { Engine } from "../engine/engine";
import type { GameMove, GameState } from "../rules/state";
import { createBoardGame } from "../scene/boardGame";
import type { BoardScene } from "../scene/boardScene";
import { BoardTargets } from "../scene/boardTargets";
import { BaseGameModule } from "./baseGameModule";
import type { StandaloneParts } from "./dress";
import { forfeitedState, renderPosition } from "./results";

/** A table whose board is one scene, as most are. The game writes the scene and `show`. */
export abstract class BoardModule<
  State extends GameState,
  Scene extends BoardScene<State>,
> extends BaseGameModule<State> {
  scene: Scene | null = null;
  /** The board's cells for keyboard and screen reader, where `addTargets` has laid them. */
  targets: BoardTargets | null = null;

  abstract createScene(): Scene;
  /** Draws `this.state` and what the board says of it; `animate` when it is one move further. */
  abstract show(state: State, animate: boolean): void;

  /** What the table says where no shell surrounds it. */
  standaloneParts(_state: State): StandaloneParts {
    return {};
  }

  /** Lays the cells over the board, under an accessible name; `show` keeps them up to date. */
  addTargets(labelKey: string, onActivate: (row: number, col: number) => void): void {
    if (!this.els.board || !this.host) return;
    const { boardWidth: width, boardHeight: height } = this.cfg;
    const label = this.host.t(labelKey);
    this.targets = new BoardTargets(this.els.board, { width, height, label, onActivate });
  }

  /** Sends the move, and lets the scene show it until the answer comes. */
  play(move: GameMove, showPending: (scene: Scene) => void): void {
    const { state } = this;
    const sent = this.send(move);
    // On this device the answer may be there already.
    if (sent && this.scene && this.state === state) showPending(this.scene);
  }

  createGame(parent: HTMLElement): Engine.Game {
    const { assetBase, sfxFiles, boardWidth, boardHeight } = this.cfg;
    const { gameId } = this.requireHost("createGame").match;
    this.scene = this.createScene();
    this.scene.onSettled = () => this.refreshPresentation();
    this.scene.sounds = { base: assetBase ?? `/game-assets/${gameId}/`, files: sfxFiles };
    return createBoardGame({ parent, scene: this.scene, width: boardWidth, height: boardHeight });
  }

  handleState(state: State): void {
    this.hold(state, this.justMoved(state));
  }

  handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") {
      this.scene?.clearPending();
      this.refuse(event);
      return;
    }
    const ended = forfeitedState(this.state, event);
    if (ended) this.hold(ended, false);
  }

  override onSettled(answer: IntentAnswer, detail?: ResyncOutcome): void {
    const lost = answer === "refused" || (answer === "uncertain" && detail !== "newer");
    if (lost) this.scene?.clearPending();
  }

  override cueSfx(key: string, volume: number): void {
    this.scene?.cue(key, volume);
  }

  private hold(state: State, animate: boolean): void {
    this.state = state;
    this.show(state, animate);
    renderPosition(this, state, (shown) => this.standaloneParts(shown));
  }
}
