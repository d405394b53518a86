/*
 * Shows the board on a canvas and turns presses into cell or wall callbacks. The table and pawns
 * are images, while goals, hints, the wall pulse and the final sweep each have a Graphics layer
 * that is cleared and redrawn. renderState stores the state, updates walls and pawns, and then
 * calls renderHints, which needs both the stored state and the origin of the last step. Motions
 * start together and are awaited at the end; the final sweep follows them. Presses read the same
 * stored state and hints, so what can be tapped matches what was last rendered.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Spot } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { cellOf, colOf, rowOf, type Seat, SIZE, type WallSlot, wallKey } from "../board";
import type { QuoridorState } from "../rules";
import { anchorAt, anchorPoint, BOARD, cellAt, centreOf, FIELD, GOAL_BANDS, PITCH } from "./layout";
import { drawWall, PAWN_SIZE, paintPawn, paintTable, WALL } from "./painting";

export interface BoardHints {
  interactive: boolean;
  /** The seat whose colour the hints have. */
  seat: Seat;
  mode: "move" | "wall";
  /** The wall being placed, not confirmed yet. */
  preview: WallSlot | null;
  previewValid: boolean;
  /** The move that was sent and not acknowledged yet. */
  inFlight: { cell: number } | { wall: WallSlot } | null;
}

export interface BoardCallbacks {
  onCell(row: number, col: number): void;
  /**
   * Here row and col name a wall position, as returned by anchorAt, and not a cell.
   */
  onWall(row: number, col: number): void;
}

/** From back to front. */
const DEPTHS = { board: 0, goals: 1, walls: 2, hints: 3, over: 4, pawns: 5 };
const BRASS = hexColorToInt(GAME_COLORS.brass);
const IVORY = hexColorToInt(GAME_COLORS.tileIvory);
const ACTION = hexColorToInt(GAME_COLORS.action);
const DANGER = hexColorToInt(GAME_COLORS.danger);
const SLIDE_MS = 260;
/**
 * The time covers one direction. Up and back down take 2 * 130 = 260 ms, which equals SLIDE_MS, so
 * the pawn lands just as it arrives.
 */
const HOP = { height: 10, ms: 130 };
const DROP = { height: 9, alpha: 0.35, scale: 0.94 };
const SWEEP_MS = 420;
const PULSE = { wait: 260, fade: 180, hold: 900 };
const SOUND_VOLUME = 0.48;

/**
 * Used when a render brings no hints. Because it isn't interactive, spotAt then rejects every
 * press.
 */
const NO_HINTS: BoardHints = {
  interactive: false,
  seat: 0,
  mode: "move",
  preview: null,
  previewValid: false,
  inFlight: null,
};

type Graphics = Engine.GameObjects.Graphics;

export class QuoridorScene extends BoardScene<QuoridorState, BoardHints> {
  /**
   * The drawn walls by wallKey. setWalls compares them with the state, so walls that are already
   * there keep their object.
   */
  private readonly walls = new Map<string, Graphics>();
  private pawns: Engine.GameObjects.Image[] = [];
  private goals!: Graphics;
  private marks!: Graphics;
  /**
   * A layer apart from marks, because renderHints clears marks and would wipe out a running pulse.
   */
  private pulse!: Graphics;
  private finale!: Graphics;
  /**
   * Set at the start of renderState, before any motion has finished, and null until then.
   */
  private current: QuoridorState | null = null;
  private hints = NO_HINTS;
  /** The cell from which the last move started; null unless that move was animated. */
  private steppedFrom: number | null = null;

  constructor(private readonly callbacks: BoardCallbacks) {
    super("quoridor-board");
  }

  protected createBoard(): void {
    const { width, height } = BOARD;
    const table = ensureCanvasTexture(this, "quoridor-table", width, height, { paint: paintTable });
    this.add.image(width / 2, height / 2, table).setDepth(DEPTHS.board);
    // The index in this array is the seat. The images wait at 0, 0 until setPawns places them.
    this.pawns = ([0, 1] as const).map((seat) => {
      const texture = ensureCanvasTexture(this, `quoridor-pawn-${seat}`, PAWN_SIZE, PAWN_SIZE, {
        paint: (context) => paintPawn(context, seat),
      });
      return this.add.image(0, 0, texture).setDepth(DEPTHS.pawns);
    });
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.goals = layer(DEPTHS.goals);
    this.marks = layer(DEPTHS.hints);
    this.pulse = layer(DEPTHS.over);
    this.finale = layer(DEPTHS.over);
    bindPressCommit<Spot>(this, {
      hitTest: (pointer) => this.spotAt(pointer),
      onCommit: ({ row, col }) => {
        if (this.hints.mode === "wall") this.callbacks.onWall(row, col);
        else this.callbacks.onCell(row, col);
      },
    });
  }

  protected override renderHints(hints = NO_HINTS): void {
    // Stored before the check for a state, so that presses see the new hints in any case.
    this.hints = hints;
    const { current } = this;
    if (!current) return;
    this.drawGoals(current);
    this.marks.clear();
    this.drawLastMove(current);
    this.drawInFlight();
    // The last move and the move in flight, drawn above, stay visible while the player can't act.
    if (!hints.interactive) return;
    if (hints.mode === "move") this.drawTargets(current);
    else if (hints.preview) this.drawPreview(hints.preview);
  }

  protected async renderState(
    state: QuoridorState,
    animate: boolean,
    hints?: BoardHints,
  ): Promise<void> {
    this.current = state;
    const { shownState } = this;
    // After a skipped state, it isn't known how the pieces moved.
    const before = animate && shownState?.moveSeq === state.moveSeq - 1 ? shownState : null;
    // Finds the one pawn whose cell changed, or -1. Going from [76, 4] to [67, 4] gives moved = 0
    // and steppedFrom = 76.
    const moved = before ? state.pawns.findIndex((p, i) => p !== before.pawns[i]) : -1;
    const built = before !== null && state.walls.length > before.walls.length;
    this.steppedFrom = moved < 0 ? null : before!.pawns[moved]!;
    // Both calls place their pieces and start the motions right away; only the waiting is left for
    // later. steppedFrom must be set before renderHints, because drawLastMove reads it for the
    // trail.
    const motions = [this.setWalls(state.walls, built), ...this.setPawns(state.pawns, moved)];
    this.renderHints(hints);
    this.finale.clear();
    if (built) this.playSfx("sfx-wall", SOUND_VOLUME);
    else if (moved >= 0) this.playSfx("sfx-step", SOUND_VOLUME);
    await Promise.all(motions);
    // Starts after the pawn has arrived. If the step wasn't animated, the finished highlight
    // appears at once.
    if (hasFinale(state)) await this.sweep(state, before !== null);
  }

  /** Highlights a wall that made a player's path much longer. */
  async pulseWall({ orientation, ...spot }: WallSlot, seat: Seat): Promise<void> {
    const { x, y } = anchorPoint(spot);
    const [w, h] = orientation === "h" ? [110, 18] : [18, 110];
    const color = hexColorToInt(SEAT_PALETTE[seat].color);
    // Stops an earlier pulse first, since both would change the alpha of the same layer.
    this.tweens.killTweensOf(this.pulse);
    this.pulse.clear().setAlpha(0).fillStyle(color, 0.3).lineStyle(2, color);
    this.pulse.fillRoundedRect(x - w / 2, y - h / 2, w, h, 8);
    this.pulse.strokeRoundedRect(x - w / 2, y - h / 2, w, h, 8);
    const { wait, fade, hold } = PULSE;
    const ease = "Sine.easeInOut";
    // The wait is as long as SLIDE_MS, so a pulse started together with a wall's drop fades in
    // once that has ended. The hold and fade-out below aren't awaited: the promise settles when
    // the highlight is fully visible.
    if (!(await tweenTo(this, this.pulse, { alpha: 1 }, { ms: fade, delay: wait, ease }))) return;
    this.time.delayedCall(hold, () => {
      tweenTo(this, this.pulse, { alpha: 0 }, { ms: fade, ease });
    });
  }

  private spotAt(point: { x: number; y: number }): Spot | null {
    const { interactive, mode } = this.hints;
    if (!interactive || !this.current) return null;
    if (mode === "wall") return anchorAt(point);
    const cell = cellAt(point, this.current.legalMoves);
    return cell === null ? null : { row: rowOf(cell), col: colOf(cell) };
  }

  private async setWalls(walls: readonly WallSlot[], built: boolean): Promise<void> {
    const wanted = new Set(walls.map(wallKey));
    for (const [key, drawn] of this.walls) {
      if (wanted.has(key)) continue;
      drawn.destroy();
      this.walls.delete(key);
    }
    for (const wall of walls) {
      const key = wallKey(wall);
      // Skipping drawn walls also leaves a wall that is still dropping to its own tween.
      if (this.walls.has(key)) continue;
      const { x, y } = anchorPoint(wall);
      const bar = this.add.graphics().setDepth(DEPTHS.walls).setPosition(x, y);
      drawWall(bar, wall.orientation, BRASS);
      // Registered before the tween is awaited, so a newer state can find this wall and remove it
      // while it is still dropping.
      this.walls.set(key, bar);
      // Without a drop nothing is awaited, so all the walls of a freshly shown state appear in the
      // same call.
      if (!built) continue;
      bar
        .setY(y - DROP.height)
        .setAlpha(DROP.alpha)
        .setScale(DROP.scale);
      const settled = { y, alpha: 1, scaleX: 1, scaleY: 1 };
      const hasLanded = await tweenTo(this, bar, settled, { ms: SLIDE_MS, ease: "Back.easeOut" });
      if (!hasLanded) return;
    }
  }

  private setPawns(cells: readonly number[], moved: number): Promise<unknown>[] {
    return this.pawns.flatMap((pawn, seat) => {
      const { x, y } = centreOf(cells[seat]!);
      this.tweens.killTweensOf(pawn);
      // An interrupted hop leaves the origin displaced. Without this reset the pawn would stay
      // raised and its next hop would start from there.
      pawn.setOrigin(0.5);
      if (seat !== moved) {
        pawn.setPosition(x, y);
        return [];
      }
      // Moving the origin raises the image without changing its y, which is animated at the same
      // time.
      const hop = { displayOriginY: pawn.displayOriginY + HOP.height };
      return [
        tweenTo(this, pawn, { x, y }, { ms: SLIDE_MS }),
        tweenTo(this, pawn, hop, { ms: HOP.ms, ease: "Sine.easeOut", yoyo: true }),
      ];
    });
  }

  private drawGoals({ turn, players, winner }: QuoridorState): void {
    this.goals.clear();
    for (const seat of [0, 1] as const) {
      // When nobody is on turn, the winner's strip is the bright one; without a winner both stay
      // dim.
      const strength = players[seat] === (turn ?? winner) ? 1 : 0.45;
      const color = hexColorToInt(SEAT_PALETTE[seat].color);
      const y = GOAL_BANDS[seat];
      this.goals.fillStyle(color, 0.16 * strength);
      this.goals.fillRoundedRect(FIELD.left, y - 10, FIELD.size, 20, 7);
      this.goals.fillStyle(color, strength);
      this.goals.fillRoundedRect(FIELD.left + 8, y - 2, FIELD.size - 16, 4, 2);
      const out = seat === 0 ? -1 : 1;
      this.goals.fillStyle(hexColorToInt(GAME_COLORS.surface));
      this.goals.fillRoundedRect(238, y - 10, 64, 20, 10);
      this.goals.fillStyle(hexColorToInt(SEAT_PALETTE[seat].soft), strength);
      for (const x of [254, 270, 286]) {
        // The arrows point away from the field. For seat 0, y = 37 and out = -1 put the base at 41
        // and the tip at 32, so they point up; for seat 1 they point down.
        const [base, tip] = [y - 4 * out, y + 5 * out];
        this.goals.fillTriangle(x - 6, base, x + 6, base, x, tip);
      }
    }
  }

  private drawLastMove({ lastMove, turn, players, pawns }: QuoridorState): void {
    const onTurn = turn === null ? -1 : players.indexOf(turn);
    if (onTurn >= 0) {
      const { x, y } = centreOf(pawns[onTurn]!);
      this.marks.lineStyle(2.5, hexColorToInt(SEAT_PALETTE[onTurn]!.soft), 0.85);
      // The ring marks the pawn on turn. It lies in the hints layer, below the pawns, and looks
      // like a ring around the pawn's foot.
      this.marks.strokeEllipse(x, y + 8, 42, 26);
    }
    if (!lastMove) return;
    const color = hexColorToInt(SEAT_PALETTE[lastMove.seat].color);
    if (lastMove.type === "wall") {
      const { x, y } = anchorPoint(lastMove);
      this.frame(lastMove, 12, IVORY);
      this.marks.fillStyle(color).fillCircle(x, y, 3.5);
      return;
    }
    const to = centreOf(cellOf(lastMove.row, lastMove.col));
    this.marks.lineStyle(2, color, 0.9).strokeRoundedRect(to.x - 20, to.y - 20, 40, 40, 7);
    // Without a known starting cell there is no trail, just the frame around the target.
    if (this.steppedFrom === null) return;
    const from = centreOf(this.steppedFrom);
    this.marks.lineStyle(3, color, 0.4).lineBetween(from.x, from.y, to.x, to.y);
    this.marks.fillStyle(color, 0.7).fillCircle(from.x, from.y, 5);
  }

  private drawInFlight(): void {
    const { inFlight, seat } = this.hints;
    if (!inFlight) return;
    const color = hexColorToInt(SEAT_PALETTE[seat].color);
    if ("wall" in inFlight) {
      drawWall(this.marks, inFlight.wall.orientation, color, anchorPoint(inFlight.wall), 0.55);
    } else {
      const { x, y } = centreOf(inFlight.cell);
      this.marks.fillStyle(color, 0.55).fillCircle(x, y, 16);
    }
  }

  private drawTargets({ legalMoves }: QuoridorState): void {
    const { color, soft } = SEAT_PALETTE[this.hints.seat];
    const [fill, line] = [hexColorToInt(color), hexColorToInt(soft)];
    for (const cell of legalMoves) {
      const { x, y } = centreOf(cell);
      this.marks.fillStyle(fill, 0.3).fillRoundedRect(x - 21, y - 21, 42, 42, 7);
      this.marks.lineStyle(2, line).strokeRoundedRect(x - 21, y - 21, 42, 42, 7);
      this.marks.fillStyle(line).fillCircle(x, y, 5);
    }
  }

  private drawPreview(wall: WallSlot): void {
    const { previewValid: valid } = this.hints;
    const color = valid ? ACTION : DANGER;
    const { x, y } = anchorPoint(wall);
    this.frame(wall, 20, color);
    drawWall(this.marks, wall.orientation, color, { x, y });
    this.marks.fillStyle(color).fillCircle(x, y, 11);
    this.marks.lineStyle(3, hexColorToInt(GAME_COLORS.actionText));
    // A tick or a cross, so that validity shows in the shape as well as in the colour.
    const strokes = valid
      ? [
          [-5, 0, -1, 4],
          [-1, 4, 5, -4],
        ]
      : [
          [-4, -4, 4, 4],
          [4, -4, -4, 4],
        ];
    for (const [x1, y1, x2, y2] of strokes) {
      this.marks.lineBetween(x + x1!, y + y1!, x + x2!, y + y2!);
    }
  }

  private frame({ orientation, ...spot }: WallSlot, breadth: number, color: number): void {
    const { x, y } = anchorPoint(spot);
    // Keeps the margin equal on all sides: a breadth of 12 gives a length of 94 + 12 - 8 = 98,
    // which is 2 more than the wall at each edge.
    const length = WALL.length + breadth - WALL.breadth;
    const [w, h] = orientation === "h" ? [length, breadth] : [breadth, length];
    this.marks.lineStyle(2, color, 0.9).strokeRoundedRect(x - w / 2, y - h / 2, w, h, 6);
  }

  /** Highlights the winning row and its goal strip, spreading from the pawn to both sides. */
  private async sweep({ lastMove }: QuoridorState, animate: boolean): Promise<void> {
    // Relies on hasFinale having been checked, which guarantees a last move with the cell the pawn
    // reached.
    const { seat, row, col } = lastMove!;
    const onFrame = (share: number) => this.drawFinale(seat, cellOf(row, col), share);
    if (!animate) onFrame(1);
    else await tweenTo(this, { share: 0 }, { share: 1 }, { ms: SWEEP_MS, onFrame });
  }

  private drawFinale(seat: Seat, cell: number, share: number): void {
    const { color, soft } = SEAT_PALETTE[seat];
    const [main, light] = [hexColorToInt(color), hexColorToInt(soft)];
    const { x, y } = centreOf(cell);
    // The ends run from the pawn to 40 and 500, 4 inside the field's edges. With x = 270 and a
    // share of 0.5 they are at 155 and 385, and the cells with centres from 166 to 374 are lit.
    const left = x - (x - 40) * share;
    const right = x + (500 - x) * share;
    // Each frame draws the whole highlight again; without clearing, the translucent fills would
    // add up.
    this.finale.clear();
    for (let col = 0; col < SIZE; col++) {
      const centre = centreOf(cellOf(rowOf(cell), col));
      if (centre.x < left - 22 || centre.x > right + 22) continue;
      this.finale.fillStyle(main, 0.45);
      this.finale.fillRoundedRect(centre.x - 22, centre.y - 22, 44, 43, 7);
    }
    const band = GOAL_BANDS[seat];
    this.finale.fillStyle(main, 0.45);
    this.finale.fillRoundedRect(left - 4, band - 11, right - left + 8, 22, 9);
    // At a share of 0 both ends meet at the pawn, so a minimum width of 8 keeps room for the two
    // rounded ends of radius 4.
    this.finale.fillStyle(light).fillRoundedRect(left, band - 4, Math.max(right - left, 8), 8, 4);
    if (share === 1) return;
    this.finale.lineStyle(3, light, 0.9 * (1 - share));
    this.finale.strokeCircle(x, y, 16 + 0.4 * PITCH * share);
  }
}

/** Only a pawn that reached its goal gets this animation, not a resignation or a timeout. */
function hasFinale({ endReason, lastMove }: QuoridorState): boolean {
  return endReason === "reached_goal" && lastMove?.type === "move";
}
