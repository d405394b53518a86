import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "./canvasTexture";
import { isMotionReduced, ONE_FRAME_MS, tweenTo, wait } from "./motion";

export interface BurstOptions {
  colors: readonly number[];
  depth: number;
  count?: number;
  /** How far the sparks fly, in board units. */
  reach?: number;
  ms?: number;
  /** Size of a spark at the start. */
  size?: number;
  /** How far the sparks have fallen at the end, for confetti. */
  fall?: number;
}

interface Point {
  x: number;
  y: number;
}

const TEXTURE = "burst-spark";
const TEXTURE_SIZE = 16;
/** The angle between two successive sparks, which never makes them line up. */
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

/**
 * Sparks that fly apart and fade, for example when a piece is taken. Skipped with reduced motion.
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

/** Several bursts as one animation. */
export async function burstAll(
  scene: Engine.Scene,
  places: readonly (Point & Pick<BurstOptions, "colors">)[],
  options: Omit<BurstOptions, "colors">,
): Promise<void> {
  if (isMotionReduced(scene) || !(await wait(scene, ONE_FRAME_MS))) return;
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

/** Can be called in advance if the first burst comes at a busy moment. */
export function paintSparks(scene: Engine.Scene): string {
  return ensureCanvasTexture(scene, TEXTURE, TEXTURE_SIZE, TEXTURE_SIZE, { paint: paintSpark });
}

function paintSpark(context: CanvasRenderingContext2D): void {
  context.fillStyle = "#fff";
  context.beginPath();
  context.roundRect(1, 1, TEXTURE_SIZE - 2, TEXTURE_SIZE - 2, TEXTURE_SIZE / 3);
  context.fill();
}
