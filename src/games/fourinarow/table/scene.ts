/*
 * Draws the board and animates it from one state to the next. `createBoard` makes the textures and
 * the hidden helper images; `renderState` then updates the discs that changed, lets the last one
 * fall, marks it and draws winning lines if there are some. Between states, the pointer brings up
 * a faint ghost disc at the landing cell, and a sent move keeps a stronger ghost until
 * `clearPending`. `landingRows`, `nextColor` and `interactive` are refreshed by `renderState` and
 * read by the ghost code.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre } from "@/runtime/grid/gridLayout";
import { cellAt, cellKey, type Spot, spotsOf } from "@/runtime/grid/spots";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { COLUMNS, linesThrough, type Place, ROWS } from "../board";
import type { FourInARowState } from "../rules";
import { colorOfPlayer, colorOnTurn, type DiscColor } from "./discs";
import { BOARD_HEIGHT, BOARD_WIDTH, CELL_SIZE, columnAt, DROP_START_Y, GRID } from "./layout";
import { paintBack, paintDisc, paintFront, paintLastDisc } from "./painting";
import type { WinningLines } from "./winningLines";

/** Only needed at the end of a game. */
const lines = lateModule(() => import("./winningLines"));

/** Back to front. Discs fall between the back and the panel with its holes. */
const DEPTHS = { back: 0, discs: 2, front: 3, ghost: 4, lastDisc: 4, line: 5 };

const SPOTS = spotsOf(ROWS, COLUMNS);
const GHOST = { scale: 0.9, hoverAlpha: 0.38, sentAlpha: 0.8 };
const FALL = { scale: 0.92, baseMs: 130, msPerRow: 48 };
const DROP_VOLUME = 0.55;

type Image = Engine.GameObjects.Image;

/** The hint passed with each state is whether the viewer may move. */
export class FourInARowScene extends BoardScene<FourInARowState, boolean> {
  /**
   * Holds the drawn discs by cell key; an entry's colour tells `setDisc` whether its image can
   * stay.
   */
  private readonly discs = new Map<string, { color: DiscColor; image: Image }>();
  private ghost!: Image;
  private lastDisc!: Image;
  private winningLines: WinningLines | null = null;
  /** Column of a move that isn't confirmed yet. */
  private pendingColumn: number | null = null;
  /**
   * Maps a playable column to the row where a disc would land; a column without a legal move has
   * no entry.
   */
  private landingRows = new Map<number, number>();
  /** The viewer may move now. */
  private interactive = false;
  private nextColor: DiscColor = "red";

  constructor(private readonly onColumnTap: (column: number) => void) {
    super("fourinarow-board");
  }

  /** Shows the disc where it will land until the move is confirmed. */
  showPending(column: number): void {
    if (!this.isReady) return;
    this.pendingColumn = column;
    this.showGhost(column, GHOST.sentAlpha);
  }

  override clearPending(): void {
    this.pendingColumn = null;
    // The ghost doesn't exist before `createBoard` has run, hence the optional call.
    this.ghost?.setVisible(false);
  }

  protected createBoard(): void {
    const layer = (key: string, paint: (context: CanvasRenderingContext2D) => void) =>
      this.add.image(
        BOARD_WIDTH / 2,
        BOARD_HEIGHT / 2,
        ensureCanvasTexture(this, key, BOARD_WIDTH, BOARD_HEIGHT, { paint }),
      );
    layer("four-back", paintBack).setDepth(DEPTHS.back);
    layer("four-front", paintFront).setDepth(DEPTHS.front);
    const cell = (key: string, paint: (context: CanvasRenderingContext2D) => void) =>
      ensureCanvasTexture(this, key, CELL_SIZE, CELL_SIZE, { paint });
    // Both disc textures must exist before the ghost below is created with the red one.
    for (const color of ["red", "gold"] as const) {
      cell(discTexture(color), (context) => paintDisc(context, color));
    }
    const hidden = (texture: string) => this.add.image(0, 0, texture).setVisible(false);
    this.lastDisc = hidden(cell("four-last", paintLastDisc)).setDepth(DEPTHS.lastDisc);
    this.ghost = hidden(discTexture("red")).setDepth(DEPTHS.ghost).setScale(GHOST.scale);
    bindBoardInput<number>(this, {
      hitTest: columnAt,
      onPreview: (column) => this.preview(column),
      onTap: this.onColumnTap,
    });
  }

  protected override renderHints(interactive = false): void {
    this.interactive = interactive;
  }

  protected async renderState(
    state: FourInARowState,
    animate: boolean,
    interactive?: boolean,
  ): Promise<void> {
    const { board, lastMove } = state;
    this.nextColor = colorOnTurn(state);
    this.landingRows = new Map(state.legalMoves.map(({ column, row }) => [column, row]));
    // An undefined hint becomes false through the default parameter, so the preview stays off.
    this.renderHints(interactive);
    this.clearPending();
    // Runs before `fall`, which needs the last disc's image to exist at its final place.
    for (const spot of SPOTS) {
      const player = cellAt(board, spot.row, spot.col);
      this.setDisc(spot, player === null ? null : colorOfPlayer(state, player));
    }
    this.lastDisc.setVisible(false);
    // Unchanged discs keep their images, so the fading from earlier lines must be taken back here.
    this.winningLines?.clear();
    // Marker and lines wait until the disc has landed; they are skipped if the scene closed during
    // the fall.
    if (animate && lastMove && !(await this.fall(spotOf(lastMove)))) return;
    if (lastMove) this.moveTo(this.lastDisc, spotOf(lastMove)).setVisible(true);
    if (state.winningCells.length > 1) this.drawLines(state, animate);
  }

  /** Returns false when the scene was closed meanwhile. */
  private fall(spot: Spot): Promise<boolean> {
    const { image } = this.discs.get(cellKey(spot))!;
    this.playSfx("sfx-drop", DROP_VOLUME);
    // Remembers the final height before the image is lifted, since the tween has to return there.
    const { y } = image;
    image.setY(DROP_START_Y).setScale(FALL.scale);
    // Deeper falls take longer: 130 ms for row 0, 130 + 5 × 48 = 370 ms for the bottom row 5.
    const ms = FALL.baseMs + FALL.msPerRow * spot.row;
    return tweenTo(this, image, { y, scale: 1 }, { ms, ease: "Bounce.easeOut" });
  }

  /** Shows where a disc would land. Keeps the preview of an unconfirmed move. */
  private preview(column: number | null): void {
    if (this.pendingColumn !== null) return;
    const open = column !== null && this.interactive && this.landingRows.has(column);
    if (open) this.showGhost(column, GHOST.hoverAlpha);
    else this.ghost.setVisible(false);
  }

  private showGhost(column: number, alpha: number): void {
    const row = this.landingRows.get(column);
    this.moveTo(this.ghost, { row: row ?? 0, col: column });
    // Without a landing row only the column is known, so the ghost waits in the strip above the
    // grid.
    if (row === undefined) this.ghost.setY(DROP_START_Y);
    this.ghost.setTexture(discTexture(this.nextColor)).setAlpha(alpha).setVisible(true);
  }

  private setDisc(spot: Spot, color: DiscColor | null): void {
    const key = cellKey(spot);
    const drawn = this.discs.get(key);
    // An empty cell that stays empty compares null with null and returns here too.
    if ((drawn?.color ?? null) === color) return;
    drawn?.image.destroy();
    this.discs.delete(key);
    if (!color) return;
    const image = this.moveTo(this.add.image(0, 0, discTexture(color)), spot);
    this.discs.set(key, { color, image: image.setDepth(DEPTHS.discs) });
  }

  private drawLines({ board, lastMove, winningCells }: FourInARowState, animate: boolean): void {
    // `winningCells` only holds one line, but the last disc may complete several.
    const made = lastMove ? linesThrough(board, lastMove, lastMove.player) : [];
    // Falls back to the line in the state if there is no last move or no line was found through
    // it.
    const shown = (made.length > 0 ? made : [winningCells]).map((line) => line.map(spotOf));
    lines.use(({ createWinningLines }) => {
      // The scene may have been closed while the module loaded.
      if (!this.sys.game) return;
      this.winningLines ??= createWinningLines(this, DEPTHS.line);
      // Copied when the module is ready, so the map holds the images drawn at that moment, not
      // those at the call.
      const discs = new Map([...this.discs].map(([key, { image }]) => [key, image]));
      this.winningLines.show(shown, lastMove && spotOf(lastMove), discs, animate);
    });
  }

  private moveTo(image: Image, spot: Spot): Image {
    const { x, y } = cellCentre(GRID, spot);
    return image.setPosition(x, y);
  }
}

const discTexture = (color: DiscColor) => `four-${color}`;

const spotOf = ({ row, column }: Place): Spot => ({ row, col: column });
