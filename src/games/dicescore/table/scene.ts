/*
 * Shows the dice on their tray and animates rolls and records. `createBoard` makes the dice,
 * frames and dots once, and later updates only change them. `renderState` uses the move number to
 * tell a new move from a repeated update, which refreshes the hold marks and leaves running
 * animations alone. A new move stops all tweens and puts every die in its resting state before it
 * starts its own. The scene doesn't store what is held: a press only reports its place, and the
 * mask arrives with the next render.
 */
import type { Engine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo, wait } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { GAME_COLORS, hexColorToInt, MOTION_TOKENS, milliseconds } from "@/runtime/tokens";
import { DICE, isFiveKind } from "../card";
import { type DiceScoreState, isHeld } from "../state";
import { DIE_Y, dieAt, dieX, slotOf, TRAY } from "./layout";
import { DIE_TEXTURE, paintDie, paintHold, paintTray } from "./painting";

export interface Holding {
  keepMask: number;
  /** The viewer may hold or release dice now. */
  isOpen: boolean;
}

const LAND_MS = milliseconds(MOTION_TOKENS.diceLand);
/** `faces`: how many random faces a die shows before its result. */
const TUMBLE = { faces: 4, angle: 26, leap: 26, scale: 0.86, nextMs: 28 };
/**
 * Heights in board units. `nextMs` delays each die after its neighbour, so the hop runs along the
 * row: place 4 starts 160 ms after place 0.
 */
const HOP = { plain: 5, bonus: 14, nextMs: 40 };
/** Gold is visible on the felt, red on the dice. */
const SPARKS = { colors: [0xffd76a, 0xe0454f], depth: 5, count: 12, reach: 70, size: 12 };
const ALPHAS = { blank: 0.65, recorded: 0.5 };
const FREE_DOT = { radius: 3, alpha: 0.3, y: 116 };

type Image = Engine.GameObjects.Image;

export class DiceTrayScene extends BoardScene<DiceScoreState, Holding> {
  /**
   * Dice, holds and dots are filled together and share the place as their index.
   */
  private dice: Image[] = [];
  private holds: Image[] = [];
  private dots: Engine.GameObjects.Arc[] = [];
  private glow!: Engine.GameObjects.Graphics;
  /**
   * Move number of the last render. It starts below zero so that the first state counts as new.
   */
  private revision = -1;

  constructor(private readonly onPick: (place: number) => void) {
    super("dicescore-table");
  }

  protected createBoard(): void {
    const { width, height } = TRAY;
    const felt = ensureCanvasTexture(this, "dicescore-felt", width, height, { paint: paintTray });
    this.add.image(width / 2, height / 2, felt);
    // All faces, with 0 for the blank die, are painted in advance, so a tumbling die only has to
    // switch its texture key.
    for (let face = 0; face <= 6; face++) {
      const paint = (context: CanvasRenderingContext2D) => paintDie(context, face);
      ensureCanvasTexture(this, dieKey(face), DIE_TEXTURE, DIE_TEXTURE, { paint });
    }
    const slot = slotOf(0);
    ensureCanvasTexture(this, "dicescore-hold", slot.width, slot.height, { paint: paintHold });
    const brass = hexColorToInt(GAME_COLORS.boardHighlight);
    this.glow = this.add.graphics().setAlpha(0);
    this.glow.fillStyle(brass, 0.16).fillRoundedRect(10, 10, width - 20, height - 20, 15);
    this.glow.lineStyle(5, brass, 1).strokeRoundedRect(10, 10, width - 20, height - 20, 15);
    for (let place = 0; place < DICE; place++) {
      const { x, y } = slotOf(place);
      const { radius, alpha, y: dotY } = FREE_DOT;
      this.dots.push(this.add.circle(dieX(place), dotY, radius, 0xffffff, alpha));
      this.dice.push(this.add.image(dieX(place), DIE_Y, dieKey(0)));
      // Images are placed by their centre, slots by their top left corner.
      const hold = this.add.image(x + slot.width / 2, y + slot.height / 2, "dicescore-hold");
      this.holds.push(hold.setVisible(false));
    }
    bindPressCommit<number>(this, { hitTest: dieAt, onCommit: this.onPick });
  }

  /**
   * A held die shows its frame, and a free one its dot, but only while holding is open. Without
   * `holding`, both are hidden.
   */
  protected override renderHints(holding?: Holding): void {
    for (let place = 0; place < DICE; place++) {
      const held = !!holding && isHeld(holding.keepMask, place);
      this.holds[place]!.setVisible(held);
      this.dots[place]!.setVisible(!held && holding?.isOpen === true);
    }
  }

  /** Doesn't return its animation, so that the player can hold dice and roll again meanwhile. */
  protected renderState(state: DiceScoreState, animate: boolean, holding?: Holding): void {
    const { dice, rolls, lastRoll, lastScore, moveSeq } = state;
    const isNew = moveSeq !== this.revision;
    this.revision = moveSeq;
    // Between turns, the dice of the last record stay visible.
    const isLanding = rolls === 0 && lastScore !== null;
    // Before the first record there are no faces, so every die falls back to the blank face 0.
    const faces = rolls > 0 ? dice : (lastScore?.dice ?? []);
    const isBonus = isLanding && lastScore.fiveKindBonus + lastScore.upperBonus > 0;
    // Comes before the early return, because the viewer can hold dice without a new move.
    this.renderHints(holding);
    if (!isNew) return;

    // Must come before the reset below, or a running tween would go on moving the dice. The glow
    // is cleared as well, since its fading may have been cut off.
    this.tweens.killAll();
    const moves = animate && !this.prefersStillness();
    this.glow.setAlpha(0);
    if (moves && isBonus) this.shine();
    if (moves && rolls > 0 && isFiveKind(dice)) void this.celebrate(moveSeq);
    for (const [place, die] of this.dice.entries()) {
      const face = faces[place] ?? 0;
      const alpha = face === 0 ? ALPHAS.blank : isLanding ? ALPHAS.recorded : 1;
      die.setTexture(dieKey(face)).setPosition(dieX(place), DIE_Y);
      die.setAngle(0).setScale(1).setAlpha(alpha);
      // The resting state is already set, so blank dice and renders without motion are done.
      if (!moves || face === 0) continue;
      // After a record all dice hop; after a roll only the dice that were rolled tumble, and held
      // ones lie still.
      if (isLanding) this.hop(die, place, isBonus);
      else if (lastRoll?.rolled.includes(place)) this.tumble(die, place, face);
    }
  }

  private tumble(die: Image, place: number, face: number): void {
    // Neighbouring dice tilt in opposite directions.
    const side = place % 2 === 0 ? -1 : 1;
    const { faces, angle, leap, scale, nextMs } = TUMBLE;
    die.setAngle(side * angle).setScale(scale);
    die.y = DIE_Y - leap;
    let shown = -1;
    const onFrame = (share: number) => {
      // With 4 faces the step is the share times 6.4, so the result appears at a share of 0.625
      // and stays while the die settles.
      const step = Math.floor(share * 1.6 * faces);
      if (step === shown) return;
      // A 3 at place 0 passes through 4, 6, 2 and 4 before it shows the 3.
      shown = step;
      // Any face except the one shown before; the result is already known.
      const passing = 1 + ((face + place + 2 * step) % 6);
      die.setTexture(dieKey(step >= faces ? face : passing));
    };
    // The texture already shows the result and the tween starts later for each place, so a passing
    // face must cover it at once.
    onFrame(0);
    const end = { angle: 0, scaleX: 1, scaleY: 1, y: DIE_Y };
    const options = { ms: LAND_MS, delay: nextMs * place, ease: "Back.easeOut", onFrame };
    void tweenTo(this, die, end, options);
  }

  private async hop(die: Image, place: number, isBonus: boolean): Promise<void> {
    const y = DIE_Y - (isBonus ? HOP.bonus : HOP.plain);
    const delay = HOP.nextMs * place;
    if (isBonus) die.setAlpha(1);
    // A plain hop ends here, and so does one whose leap reports that it wasn't completed. After a
    // bonus the die stays bright for a while, then fades to the recorded look.
    if (!(await this.leap(die, y, delay)) || !isBonus) return;
    await tweenTo(this, die, { alpha: ALPHAS.recorded }, { ms: LAND_MS, delay: 2 * LAND_MS });
  }

  private leap(die: Image, y: number, delay: number): Promise<boolean> {
    return tweenTo(this, die, { y }, { ms: LAND_MS / 2, delay, ease: "Sine.easeOut", yoyo: true });
  }

  /** Marks a five of a kind after the last die has landed. */
  private async celebrate(revision: number): Promise<void> {
    // Five dice add 5 × 28 = 140 ms, and the last one starts after 112 ms, so all have landed by
    // then. The revision is checked because another move may have come during the wait.
    if (!(await wait(this, LAND_MS + DICE * TUMBLE.nextMs)) || this.revision !== revision) return;
    this.shine();
    for (const [place, die] of this.dice.entries()) {
      void this.leap(die, DIE_Y - HOP.bonus, HOP.nextMs * place);
      void burst(this, { x: dieX(place), y: DIE_Y }, SPARKS);
    }
  }

  /**
   * The glow stays at full strength for two landing times, then fades over three.
   */
  private shine(): void {
    this.glow.setAlpha(1);
    const fading = { ms: 3 * LAND_MS, delay: 2 * LAND_MS, ease: "Sine.easeIn" };
    void tweenTo(this, this.glow, { alpha: 0 }, fading);
  }
}

const dieKey = (face: number) => `dicescore-die-${face}`;
