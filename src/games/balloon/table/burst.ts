import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { ANCHOR, paintRing, paintScrap } from "./painting";

const STRIPS = 30;
export const BURST_MS = 520;
/** The shards and the ring end before the scraps do. */
const SHARDS_SHARE = 260 / BURST_MS;
const RING_SHARE = 340 / BURST_MS;
const COLORS = [GAME_COLORS.danger, SEAT_PALETTE[0].color, SEAT_PALETTE[0].color].map(
  hexColorToInt,
);
const GOLD = hexColorToInt(GAME_COLORS.boardHighlight);

/**
 * Creates the parts of the burst: shards, a ring of air, and scraps. They are created with the
 * board, because creating them at the burst would delay that frame. Returns a function that draws
 * them after a share of the time, 0 to 1.
 */
export function createBurst(
  scene: Engine.Scene,
  shards: Engine.GameObjects.Image,
): (share: number) => void {
  const { x, y } = ANCHOR;
  const ring = scene.add.image(x, y, paintRing(scene)).setVisible(false);
  const texture = paintScrap(scene);
  const scraps = Array.from({ length: STRIPS }, (_, strip) => {
    const direction = 2.4 * strip;
    const reach = 160 + ((23 * strip) % 145);
    const color = strip % 3 === 0 && strip % 2 === 1 ? GOLD : COLORS[strip % 3]!;
    const image = scene.add.image(x, y, texture).setTint(color).setVisible(false);
    image.setScale((6 + (strip % 6)) / 8, 1);
    const spin = ((380 + 30 * strip) * Math.PI) / 180 - direction;
    return {
      image,
      direction,
      dx: Math.cos(direction) * reach,
      dy: Math.sin(direction) * reach,
      spin,
    };
  });

  return (share) => {
    const flies = share < 1;
    const unfolded = easeOut(Math.min(1, share / SHARDS_SHARE));
    shards.setScale(0.7 + 0.38 * unfolded).setAlpha(1 - 0.15 * unfolded);
    const blown = easeOut(Math.min(1, share / RING_SHARE));
    ring
      .setVisible(flies)
      .setScale(0.6 + 1.5 * blown)
      .setAlpha(0.9 * (1 - blown));
    const flown = easeOut(share);
    for (const { image, direction, dx, dy, spin } of scraps) {
      image.setVisible(flies).setPosition(x + dx * flown, y + dy * share + 125 * share ** 2);
      image.setRotation(direction + spin * flown).setAlpha(1 - share ** 2);
    }
  };
}

const easeOut = (share: number) => 1 - (1 - share) ** 3;
