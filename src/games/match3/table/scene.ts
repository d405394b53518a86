/*
 * Draws the match-3 board and animates what a new state brings. A state enters through
 * `renderState`, which either places the gems at once or plays the last move: the swap, each
 * cascade step in turn, then a new deal if there was one, and finally `rest`, which sets
 * everything from the state. Input goes the other way, from strokes to the handlers, whose owner
 * can answer with `preview` or `refuse`. The animations share `gems`, indexed by cell, and
 * `kinds`, keyed by sprite. Each awaited animation yields a boolean, and a false one ends the move
 * before `rest`.
 */
import { whenIdle } from "@/core/defer/whenIdle";
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, type Point } from "@/runtime/grid/gridLayout";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burstAll, paintSparks } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { floatText, prepareFloatText } from "@/runtime/scene/floatText";
import { isMotionReduced, tweenTo, wait } from "@/runtime/scene/motion";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import {
  type Board,
  CELLS,
  COLUMNS,
  cellOf,
  columnOf,
  GEM_POINTS,
  rowOf,
  type Swap,
} from "../board";
import type { CascadeStep } from "../cascade";
import { GEMS } from "../gems";
import type { Match3LastMove, Match3State } from "../state";
import { frameSelected, frameSwapped, lightCells } from "./cellFrames";
import { BOARD_SIZE, CELL, centreOf, GRID } from "./layout";
import { paintBoard, paintGem } from "./painting";
import { bindStrokes } from "./strokes";

/**
 * The scene reports strokes and asks for texts through these; it does not judge whether a swap is
 * legal.
 */
export interface BoardHandlers {
  onTap(cell: number): void;
  /** A gem was dragged towards its neighbour. */
  onSwap(from: number, to: number): void;
  /** Text for the points of one cascade step. */
  pointsText(points: number, multiplier: number): string;
}

/** From back to front. */
const DEPTHS = { board: 0, marks: 1, light: 2, gems: 3, held: 4, sparks: 5, points: 6 };

const SHARDS = { depth: DEPTHS.sparks, count: 5, reach: 44, ms: 400, size: 13, fall: 16 };
const SWAP = { ms: 180, ease: "Sine.easeInOut" };
/**
 * `share` is the part of the distance between the two centres that each gem travels. The other
 * values go to the tween, where `yoyo` brings the gem back.
 */
const NUDGE = { share: 0.3, ms: 140, ease: "Sine.easeOut", yoyo: true };
/** Highlights a line that formed in a cascade, so that players see what is cleared. */
const SIGHT = { ms: 200, scale: 1.12, ease: "Sine.easeOut" };
const CLEAR = { ms: 140, scale: 0.35, ease: "Sine.easeIn" };
const FALL = { ms: 180, ease: "Cubic.easeOut" };
/**
 * `stagger` is the extra delay for each diagonal. On seven by seven cells the last corner starts
 * 12 × 14 = 168 ms after the first.
 */
const DEAL = { waitMs: 260, outMs: 180, inMs: 240, stagger: 14 };
const PRESS_SCALE = 1.06;
const VOLUMES = { swap: 0.42, match: 0.45 };
/** The pitch rises with each cascade step. */
const CENTS_PER_STEP = 150;
/**
 * Reached at index 6, the seventh step (6 × 150 = 900); an eighth step keeps the same pitch.
 */
const MAX_CENTS = 900;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

/** The hint is the selected cell. */
export class Match3Scene extends BoardScene<Match3State, number | null> {
  /** Queued states must be animated too, or their new gems would appear out of nowhere. */
  protected override readonly animatesEveryState = true;
  /** The gem on each cell. Gems change places in this array as they move. */
  private gems: Image[] = [];
  /**
   * Keyed by sprite and not by cell, so a gem keeps its kind when it changes places in `gems`.
   */
  private readonly kinds = new Map<Image, number>();
  /**
   * Separate from `light`, which is cleared and faded during a move while these frames stay.
   */
  private marks!: Graphics;
  private light!: Graphics;
  private selected: number | null = null;
  /**
   * The cell being held, independent of `selected`: both enlarge their gem, but only the selected
   * one gets a frame.
   */
  private pressed: number | null = null;
  /** The player's own swap, shown before it is confirmed. */
  private previewed: (Swap & { arrival: Promise<boolean> }) | null = null;

  constructor(readonly handlers: BoardHandlers) {
    super("match3-board");
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const base = ensureCanvasTexture(this, "match3-base", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(half, half, base).setDepth(DEPTHS.board);
    this.marks = this.add.graphics().setDepth(DEPTHS.marks);
    this.light = this.add.graphics().setDepth(DEPTHS.light);
    // One sprite for each cell, hidden and with kind 0 as a placeholder until `place` gives it a
    // real kind and shows it. Later gems reuse these sprites.
    this.gems = Array.from({ length: CELLS }, (_, cell) => {
      const { x, y } = centreOf(cell);
      return this.add.image(x, y, this.gemTexture(0)).setDepth(DEPTHS.gems).setVisible(false);
    });
    paintSparks(this);
    // Prepares the texts while the player looks for the first swap.
    for (const multiplier of [1, 2, 3]) {
      for (const gems of [3, 4]) whenIdle(() => this.preparePoints(gems, multiplier));
    }
    bindStrokes(this, {
      cellAt: (point) => {
        // The test is on the spot object and not on the cell number, so cell 0 is not mistaken for
        // a miss.
        const spot = cellAtPoint(GRID, point);
        return spot && cellOf(spot);
      },
      onHold: (cell) => {
        // Stored even when `drawSelection` may not draw at the moment, so that the next drawing
        // uses it.
        this.pressed = cell;
        this.drawSelection();
      },
      onTap: this.handlers.onTap,
      onSwap: this.handlers.onSwap,
    });
  }

  private preparePoints(gems: number, multiplier: number): void {
    const text = this.handlers.pointsText(gems * GEM_POINTS * multiplier, multiplier);
    // An idle callback can run after the scene has ended, so the scene must still be open here.
    if (isOpen(this)) prepareFloatText(this, text, pointsLook(multiplier));
  }

  /** The displayed kind, also during an animation. */
  kindAt(cell: number): number {
    // Goes from cell to sprite to kind. `dropGems` reassigns both before a gem's tween starts, so
    // a cell already reports the gem that is still falling towards it.
    return this.kinds.get(this.gems[cell]!)!;
  }

  private gemTexture(kind: number): string {
    const paint = (context: CanvasRenderingContext2D) => paintGem(context, kind);
    return ensureCanvasTexture(this, `match3-gem-${kind}`, CELL, CELL, { paint });
  }

  protected renderState(
    state: Match3State,
    animate: boolean,
    selected?: number | null,
  ): Promise<void> | void {
    const { lastMove } = state;
    this.selected = selected ?? null;
    if (animate && lastMove && lastMove.steps.length > 0) {
      if (!isMotionReduced(this)) return this.playMove(state, lastMove);
      this.showTotal(lastMove);
    }
    // An animated move has returned above and takes over the preview itself. Here it must be
    // dropped before `rest`, because `drawSelection` does nothing while a preview exists.
    this.previewed = null;
    this.rest(state);
  }

  protected override renderHints(selected?: number | null): void {
    this.selected = selected ?? null;
    this.drawSelection();
  }

  /** Shows the final positions without animation. */
  private rest(state: Match3State): void {
    // Tweens still running would go on moving or scaling the sprites after they have been placed.
    this.tweens.killTweensOf([...this.gems, this.light]);
    this.light.clear();
    for (const [cell, gem] of this.gems.entries()) this.place(gem, cell, state.board[cell]!);
    this.markLastMove(state);
    this.drawSelection();
  }

  /**
   * Resets everything an animation may have changed, so a sprite that was shrunk, transparent or
   * raised can stand for any gem again.
   */
  private place(gem: Image, cell: number, kind: number): void {
    const { x, y } = centreOf(cell);
    this.kinds.set(gem, kind);
    gem.setTexture(this.gemTexture(kind)).setPosition(x, y);
    gem.setScale(1).setAlpha(1).setDepth(DEPTHS.gems).setVisible(true);
  }

  private drawSelection(): void {
    // The running animation controls the size of the gems.
    if (this.busy || this.previewed) return;
    // `lightUp` fades this layer to alpha 0; without the reset the new frame would be invisible.
    this.light.clear().setAlpha(1);
    const { selected, pressed } = this;
    for (const [cell, gem] of this.gems.entries()) {
      gem.setScale(cell === selected || cell === pressed ? PRESS_SCALE : 1);
    }
    if (selected !== null) frameSelected(this.light, selected);
  }

  private markLastMove({ players, lastMove }: Match3State): void {
    this.marks.clear();
    // A solo player knows the last move, and after a new deal the cells hold other gems.
    if (!lastMove || lastMove.refreshed || players.length < 2) return;
    const { from, to, player } = lastMove;
    // A player missing from the list gives index -1, which has no palette entry, so the first
    // seat's colour is used.
    const { color } = SEAT_PALETTE[players.indexOf(player)] ?? SEAT_PALETTE[0];
    frameSwapped(this.marks, [from, to], color);
  }

  // The player's own swap

  /** Shows the swap until the response arrives. */
  preview(from: number, to: number): void {
    if (!this.isReady || this.busy || this.previewed || isMotionReduced(this)) return;
    // The selection must be drawn away before `previewed` is set, as `drawSelection` returns early
    // from then on and the gem would stay enlarged and framed.
    this.selected = null;
    this.drawSelection();
    this.previewed = { from, to, arrival: this.animateSwap({ from, to }) };
  }

  /**
   * Slides both gems of an unconfirmed swap home. This works because `animateSwap` moves only the
   * sprites and leaves `gems` alone, so each cell still refers to the gem that belongs there.
   */
  override clearPending(): void {
    const { previewed } = this;
    if (!previewed) return;
    this.previewed = null;
    for (const cell of [previewed.from, previewed.to]) {
      // The outward tween may still be running and would pull against the one that leads back.
      this.tweens.killTweensOf(this.gems[cell]!);
      void tweenTo(this, this.gems[cell]!, centreOf(cell), SWAP);
    }
  }

  /** Moves the gems a little towards each other and back: this swap makes no line. */
  refuse(from: number, to: number): void {
    if (!this.isReady || this.busy || this.previewed || isMotionReduced(this)) return;
    // An earlier nudge may not have ended. A yoyo tween returns to where it began, so starting off
    // centre would leave the gem displaced.
    this.putBack({ from, to });
    const { share, ...motion } = NUDGE;
    const [start, goal] = [centreOf(from), centreOf(to)];
    // For a neighbour on the right, `dx` is 0.3 of the distance and `dy` is 0. The other gem moves
    // by the opposite amount, so at the turning point 40% of the distance remains between them.
    const [dx, dy] = [share * (goal.x - start.x), share * (goal.y - start.y)];
    void tweenTo(this, this.gems[from]!, { x: start.x + dx, y: start.y + dy }, motion);
    void tweenTo(this, this.gems[to]!, { x: goal.x - dx, y: goal.y - dy }, motion);
  }

  private putBack({ from, to }: Swap): void {
    for (const cell of [from, to]) {
      const { x, y } = centreOf(cell);
      this.tweens.killTweensOf(this.gems[cell]!);
      this.gems[cell]!.setPosition(x, y);
    }
  }

  private animateSwap({ from, to }: Swap): Promise<boolean> {
    this.playSfx("sfx-swap", VOLUMES.swap);
    const [gem, other] = [this.gems[from]!, this.gems[to]!];
    this.tweens.killTweensOf([gem, other]);
    // The moved gem passes over its neighbour and stays raised until `place` resets its depth.
    gem.setDepth(DEPTHS.held);
    void tweenTo(this, other, centreOf(from), SWAP);
    // Both tweens have the same settings, so waiting for one of them is enough.
    return tweenTo(this, gem, centreOf(to), SWAP);
  }

  // Cascade

  private async playMove(state: Match3State, move: Match3LastMove): Promise<void> {
    const { from, to, steps, refreshed } = move;
    const { previewed } = this;
    // Taken over at the start, so that `clearPending` finds nothing to slide back while the move
    // plays.
    this.previewed = null;
    // Marks the cells before the animation, so that players see where the rival swaps.
    this.markLastMove(state);
    this.light.clear();
    // Matches the swap in either direction: a preview from 8 to 1 fits a move from 1 to 8, with
    // the sum 9 and a shared end. The sum alone would not do, since 2 and 7 also give 9.
    const isShown =
      previewed &&
      previewed.from + previewed.to === from + to &&
      [from, to].includes(previewed.from);
    if (previewed && !isShown) this.putBack(previewed);
    if (!(await (isShown ? previewed.arrival : this.animateSwap(move)))) return;
    // Only now do the sprites change places in the array. The cells listed in the steps refer to
    // the board after the swap, so this must come before the first step.
    [this.gems[from], this.gems[to]] = [this.gems[to]!, this.gems[from]!];
    for (const [index, step] of steps.entries()) if (!(await this.playStep(step, index))) return;
    // The last step ends on the board before the new deal, while `state.board` already holds the
    // new gems.
    if (refreshed && !(await this.dealNewBoard(state.board))) return;
    this.rest(state);
  }

  private async playStep(step: CascadeStep, index: number): Promise<boolean> {
    const { removed, board, points, multiplier } = step;
    // The sprites are looked up, and their kinds read below, before `dropGems` gives both to new
    // gems.
    const cleared = removed.map((cell) => this.gems[cell]!);
    this.lightUp(removed);
    // The first line comes from the swap itself and clears at once; later ones are enlarged for
    // 200 ms first.
    if (index > 0) {
      const { ms, scale, ease } = SIGHT;
      if (!(await tweenTo(this, cleared, { scale }, { ms, ease }))) return false;
    }
    const cents = Math.min(MAX_CENTS, index * CENTS_PER_STEP);
    this.playSfx(index > 0 ? "sfx-chain" : "sfx-match", VOLUMES.match, cents);
    const text = this.handlers.pointsText(points, multiplier);
    const look = { depth: DEPTHS.points, ...pointsLook(multiplier) };
    // Short enough to disappear before the next line clears.
    void floatText(this, anchorOf(removed), text, { ...look, holdMs: 180 });
    const shards = removed.map((cell, place) => {
      const { color, light } = GEMS[this.kinds.get(cleared[place]!)!]!;
      return { ...centreOf(cell), colors: [color, light].map(hexColorToInt) };
    });
    // Not awaited, so the shards fly while the gems shrink and the next ones fall.
    void burstAll(this, shards, SHARDS);
    const { ms, scale, ease } = CLEAR;
    if (!(await tweenTo(this, cleared, { alpha: 0, scale }, { ms, ease }))) return false;
    return this.dropGems(removed, board);
  }

  private lightUp(cells: readonly number[]): void {
    lightCells(this.light.clear().setAlpha(1), cells);
    void tweenTo(this, this.light, { alpha: 0 }, { ms: 420, ease: "Sine.easeIn" });
  }

  /**
   * Gems fall into the gaps. The sprites of the cleared gems are reused for the new ones, which
   * enter from above the board.
   */
  private async dropGems(removed: readonly number[], board: Board): Promise<boolean> {
    const falls: Promise<boolean>[] = [];
    for (const cells of COLUMNS) {
      const gone = cells.filter((cell) => removed.includes(cell));
      if (gone.length === 0) continue;
      const kept = cells.filter((cell) => !removed.includes(cell));
      // Cleared sprites go on top, the others keep their order below. If rows 2 and 3 are cleared,
      // the sprites are taken from rows 2, 3, 0, 1, 4, 5, 6: the gem of row 0 lands in row 2 and
      // that of row 1 in row 3. The list is complete before the loop overwrites `gems`.
      const column = [...gone, ...kept].map((cell) => this.gems[cell]!);
      for (const [row, gem] of column.entries()) {
        const cell = cells[row]!;
        if (row < gone.length) {
          this.place(gem, cell, board[cell]!);
          // `place` has put the gem on its goal, so it is lifted to its start. With two cleared,
          // row 0 starts two cells above the top row and row 1 one cell above, which keeps them
          // stacked as they fall.
          gem.y = centreOf(cells[0]!).y - CELL * (gone.length - row);
        }
        this.gems[cell] = gem;
        falls.push(tweenTo(this, gem, centreOf(cell), FALL));
      }
    }
    return (await Promise.all(falls)).every(Boolean);
  }

  /** Replaces all gems diagonally, from corner to corner. */
  private async dealNewBoard(board: Board): Promise<boolean> {
    if (!(await wait(this, DEAL.waitMs))) return false;
    const sweep = (scale: number, ms: number, ease: string) =>
      Promise.all(
        this.gems.map((gem, cell) => {
          const delay = DEAL.stagger * (rowOf(cell) + columnOf(cell));
          return tweenTo(this, gem, { scale }, { ms, delay, ease });
        }),
      );
    if (!(await sweep(0, DEAL.outMs, "Sine.easeIn")).every(Boolean)) return false;
    for (const [cell, gem] of this.gems.entries()) {
      this.place(gem, cell, board[cell]!);
      // `place` sets the scale to 1; without this the new gems would appear at full size before
      // they grow.
      gem.setScale(0);
    }
    return (await sweep(1, DEAL.inMs, "Back.easeOut")).every(Boolean);
  }

  /** With reduced motion: the points of the whole swap at once. */
  private showTotal({ steps, points }: Match3LastMove): void {
    // The points are the total of the move, shown with the highest multiplier reached.
    // `renderState` calls this only with at least one step, so neither the maximum nor `steps[0]`
    // is empty.
    const multiplier = Math.max(...steps.map((step) => step.multiplier));
    const text = this.handlers.pointsText(points, multiplier);
    void floatText(this, anchorOf(steps[0]!.removed), text, { depth: DEPTHS.points, size: 36 });
  }
}

/** Centre of the cleared cells, kept inside the board. */
function anchorOf(cells: readonly number[]): Point {
  // Averages the centres on one axis, then keeps the result at least `CELL` away from both edges.
  // The list must not be empty, or the division gives NaN.
  const middle = (axis: "x" | "y") => {
    const sum = cells.reduce((total, cell) => total + centreOf(cell)[axis], 0);
    return Math.min(BOARD_SIZE - CELL, Math.max(CELL, sum / cells.length));
  };
  return { x: middle("x"), y: middle("y") };
}

/**
 * Shared by `preparePoints` and `playStep`, so that a prepared text has the look that is shown
 * later. The size is 35 for multiplier 1, 40 for 2 and 45 for 3.
 */
const pointsLook = (multiplier: number) => ({
  size: 30 + 5 * multiplier,
  color: multiplier > 1 ? GAME_COLORS.boardHighlight : GAME_COLORS.textHi,
});
