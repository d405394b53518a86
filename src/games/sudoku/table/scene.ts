/*
 * Renders the board and animates moves on top of it. Each new state is first drawn in its final
 * form, and only then may effects for the last move start, without anything waiting for them.
 * Digits and notes are images that are kept in maps and replaced only when they change, while the
 * highlights are graphics layers that are cleared and redrawn. The private view passes through the
 * same drawing steps as the state, so a selection or a pending digit can be shown without a new
 * move. Animations that outlast a state check whether they still apply before they clean up.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { paintText } from "@/runtime/scene/floatText";
import { isMotionReduced, ONE_FRAME_MS, tweenTo, wait } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { hexColorToInt } from "@/runtime/tokens";
import { BOX, boxOf, type Fill, indexOf, SPOTS, type UnitKind, unitCells } from "../board";
import { type Notes, notesAt } from "../notes";
import { pointsOf, type SudokuLastMove, type SudokuState } from "../state";
import { type DigitInk, SEAT_INKS, WRONG_INK } from "./inks";
import { BOARD_SIZE, CELL_SIZE, GRID } from "./layout";
import { paintDigit, paintGrid } from "./painting";
import { SWEEP, type SweepCell, sweepCells, sweepLight, sweepSpan } from "./sweep";

/** Input and notes that only this device's player sees. */
export interface PrivateView {
  selected: Spot | null;
  notes: Notes;
  /** A digit to highlight everywhere, or null. */
  peeked: number | null;
  /** The digit that was sent and not checked yet. */
  checking: Fill | null;
}

/** From back to front. */
const DEPTHS = {
  grid: 0,
  wash: 1,
  last: 1.5,
  selection: 2,
  flash: 3,
  digits: 4,
  wrong: 6,
  float: 7,
};
const PEEK = hexColorToInt("#ffd76a");
const WHITE = 0xffffff;
const POP = { from: 0.4, ms: 240, ease: "Back.easeOut" };
/**
 * The `stillMs` times here and in FLOAT replace the animation when reduced motion is on.
 */
const FLASH = { alpha: 0.42, bump: 0.16, bumpMs: 220, stillMs: 900 };
const SHAKE = { by: 5, times: 3, ms: 420 };
const WRONG = { holdMs: 620, fadeMs: 260 };
/**
 * `below` takes a label from the top edge of a cell to 48 units under its bottom edge: 56 + 48 =
 * 104.
 */
const FLOAT = { rise: 22, ms: 760, stillMs: 700, below: CELL_SIZE + 48 };

/** Notes keep this distance from the grid lines. */
const NOTE_EDGE = 4;
/**
 * The space for one note: (56 - 2 * 4) / 3 = 16.
 */
const NOTE_PITCH = (CELL_SIZE - 2 * NOTE_EDGE) / BOX;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

/**
 * `look` is the texture key, such as `sud-seat0-7`. Comparing it shows whether the digit or its
 * ink has changed.
 */
interface WrittenDigit {
  look: string;
  image: Image;
}

/** States are rendered immediately; animations never delay the next move. */
export class SudokuScene extends BoardScene<SudokuState, PrivateView> {
  /** `digits` is keyed by cell, `notes` by cell and digit. */
  private readonly digits = new Map<string, WrittenDigit>();
  private readonly notes = new Map<string, Image>();
  private wash!: Graphics;
  private last!: Graphics;
  private selection!: Graphics;
  private flash!: Graphics;
  /** The progress of the running highlight animation, or null. */
  private sweep: { ms: number } | null = null;
  private state: SudokuState | null = null;

  constructor(
    private readonly onCellTap: (spot: Spot) => void,
    private readonly digitText: (digit: number) => string,
  ) {
    super("sudoku-board");
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const grid = ensureCanvasTexture(this, "sud-grid", BOARD_SIZE, BOARD_SIZE, {
      paint: paintGrid,
    });
    this.add.image(half, half, grid).setDepth(DEPTHS.grid);
    // Each highlight has a layer of its own, so it can be cleared without redrawing the others.
    this.wash = this.add.graphics().setDepth(DEPTHS.wash);
    this.last = this.add.graphics().setDepth(DEPTHS.last);
    this.selection = this.add.graphics().setDepth(DEPTHS.selection);
    this.flash = this.add.graphics().setDepth(DEPTHS.flash);
    bindPressCommit<Spot>(this, {
      hitTest: (point) => cellAtPoint(GRID, point),
      onCommit: this.onCellTap,
    });
  }

  protected renderState(state: SudokuState, animate: boolean, view: PrivateView): void {
    // Must be set before `renderHints`, which gets only the view and reads the state from this
    // field.
    this.state = state;
    this.renderHints(view);
    this.renderLastMove(state);
    const { lastMove } = state;
    // The board is already complete here, so leaving out the animation loses no information.
    if (!animate || !lastMove) return;
    if (lastMove.correct) this.celebrate(lastMove, seatOf(state, lastMove.player));
    else void this.showWrongDigit(lastMove);
  }

  protected override renderHints(view: PrivateView): void {
    const { state } = this;
    // Before the first state there is nothing to draw on.
    if (!state) return;
    const { checking } = view;
    for (const spot of SPOTS) {
      const digit = cellAt(state.board, spot.row, spot.col);
      const owner = cellAt(state.owners, spot.row, spot.col);
      // The pending digit shows only while the cell is empty. Once the board holds a digit there,
      // that one wins, even if `checking` is still set.
      const isPending = digit === null && checking && indexOf(checking) === indexOf(spot);
      if (isPending) this.write(spot, checking.digit, "pending");
      else this.write(spot, digit, owner === null ? "given" : inkOf(seatOf(state, owner)));
    }
    this.renderNotes(state, view);
    this.renderWash(state, view);
    this.renderSelection(state, view.selected);
  }

  /** Replaces the digit's image if it has changed. */
  private write(spot: Spot, digit: number | null, ink: DigitInk): void {
    const key = cellKey(spot);
    const written = this.digits.get(key);
    const look = digit === null ? "" : this.digitTexture(digit, ink);
    // An empty cell has no entry and counts as "", so an empty cell that stays empty also ends
    // here.
    if ((written?.look ?? "") === look) return;
    if (written) {
      // Tweens are stopped first, because a running pop would otherwise keep changing a destroyed
      // image.
      this.tweens.killTweensOf(written.image);
      written.image.destroy();
      this.digits.delete(key);
    }
    if (!look) return;
    const { x, y } = cellCentre(GRID, spot);
    const image = this.add.image(x, y, look).setDepth(DEPTHS.digits);
    this.digits.set(key, { look, image });
  }

  private digitTexture(digit: number, ink: DigitInk): string {
    const size = ink === "note" ? CELL_SIZE / BOX : CELL_SIZE;
    // The key holds ink and digit, so cells with the same digit and ink share one texture.
    return ensureCanvasTexture(this, `sud-${ink}-${digit}`, size, size, {
      paint: (context) => paintDigit(context, this.digitText(digit), ink),
    });
  }

  /**
   * Compares the wanted notes with the existing images, then removes and adds only the difference.
   * Unchanged notes keep their images.
   */
  private renderNotes({ board }: SudokuState, { notes, checking }: PrivateView): void {
    const wanted = new Map<string, Spot & { digit: number }>();
    // `index` is also used for `notes` and compared with `indexOf`, so SPOTS must be in that same
    // order.
    for (const [index, spot] of SPOTS.entries()) {
      const isFree = cellAt(board, spot.row, spot.col) === null;
      // The notes in the cell being checked give way to the pending digit.
      if (!isFree || (checking && indexOf(checking) === index)) continue;
      for (const digit of notesAt(notes[index]!))
        wanted.set(`${index}-${digit}`, { ...spot, digit });
    }
    for (const [key, image] of this.notes) {
      if (wanted.has(key)) continue;
      image.destroy();
      this.notes.delete(key);
    }
    for (const [key, { digit, ...spot }] of wanted) {
      if (this.notes.has(key)) continue;
      const { x, y } = cellRect(GRID, spot);
      // Gives the centre of a third of the cell. Digit 6 has column 2 and row 1, so it is placed 4
      // + 16 * 2.5 = 44 across and 4 + 16 * 1.5 = 28 down.
      const placeOf = (third: number) => NOTE_EDGE + NOTE_PITCH * (third + 0.5);
      const across = x + placeOf((digit - 1) % BOX);
      const down = y + placeOf(Math.floor((digit - 1) / BOX));
      const image = this.add.image(across, down, this.digitTexture(digit, "note"));
      this.notes.set(key, image.setDepth(DEPTHS.digits));
    }
  }

  /** Highlights the selected cell's row, column and box, and all cells with the `peeked` digit. */
  private renderWash({ board }: SudokuState, { selected, peeked }: PrivateView): void {
    this.wash.clear();
    if (selected) {
      const { row, col } = selected;
      // The keys must be the names of the unit kinds, as they are passed to `unitCells`. The units
      // overlap, so the selected cell is tinted three times and stands out slightly.
      const units = { row, col, box: boxOf(row, col) };
      for (const kind of Object.keys(units) as UnitKind[]) {
        for (const spot of unitCells(kind, units[kind])) fillCell(this.wash, spot, WHITE, 0.05);
      }
    }
    for (const spot of SPOTS) {
      const isPeeked = peeked !== null && cellAt(board, spot.row, spot.col) === peeked;
      if (isPeeked) fillCell(this.wash, spot, PEEK, 0.13);
    }
  }

  private renderSelection(state: SudokuState, selected: Spot | null): void {
    this.selection.clear();
    if (!selected) return;
    // After the end of the game no one is on turn, and the first seat's colour is used.
    const ink = inkNumber(state.turn === null ? 0 : seatOf(state, state.turn));
    const { x, y } = cellRect(GRID, selected);
    fillCell(this.selection, selected, ink, 0.14);
    this.selection.lineStyle(3, ink, 0.95);
    // The line is 3 wide and centred on its path, so an inset of 1.5 keeps it within the cell.
    this.selection.strokeRect(x + 1.5, y + 1.5, CELL_SIZE - 3, CELL_SIZE - 3);
  }

  private renderLastMove(state: SudokuState): void {
    this.last.clear();
    const { lastMove } = state;
    if (!lastMove) return;
    const { x, y } = cellRect(GRID, lastMove);
    if (lastMove.correct) this.last.lineStyle(2, inkNumber(seatOf(state, lastMove.player)), 0.75);
    else this.last.lineStyle(2, hexColorToInt(WRONG_INK), 0.85);
    this.last.strokeRoundedRect(x + 4, y + 4, CELL_SIZE - 8, CELL_SIZE - 8, 7);
  }

  private celebrate(move: SudokuLastMove, seat: number): void {
    // `renderHints` has already created this image. It starts small and grows back to full size.
    const image = this.digits.get(cellKey(move))?.image;
    if (image) {
      image.setScale(POP.from);
      void tweenTo(this, image, { scale: 1 }, POP);
    }
    this.playSfx("sfx-place", 0.5);
    // A move with `standIn` set pops and sounds like any other but shows no points.
    if (!move.standIn) void this.floatPoints(move, pointsOf(move), seat);
    if (move.units.length > 0) {
      // Sound and light run side by side and use the same delay, so they start together.
      void this.soundUnit();
      void this.sweepUnits(move, move.units, inkNumber(seat));
    }
  }

  private async soundUnit(): Promise<void> {
    if (await wait(this, SWEEP.delayMs)) this.playSfx("sfx-unit", 0.5);
  }

  /** Animates a highlight from the placed digit across the completed units. */
  private async sweepUnits(placed: Spot, units: readonly UnitKind[], ink: number): Promise<void> {
    // Ends a sweep that is still running, as both would draw on the same layer and scale the same
    // digits.
    this.endSweep();
    const cells = sweepCells(placed, units);
    // The tween raises `ms` linearly over the same number of milliseconds, so it reads as the
    // elapsed time. The object also identifies this sweep.
    const clock = { ms: 0 };
    this.sweep = clock;
    if (isMotionReduced(this)) {
      // With reduced motion, all cells light up at once at a steady 0.42 * 0.6 = 0.252 and no
      // digit changes size.
      for (const spot of cells) fillCell(this.flash, spot, ink, FLASH.alpha * 0.6);
      await wait(this, FLASH.stillMs);
    } else {
      const ms = sweepSpan(cells);
      const onFrame = () => this.drawSweep(cells, placed, clock.ms, ink);
      const motion = { ms, delay: SWEEP.delayMs, ease: "Linear", onFrame };
      await tweenTo(this, clock, { ms }, motion);
    }
    // A later move may have started another sweep during the wait. Then `this.sweep` is a
    // different object, and clearing would wipe out the new highlight.
    if (this.sweep === clock && this.isReady) this.endSweep();
  }

  private drawSweep(cells: readonly SweepCell[], placed: Spot, ms: number, ink: number): void {
    this.flash.clear();
    for (const cell of cells) {
      // Negative until the sweep reaches this cell at its time `at`.
      const since = ms - cell.at;
      const light = sweepLight(since);
      if (light > 0) fillCell(this.flash, cell, ink, FLASH.alpha * light);
      // The placed digit is lit but not scaled here, since its pop animation controls its scale.
      if (indexOf(cell) === indexOf(placed)) continue;
      const isBumping = since > 0 && since < FLASH.bumpMs;
      // Half a sine wave: the scale goes from 1 to 1.16 after 110 ms and is back at 1 after 220
      // ms.
      const bump = isBumping ? Math.sin((Math.PI * since) / FLASH.bumpMs) : 0;
      this.digits.get(cellKey(cell))?.image.setScale(1 + FLASH.bump * bump);
    }
  }

  private endSweep(): void {
    if (!this.sweep) return;
    this.tweens.killTweensOf(this.sweep);
    this.sweep = null;
    this.flash.clear();
    for (const { image } of this.digits.values()) {
      // An interrupted sweep can leave digits enlarged, so they are reset. A digit with its own
      // tween, such as one that is popping in, is left to finish.
      if (!this.tweens.isTweening(image)) image.setScale(1);
    }
  }

  /** Shakes a wrong digit, then removes it. */
  private async showWrongDigit({ digit, ...spot }: SudokuLastMove): Promise<void> {
    this.playSfx("sfx-error", 0.55);
    const { x, y } = cellCentre(GRID, spot);
    // This image is not in `digits`, so rendering another state neither replaces nor removes it;
    // this method has to destroy it.
    const image = this.add.image(x, y, this.digitTexture(digit, "wrong")).setDepth(DEPTHS.wrong);
    const onFrame = (share: number) => {
      // Three full swings of 5 units to each side. At a share of 1 the sine is 0 again, so the
      // digit ends at its original place.
      image.x = x + SHAKE.by * Math.sin(share * SHAKE.times * 2 * Math.PI);
    };
    void tweenTo(this, { share: 0 }, { share: 1 }, { ms: SHAKE.ms, ease: "Linear", onFrame });
    // The shake takes 420 ms of these 620, so the digit rests briefly before it fades.
    if (!(await wait(this, WRONG.holdMs))) return;
    if (await tweenTo(this, image, { alpha: 0 }, { ms: WRONG.fadeMs })) image.destroy();
  }

  private async floatPoints(spot: Spot, points: number, seat: number): Promise<void> {
    if (!(await wait(this, ONE_FRAME_MS))) return;
    const { x } = cellCentre(GRID, spot);
    // Above the first row, the edge of the board would cut the points off.
    const y = cellRect(GRID, spot).y + (spot.row === 0 ? FLOAT.below : 0);
    const isMore = points > 1;
    // The two invisible characters isolate the text as left-to-right, which keeps the plus sign
    // before the number in right-to-left languages.
    const text = `\u2066+${this.digitText(points)}\u2069`;
    const look = paintText(this, text, isMore ? 30 : 24, SEAT_INKS[seat as 0 | 1].color);
    const label = this.add
      .image(x, y + 6, look)
      .setOrigin(0.5, 1)
      .setDepth(DEPTHS.float);
    // Fades slowly at first, so that the text remains readable.
    const onFrame = (share: number) => void label.setAlpha(1 - share ** 3);
    // More than one point is shown larger and waits for the sweep's delay, so it appears to rise
    // along with the highlight.
    const motion = { ms: FLOAT.ms, delay: isMore ? SWEEP.delayMs : 0, onFrame };
    const isGone = isMotionReduced(this)
      ? await wait(this, FLOAT.stillMs)
      : await tweenTo(this, label, { y: label.y - FLOAT.rise }, motion);
    if (isGone) label.destroy();
  }
}

function fillCell(graphics: Graphics, spot: Spot, color: number, alpha: number): void {
  const { x, y, width, height } = cellRect(GRID, spot);
  graphics.fillStyle(color, alpha).fillRect(x, y, width, height);
}

/**
 * For a player who isn't in the list, `indexOf` gives -1, which becomes seat 0.
 */
const seatOf = ({ players }: SudokuState, player: number) => Math.max(0, players.indexOf(player));
/**
 * Any seat other than 1 gets the first seat's ink, so the lookup can't miss.
 */
const inkOf = (seat: number): DigitInk => (seat === 1 ? "seat1" : "seat0");
const inkNumber = (seat: number) => hexColorToInt(SEAT_INKS[seat === 1 ? 1 : 0].color);
