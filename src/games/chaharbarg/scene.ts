/*
 * Paints a felt with a faint diagonal lattice once, then answers each animated state change with
 * one sound. The sound is chosen from `lastMove` alone, so the scene keeps no state of its own
 * between renders.
 */
import { RESIGN_INTENT } from "@/runtime/rules/state";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS } from "@/runtime/tokens";
import type { ChaharBargState } from "./rules";

export const FELT = { width: 720, height: 760 };
const LATTICE_STEP = 52;
const LATTICE_OPACITY = 0.06;
const VOLUME = 0.5;

/** The cloth under the cards, and the sound of each play. The cards themselves are buttons over it. */
export class ChaharBargScene extends BoardScene<ChaharBargState> {
  constructor() {
    super("chaharbarg-table");
  }

  protected createBoard(): void {
    const { width, height } = FELT;
    const felt = ensureCanvasTexture(this, "chaharbarg-table", width, height, { paint: paintFelt });
    this.add.image(0, 0, felt).setOrigin(0);
  }

  protected renderState({ lastMove, endReason }: ChaharBargState, animate: boolean): void {
    // A resignation plays no card, but leaves the last one on record.
    if (!animate || !lastMove || endReason === RESIGN_INTENT) return;
    // A cancelled sur sounds like an ordinary capture; only an earned one has its own sound.
    const taken = lastMove.capture.length > 0 ? "capture" : "play";
    this.playSfx(`sfx-${lastMove.sur === "earned" ? "sur" : taken}`, VOLUME);
  }
}

function paintFelt(context: CanvasRenderingContext2D): void {
  const { width, height } = FELT;
  context.fillStyle = GAME_COLORS.surface;
  context.fillRect(0, 0, width, height);
  context.strokeStyle = GAME_COLORS.brass;
  context.globalAlpha = LATTICE_OPACITY;
  context.beginPath();
  // Each step draws two 45° lines, one falling and one rising. Starting at -height lets lines that
  // begin left of the cloth still cross it, so the lower and upper left corners aren't left bare.
  for (let x = -height; x < width; x += LATTICE_STEP) {
    context.moveTo(x, 0);
    context.lineTo(x + height, height);
    context.moveTo(x, height);
    context.lineTo(x + height, 0);
  }
  context.stroke();
}
