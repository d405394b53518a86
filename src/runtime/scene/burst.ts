import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "./canvasTexture";
import { isStill, tweenTo } from "./motion";
import { isOpen } from "./sceneEnd";

export interface BurstOptions {
  colors: readonly number[];
  depth: number;
  count?: number;
  /** How far the sparks fly, in board units. */
  reach?: number;
  ms?: number;
  /** Their size at the start. */
  size?: number;
  /** How far they have fallen at the end: none for sparks, much for confetti. */
  fall?: number;
}

const TEXTURE = "burst-spark";
const TEXTURE_SIZE = 16;
/** Each spark flies on from the one before by this angle, which never lines them up. */
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

/**
 * A few sparks that fly apart and fade: a piece taken, a pawn home. Nothing without motion.
 *
 *     burst(this, spot, { colors: [0xe0454f], depth: 20 });
 */
export async function burst(
  scene: Engine.Scene,
  { x, y }: { x: number; y: number },
  options: BurstOptions,
): Promise<void> {
  if (!isOpen(scene) || isStill(scene)) return;
  const { colors, depth, count = 18, reach = 60, ms = 600, size = 10, fall = 0 } = options;
  const texture = ensureCanvasTexture(scene, TEXTURE, TEXTURE_SIZE, TEXTURE_SIZE, {
    paint: paintSpark,
  });
  const turn = Math.random() * Math.PI * 2;
  const sparks = Array.from({ length: count }, (_, index) => {
    const image = scene.add.image(x, y, texture).setDepth(depth);
    const angle = turn + index * GOLDEN_ANGLE;
    const distance = reach * (0.4 + 0.6 * Math.random());
    image.setTint(colors[index % colors.length]!);
    return { image, dx: Math.cos(angle) * distance, dy: Math.sin(angle) * distance };
  });

  const place = (share: number) => {
    const flown = 1 - (1 - share) ** 3;
    for (const { image, dx, dy } of sparks) {
      image.setPosition(x + dx * flown, y + dy * flown + fall * share * share);
      image.setScale(((1 - share) * size) / TEXTURE_SIZE);
    }
  };
  place(0);
  await tweenTo(scene, { share: 0 }, { share: 1 }, { ms, ease: "Linear", onFrame: place });
  for (const { image } of sparks) image.destroy();
}

function paintSpark(context: CanvasRenderingContext2D): void {
  context.fillStyle = "#fff";
  context.beginPath();
  context.roundRect(1, 1, TEXTURE_SIZE - 2, TEXTURE_SIZE - 2, TEXTURE_SIZE / 3);
  context.fill();
}
