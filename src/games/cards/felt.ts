/*
 * Draws a filled canvas texture with a faint brass lattice and places it with its top left corner
 * at the scene's origin.
 */
import type { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS } from "@/runtime/tokens";

interface Felt {
  width: number;
  height: number;
  color: string;
  /** Distance between the lines of the pattern. */
  step: number;
}

const LATTICE_OPACITY = 0.06;

export function layFelt(scene: BoardScene, { width, height, color, step }: Felt): void {
  const felt = ensureCanvasTexture(scene, "card-felt", width, height, {
    soft: true,
    paint(context) {
      context.fillStyle = color;
      context.fillRect(0, 0, width, height);
      context.strokeStyle = GAME_COLORS.brass;
      context.globalAlpha = LATTICE_OPACITY;
      context.beginPath();
      // Starts one height to the left so that both sets of diagonals also cover the left edge:
      // with height 40, x begins at -40. `step` must be positive, or the loop never ends.
      for (let x = -height; x < width; x += step) {
        context.moveTo(x, 0);
        context.lineTo(x + height, height);
        context.moveTo(x, height);
        context.lineTo(x + height, 0);
      }
      context.stroke();
    },
  });
  scene.add.image(0, 0, felt).setOrigin(0);
}
