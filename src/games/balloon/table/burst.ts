import type { Engine } from "@/runtime/engine/engine";
import { isStill, tweenTo } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { ANCHOR } from "./painting";

const STRIPS = 30;
const COLORS = [GAME_COLORS.danger, SEAT_PALETTE[0].color, SEAT_PALETTE[0].color].map(
  hexColorToInt,
);
const GOLD = hexColorToInt(GAME_COLORS.boardHighlight);

/** What flies when the balloon has gone: its shards, a ring of air, and scraps. */
export function burstBalloon(scene: Engine.Scene, shards: Engine.GameObjects.Image): void {
  if (isStill(scene)) return;
  const { x, y } = ANCHOR;
  shards.setScale(0.7).setAlpha(1);
  void tweenTo(scene, shards, { scale: 1.08, alpha: 0.85 }, { ms: 260 });
  const ring = scene.add.circle(x, y, 120).setScale(0.6).setAlpha(0.9);
  ring.setStrokeStyle(10, hexColorToInt(GAME_COLORS.textHi));
  void vanish(ring, tweenTo(scene, ring, { scale: 2.1, alpha: 0 }, { ms: 340 }));
  scene.cameras.main.shake(140, 0.006);
  for (let strip = 0; strip < STRIPS; strip += 1) throwStrip(scene, strip);
}

function throwStrip(scene: Engine.Scene, strip: number): void {
  const { x, y } = ANCHOR;
  const direction = 2.4 * strip;
  const reach = 160 + ((23 * strip) % 145);
  const color = strip % 3 === 0 && strip % 2 === 1 ? GOLD : COLORS[strip % 3]!;
  const scrap = scene.add.rectangle(x, y, 6 + (strip % 6), 19, color).setRotation(direction);
  const end = { x: x + Math.cos(direction) * reach, angle: 380 + 30 * strip };
  const onFrame = (share: number) => {
    if (!scrap.active) return;
    scrap.setY(y + reach * Math.sin(direction) * share + 125 * share ** 2).setAlpha(1 - share ** 2);
  };
  void vanish(scrap, tweenTo(scene, scrap, end, { ms: 520, onFrame }));
}

async function vanish(item: Engine.GameObjects.GameObject, motion: Promise<boolean>) {
  if (await motion) item.destroy();
}
