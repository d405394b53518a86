/*
 * Implements a small but complete game on the real runtime, for testing the board without the
 * rules of a real game. A press on the canvas or an activated board target becomes a cell number
 * from 0 to 8, and `MarkTable` sends it as a move. The marks aren't drawn at that point: they
 * appear when a new state arrives and is passed to the scene and the targets.
 */
import type { GameEvent, GamePackage, ShellConfig } from "../../src/runtime/contract";
import { createBoardGame } from "../../src/runtime/engine/boardGame";
import { GameEngine } from "../../src/runtime/engine/engine";
import type { GameState } from "../../src/runtime/rules/state";
import { BoardScene } from "../../src/runtime/scene/boardScene";
import { BoardTargets } from "../../src/runtime/scene/boardTargets";
import { ensureCanvasTexture } from "../../src/runtime/scene/canvasTexture";
import { bindPressCommit } from "../../src/runtime/scene/pressCommit";
import { BaseGameModule } from "../../src/runtime/table/baseGameModule";
import { hexColorToInt, seatColors, seatDarkColors } from "../../src/runtime/tokens";

/** A minimal game for tests: nine cells, and a press marks one. */
export interface MarkState extends GameState {
  marked: number[];
}

const SIZE = 300;
const CELL = SIZE / 3;
const ASSETS = "/game-assets/mark/";
const SOUNDS = { "sfx-mark": "mark.wav", "sfx-win": "win.wav" };

export class MarkScene extends BoardScene<MarkState> {
  frames = 0;
  /** Keeps the engine's render loop at full speed, for comparison. */
  restless = false;
  /**
   * Does nothing until `createGame` connects it to the table.
   */
  onCell: (cell: number) => void = () => {};
  private marks!: ReturnType<MarkScene["add"]["container"]>;

  constructor() {
    super("mark-board");
  }

  /**
   * Tells the engine whether the picture is at rest. `restless` makes the answer false all the
   * time.
   */
  isStill(): boolean {
    return !this.restless;
  }

  protected createBoard(): void {
    const lines = this.add.graphics().lineStyle(3, hexColorToInt("#d7b978"));
    for (const at of [CELL, 2 * CELL]) {
      lines.lineBetween(at, 10, at, SIZE - 10).lineBetween(10, at, SIZE - 10, at);
    }
    ensureCanvasTexture(this, "mark", 80, 80, {
      draw: (graphics) => graphics.fillStyle(hexColorToInt("#65e1b1")).fillCircle(40, 40, 32),
    });
    this.marks = this.add.container(0, 0);
    const press = bindPressCommit<number>(this, {
      // Cells count along the rows. A press at x 250, y 120 lies in row 1, column 2, which gives
      // cell 5.
      hitTest: ({ x, y }) => Math.floor(y / CELL) * 3 + Math.floor(x / CELL),
      onCommit: (cell) => this.onCell(cell),
    });
    // Releases the press handling when the scene shuts down.
    this.events.once(GameEngine.Scenes.Events.SHUTDOWN, press.dispose);
    // Counts the frames actually rendered, so a test can compare a resting board with a restless
    // one.
    this.game.events.on(GameEngine.Core.Events.POST_RENDER, () => {
      this.frames += 1;
    });
  }

  protected renderState(state: MarkState): void {
    // The marks are rebuilt from the state each time. `true` also destroys the old images, which
    // would otherwise pile up.
    this.marks.removeAll(true);
    for (const cell of state.marked) {
      // The half moves the mark to the middle of its cell: cell 5 is drawn at x 250, y 150.
      const [x, y] = [((cell % 3) + 0.5) * CELL, (Math.floor(cell / 3) + 0.5) * CELL];
      this.marks.add(this.add.image(x, y, "mark"));
    }
  }
}

export class MarkTable extends BaseGameModule<MarkState> {
  readonly scene = new MarkScene();
  private targets!: BoardTargets;

  shellConfig(): ShellConfig {
    return {
      boardWidth: SIZE,
      boardHeight: SIZE,
      boardLabelKey: "ui.board",
      assetBase: ASSETS,
      sfxFiles: SOUNDS,
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
    };
  }

  createGame(parent: HTMLElement) {
    // Connected before the game is created, so no press can meet the empty handler.
    this.scene.onCell = (cell) => this.mark(cell);
    this.scene.sounds = { base: ASSETS, files: SOUNDS };
    return createBoardGame({ parent, scene: this.scene, width: SIZE, height: SIZE });
  }

  override afterLayout(): void {
    this.targets = new BoardTargets(this.els.board!, {
      label: "The board",
      width: SIZE,
      height: SIZE,
      // Gives the same numbering as the scene's `hitTest`, so both ways of playing send the same
      // move.
      onActivate: (row, col) => this.mark(row * 3 + col),
    });
  }

  handleState(state: MarkState): void {
    // `mark` reads this field, so a press before the first state sends nothing.
    this.state = state;
    this.scene.applyState(state);
    this.targets.update(
      Array.from({ length: 9 }, (_, cell) => {
        const [row, col] = [Math.floor(cell / 3), cell % 3];
        // Targets are placed by their top left corner, unlike the marks: cell 5 starts at x 200, y
        // 100.
        const place = { x: col * CELL, y: row * CELL, width: CELL, height: CELL };
        const marked = state.marked.includes(cell);
        return { row, col, ...place, label: `${marked ? "●" : "○"} ${cell}`, available: !marked };
      }),
    );
  }

  handleEvent(event: GameEvent): void {
    this.refuse(event);
  }

  private mark(cell: number): void {
    if (this.state && this.guardTap(this.state)) this.send({ type: "mark", cell });
  }
}

export default {
  gameId: "mark",
  // Each table gets its own module, and with it its own scene and frame count.
  createModule: () => new MarkTable(),
  translations: { fa: {}, en: {} },
} satisfies GamePackage;
