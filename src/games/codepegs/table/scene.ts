/*
 * Draws the board from a view: the tray, the pegs of each row and the marks of each clue. All
 * images are made once and hidden, and each render only switches their visibility and texture, so
 * `createBoard` has to run before `renderState`. The visibility left by the previous render is the
 * only record of what was already on the board, and it decides which pegs and marks get an
 * animation. A winning guess also makes its row jump and throw sparks.
 */
import type { Engine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo, wait } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { type Clue, CODE_LENGTH, MAX_GUESSES, PEG_SHAPES, type PegShape } from "../pegs";
import type { CodePegsView } from "../session";
import { HOLE_RADIUS, holeX, MARK_SIZE, markSpot, PEG_SIZE, ROW, rowY, TRAY } from "./layout";
import { type ClueMark, paintMark, paintPeg, paintTray } from "./painting";

const LANDING = { from: 0.4, ms: 200, ease: "Back.easeOut" };
/**
 * `yoyo` brings the peg back to the scale it started from, so a jump leaves no lasting change.
 */
const LEAP = { ms: 160, ease: "Sine.easeOut", yoyo: true };
/** Delay between the marks of a clue, and between the pegs that jump after a win. */
const NEXT_MS = 90;
const BRASS = hexColorToInt(GAME_COLORS.brass);
const SPARKS = { colors: [BRASS, 0xffffff], depth: 5, count: 10, reach: 52 };

type Image = Engine.GameObjects.Image;

export class CodePegsBoard extends BoardScene<CodePegsView> {
  private pegs: Image[][] = [];
  private marks: Image[][] = [];
  private current!: Engine.GameObjects.Graphics;

  constructor() {
    super("codepegs-board");
  }

  protected createBoard(): void {
    const { width, height } = TRAY;
    const tray = ensureCanvasTexture(this, "cp-tray", width, height, { paint: paintTray });
    this.add.image(width / 2, height / 2, tray);
    // The textures have to exist before the images below are created with their keys.
    for (const shape of PEG_SHAPES) {
      const paint = (context: CanvasRenderingContext2D) => paintPeg(context, shape);
      ensureCanvasTexture(this, pegKey(shape), PEG_SIZE, PEG_SIZE, { paint });
    }
    for (const mark of ["exact", "misplaced", "none"] as const) {
      const paint = (context: CanvasRenderingContext2D) => paintMark(context, mark);
      ensureCanvasTexture(this, markKey(mark), MARK_SIZE, MARK_SIZE, { paint });
    }
    this.current = this.add.graphics();
    const places = Array.from({ length: CODE_LENGTH }, (_, place) => place);
    for (let row = 0; row < MAX_GUESSES; row++) {
      const hidden = (x: number, y: number, key: string) =>
        this.add.image(x, y, key).setVisible(false);
      // The circle is only a starting texture: `showRow` sets the real one whenever it shows a
      // peg.
      this.pegs.push(places.map((place) => hidden(holeX(place), rowY(row), pegKey("circle"))));
      this.marks.push(
        places.map((mark) => {
          const { x, y } = markSpot(row, mark);
          return hidden(x, y, markKey("none"));
        }),
      );
    }
  }

  protected renderState(view: CodePegsView, moves: boolean): void {
    const { guesses, draft, phase } = view;
    const last = guesses.length - 1;
    // Read before the loop, because `showClue` makes these marks visible. With no guesses, `last`
    // is -1 and the optional chain gives undefined, so the result is false.
    const isNewGuess = this.marks[last]?.[0]?.visible === false;
    for (let row = 0; row < MAX_GUESSES; row++) {
      const guess = guesses[row];
      // The draft belongs in the row after the last guess. Once the game is over no row is
      // current, and rows without a guess get an empty list, which hides their pegs.
      const isCurrent = row === guesses.length && phase === "guessing";
      this.showRow(row, guess?.row ?? (isCurrent ? draft : []), moves);
      this.showClue(row, guess?.clue ?? null, moves);
    }
    this.current.clear();
    if (phase === "guessing") this.frameRow(guesses.length, draft.length);
    if (phase === "won" && isNewGuess && moves) this.celebrate(last);
  }

  private showRow(row: number, shapes: readonly PegShape[], moves: boolean): void {
    for (const [place, image] of this.pegs[row]!.entries()) {
      const shape = shapes[place];
      // Has to be worked out before `setVisible`. Pegs of a draft that becomes a guess are already
      // visible, so they don't land a second time.
      const isNew = shape !== undefined && !image.visible;
      image.setVisible(shape !== undefined);
      if (shape) image.setTexture(pegKey(shape));
      if (isNew && moves) this.land(image);
    }
  }

  private showClue(row: number, clue: Clue | null, moves: boolean): void {
    for (const [place, image] of this.marks[row]!.entries()) {
      const isNew = clue !== null && !image.visible;
      image.setVisible(clue !== null);
      if (clue) image.setTexture(markKey(markAt(clue, place)));
      // The marks appear one after another: places 0, 1, 2 and 3 start after 0, 90, 180 and 270
      // ms.
      if (isNew && moves) this.land(image, place * NEXT_MS);
    }
  }

  /** Highlights the current row and its next hole. */
  private frameRow(row: number, filled: number): void {
    const { left, width, height, radius } = ROW;
    const y = rowY(row);
    this.current.lineStyle(2.5, BRASS);
    this.current.strokeRoundedRect(left, y - height / 2, width, height, radius);
    // A full row has no next hole, so only the frame is drawn.
    if (filled === CODE_LENGTH) return;
    this.current.lineStyle(2, BRASS);
    this.current.strokeCircle(holeX(filled), y, HOLE_RADIUS);
  }

  /** Not awaited, so that a fast player never waits for the animation. */
  private land(image: Image, delay = 0): void {
    // Stops a tween still running on this image, which would otherwise compete with the new one
    // for the scale.
    this.tweens.killTweensOf(image);
    // A delayed image starts at scale 0, so it can't be seen before its turn. Without a delay it
    // starts at 0.4 and grows at once.
    image.setScale(delay ? 0 : LANDING.from);
    void tweenTo(this, image, { scale: 1 }, { ...LANDING, delay });
  }

  private celebrate(row: number): void {
    for (const [place, image] of this.pegs[row]!.entries()) {
      // Starts after the marks of the clue have had their turns. With four places the last mark
      // starts at 270 ms, and the pegs jump at 360, 450, 540 and 630 ms.
      const delay = (CODE_LENGTH + place) * NEXT_MS;
      void tweenTo(this, image, { scale: 1.18 }, { ...LEAP, delay });
      void this.spark(image, delay);
    }
  }

  private async spark({ x, y }: Image, delay: number): Promise<void> {
    // The sparks are skipped when `wait` resolves to a falsy value.
    if (await wait(this, delay)) await burst(this, { x, y }, SPARKS);
  }
}

/**
 * Lists exact marks first, then misplaced ones, then empty ones, so a mark's place says nothing
 * about which peg it refers to. With exact 1 and misplaced 2, place 0 is exact, places 1 and 2 are
 * misplaced and place 3 is none.
 */
function markAt({ exact, misplaced }: Clue, place: number): ClueMark {
  if (place < exact) return "exact";
  return place < exact + misplaced ? "misplaced" : "none";
}

/**
 * Creating a texture and assigning it both go through these two helpers, so the keys can't drift
 * apart.
 */
const pegKey = (shape: PegShape) => `cp-peg-${shape}`;
const markKey = (mark: ClueMark) => `cp-mark-${mark}`;
