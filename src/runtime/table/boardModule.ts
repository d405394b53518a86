import type { GameEvent, IntentAnswer, ResyncOutcome } from "../contract";
import type { Engine } from "../engine/engine";
import type { GameState } from "../rules/state";
import { createBoardGame } from "../scene/boardGame";
import type { BoardScene } from "../scene/boardScene";
import { BaseGameModule } from "./baseGameModule";
import { forfeitedState } from "./results";

/** A table whose board is one scene, as most are. The game writes the scene and `show`. */
export abstract class BoardModule<
  State extends GameState,
  Scene extends BoardScene<State>,
> extends BaseGameModule<State> {
  scene: Scene | null = null;

  abstract createScene(): Scene;
  /** Draws `this.state`, on the board and around it; `animate` when it is one move further. */
  abstract show(state: State, animate: boolean): void;

  createGame(parent: HTMLElement): Engine.Game {
    const { assetBase, sfxFiles, boardWidth, boardHeight } = this.cfg;
    this.scene = this.createScene();
    this.scene.sounds = { base: assetBase, files: sfxFiles };
    return createBoardGame({ parent, scene: this.scene, width: boardWidth, height: boardHeight });
  }

  handleState(state: State): void {
    const animate = this.justMoved(state);
    this.state = state;
    this.show(state, animate);
  }

  handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") {
      this.scene?.clearPending();
      this.refuse(event);
      return;
    }
    const ended = forfeitedState(this.state, event);
    if (!ended) return;
    this.state = ended;
    this.show(ended, false);
  }

  override onSettled(answer: IntentAnswer, detail?: ResyncOutcome): void {
    const lost = answer === "refused" || (answer === "uncertain" && detail !== "newer");
    if (lost) this.scene?.clearPending();
  }

  override cueSfx(key: string, volume: number): void {
    this.scene?.cue(key, volume);
  }
}
