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

interface Point {
  x: number;
  y: number;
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
export function burst(
  scene: Engine.Scene,
  { x, y }: Point,
  { colors, ...options }: BurstOptions,
): Promise<void> {
  return burstAll(scene, [{ x, y, colors }], options);
}

/** The same in several places at once, as one motion. */
export async function burstAll(
  scene: Engine.Scene,
  places: readonly (Point & Pick<BurstOptions, "colors">)[],
  options: Omit<BurstOptions, "colors">,
): Promise<void> {
  if (!isOpen(scene) || isStill(scene)) return;
  const { depth, count = 18, reach = 60, ms = 600, size = 10, fall = 0 } = options;
  const texture = paintSparks(scene);
  const sparks = places.flatMap(({ x, y, colors }) => {
    const turn = Math.random() * Math.PI * 2;
    return Array.from({ length: count }, (_, index) => {
      const image = scene.add.image(x, y, texture).setDepth(depth);
      const angle = turn + index * GOLDEN_ANGLE;
      const distance = reach * (0.4 + 0.6 * Math.random());
      image.setTint(colors[index % colors.length]!);
      return { image, x, y, dx: Math.cos(angle) * distance, dy: Math.sin(angle) * distance };
    });
  });

  const place = (share: number) => {
    const flown = 1 - (1 - share) ** 3;
    for (const { image, x, y, dx, dy } of sparks) {
      image.setPosition(x + dx * flown, y + dy * flown + fall * share * share);
      image.setScale(((1 - share) * size) / TEXTURE_SIZE);
    }
  };
  place(0);
  await tweenTo(scene, { share: 0 }, { share: 1 }, { ms, ease: "Linear", onFrame: place });
  for (const { image } of sparks) image.destroy();
}

/** Also beforehand, where the first burst comes with much else. */
export function paintSparks(scene: Engine.Scene): string {
  return ensureCanvasTexture(scene, TEXTURE, TEXTURE_SIZE, TEXTURE_SIZE, { paint: paintSpark });
}

function paintSpark(context: CanvasRenderingContext2D): void {
  context.fillStyle = "#fff";
  context.beginPath();
  context.roundRect(1, 1, TEXTURE_SIZE - 2, TEXTURE_SIZE - 2, TEXTURE_SIZE / 3);
  context.fill();
}
