import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { TOWER_FLOORS } from "../tower";
import { STOREY } from "./layout";

export const SETTLING_MS = 1600;

const BRICKS_A_FLOOR = 10;
/** The bricks reach the street after this share of the time. */
const LANDED = 0.45;
const PUFF = 128;
const COLORS = [0xa4573f, 0x7d3f2e, 0xc07a58, 0xc9b9a4];
const GOLDEN_RATIO = 0.618034;

interface Point {
  x: number;
  y: number;
}

/** A pseudo-random number from 0 to 1 that is always the same for an index. */
const scattered = (index: number, salt: number) => ((index + 1) * GOLDEN_RATIO * salt) % 1;

/**
 * The debris of a collapse: bricks that fall to the street, and dust. `show` draws it after a share
 * of the time. `floors` are the centres of the falling floors.
 */
export function createWreck(scene: Engine.Scene) {
  const dust = ensureCanvasTexture(scene, "wt-dust", PUFF, PUFF, { paint: paintPuff, soft: true });
  const bricks = scene.add.graphics();
  const puffs = Array.from({ length: 2 * TOWER_FLOORS }, () =>
    scene.add.image(0, 0, dust).setVisible(false),
  );

  /** The bricks lie on the street, so they needn't be drawn again. */
  let isLanded = false;

  function drawBricks(floors: readonly Point[], fallen: number): void {
    if (isLanded) return;
    isLanded = fallen === 1;
    bricks.clear();
    for (const [floor, { x, y }] of floors.entries()) {
      for (let brick = floor * BRICKS_A_FLOOR; brick < (floor + 1) * BRICKS_A_FLOOR; brick += 1) {
        const size = 14 + 22 * scattered(brick, 5);
        const way = (scattered(brick, 3) - 0.5) * 2 * STOREY.width * (0.3 + 0.5 * fallen);
        const top = y + (scattered(brick, 7) - 0.5) * STOREY.height;
        // Some bricks are in front of others.
        const ground = 26 * scattered(brick, 11) - size / 4;
        const turn = 3 * scattered(brick, 13) * (0.3 + 2 * (1 - fallen));
        bricks.fillStyle(COLORS[brick % COLORS.length]!, 1);
        drawBrick(bricks, x + way, top + (ground - top) * fallen, size, turn);
      }
    }
  }

  function show(floors: readonly Point[], share: number): void {
    drawBricks(floors, Math.min(1, share / LANDED) ** 2);
    const blown = 1 - (1 - share) ** 3;
    for (const [floor, { x, y }] of floors.entries()) {
      const size = 2.8 + 1.8 * scattered(floor, 3);
      puffs[2 * floor]!.setVisible(share < 1)
        .setPosition(x, y + 40 * blown)
        .setScale(size * (0.5 + 0.7 * blown))
        .setAlpha(1 - share);
      const raised = Math.max(0, (share - LANDED / 2) / (1 - LANDED / 2));
      puffs[2 * floor + 1]!.setVisible(raised > 0)
        .setPosition(x + 120 * (scattered(floor, 7) - 0.5), -24 * raised)
        .setScale(size * (0.6 + raised), size * (0.35 + 0.4 * raised))
        .setAlpha(Math.min(1, 5 * raised) * (1 - 0.75 * raised));
    }
  }

  function clear(): void {
    isLanded = false;
    bricks.clear();
    for (const puff of puffs) puff.setVisible(false);
  }

  return { parts: [bricks, ...puffs], show, clear };
}

/** Bricks are twice as long as high. */
function drawBrick(
  graphics: Engine.GameObjects.Graphics,
  x: number,
  y: number,
  size: number,
  turn: number,
): void {
  const [dx, dy] = [(Math.cos(turn) * size) / 2, (Math.sin(turn) * size) / 2];
  const [one, two, three, four] = [
    [x - dx + dy / 2, y - dy - dx / 2],
    [x + dx + dy / 2, y + dy - dx / 2],
    [x + dx - dy / 2, y + dy + dx / 2],
    [x - dx - dy / 2, y - dy + dx / 2],
  ] as [Pair, Pair, Pair, Pair];
  graphics.fillTriangle(...one, ...two, ...three).fillTriangle(...one, ...three, ...four);
}

type Pair = [x: number, y: number];

function paintPuff(context: CanvasRenderingContext2D): void {
  const half = PUFF / 2;
  const puff = context.createRadialGradient(half, half, 0, half, half, half);
  puff.addColorStop(0, "rgb(196 182 168 / 0.8)");
  puff.addColorStop(0.5, "rgb(168 156 150 / 0.4)");
  puff.addColorStop(1, "rgb(150 140 136 / 0)");
  context.fillStyle = puff;
  context.fillRect(0, 0, PUFF, PUFF);
}
