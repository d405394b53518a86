import type { Engine } from "@/runtime/engine/engine";
import { mixColors } from "@/runtime/scene/mixColors";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { CueTableSpec } from "../tablePhysics";
import type { Touch } from "./playback";
import { strokeRing } from "./shapes";
import { ballPx, type Place, pocketPx, toBoardPx, UNITS_PER_PX } from "./units";

/** A growing ring, or a flash along a cushion. Sizes are in board pixels, times in milliseconds. */
export type TableEffect = { color: number; born: number; life: number; strength: number } & (
  | { ring: Place; from: number; to: number }
  | { flash: Place; along: Place; length: number }
);

/** Softer contacts are heard but not shown. */
const SEEN_FROM = 0.25;
const SHAKING_FROM = 0.75;
const IVORY = hexColorToInt(GAME_COLORS.tileIvory);

export function potEffect(
  table: CueTableSpec,
  pocket: number,
  color: number,
  now: number,
  isCalled: boolean,
): TableEffect {
  const [x, y] = table.pockets[pocket]!;
  const from = pocketPx(table) + 2;
  const ring: Place = [toBoardPx(x), toBoardPx(y)];
  return isCalled
    ? { ring, from, to: from + 24, color, born: now, life: 650, strength: 1 }
    : { ring, from, to: from + 11, color, born: now, life: 280, strength: 0.8 };
}

/** Returns null if it isn't clear where the contact was. */
export function touchEffect(
  scene: Engine.Scene,
  table: CueTableSpec,
  cloth: string,
  strength: number,
  at: readonly Touch[],
  now: number,
): TableEffect | null {
  const force = Math.min(1, Math.abs(strength) / 100);
  if (strength < 0) return cushionFlash(table, cloth, force, at, now);
  if (force < SEEN_FROM) return null;
  if (force >= SHAKING_FROM) scene.cameras.main.shake(110, 0.0016 * force);
  const pairs = at.flatMap(([, x, y], index) =>
    at
      .slice(index + 1)
      .filter(([, toX, toY]) => isNear(Math.hypot(toX - x, toY - y), 2 * table.radius))
      .map(([, toX, toY]): Place => [(x + toX) / 2, (y + toY) / 2]),
  );
  if (pairs.length !== 1) return null;
  const [[x, y]] = pairs as [Place];
  const diameter = ballPx(table);
  const [from, to] = [0.2 * diameter, (0.6 + 0.5 * force) * diameter];
  const ring: Place = [toBoardPx(x), toBoardPx(y)];
  return { ring, from, to, color: IVORY, born: now, life: 150, strength: force };
}

function cushionFlash(
  { width, height, radius, pockets, pocketRadius }: CueTableSpec,
  cloth: string,
  force: number,
  at: readonly Touch[],
  now: number,
): TableEffect | null {
  const touches = at.flatMap(([, x, y]): { flash: Place; along: Place }[] => {
    const mouth = 2.2 * pocketRadius;
    if (pockets.some(([px, py]) => Math.hypot(px - x, py - y) < mouth)) return [];
    const on = (edgeX: number, edgeY: number, along: Place) => ({
      flash: [toBoardPx(edgeX), toBoardPx(edgeY)] as const,
      along,
    });
    if (isNear(x, radius)) return [on(0, y, [0, 1])];
    if (isNear(width - x, radius)) return [on(width, y, [0, 1])];
    if (isNear(y, radius)) return [on(x, 0, [1, 0])];
    if (isNear(height - y, radius)) return [on(x, height, [1, 0])];
    return [];
  });
  if (touches.length !== 1) return null;
  const length = ((0.8 + 1.2 * force) * 2 * radius) / UNITS_PER_PX;
  const color = mixColors(hexColorToInt(cloth), IVORY, 70);
  return { ...touches[0]!, length, color, born: now, life: 200, strength: force };
}

const isNear = (value: number, expected: number) => Math.abs(value - expected) <= 2;

/** Draws the effects, and returns those that haven't ended. */
export function paintEffects(
  graphics: Engine.GameObjects.Graphics,
  effects: readonly TableEffect[],
  now: number,
): TableEffect[] {
  graphics.clear();
  const living = effects.filter(({ born, life }) => now - born < life);
  for (const effect of living) {
    const { color, strength } = effect;
    const age = Math.max(0, (now - effect.born) / effect.life);
    const fading = (1 - age) ** 2;
    if ("ring" in effect) {
      const { ring, from, to } = effect;
      const radius = from + (to - from) * (1 - fading);
      strokeRing(graphics, ring, radius, 2 + 2.5 * strength * (1 - age), color, 0.7 * fading);
    } else {
      const { flash, along, length } = effect;
      const half = (length / 2) * (0.7 + 0.3 * age);
      const [x, y] = flash;
      const [dx, dy] = [along[0] * half, along[1] * half];
      graphics
        .lineStyle(2.5 + 2 * strength, color, 0.85 * fading * (0.45 + 0.55 * strength))
        .lineBetween(x - dx, y - dy, x + dx, y + dy);
    }
  }
  return living;
}
