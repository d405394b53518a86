/** A higher density is hardly visible and slows down cheap phones. */
export const MAX_DENSITY = 2;

/** Pixels per game unit for things that are painted once: texts and canvas textures. */
export function paintDensity(): number {
  return Math.min(Math.ceil(devicePixelRatio || 1), MAX_DENSITY);
}
