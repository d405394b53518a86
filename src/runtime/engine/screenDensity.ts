/** More would hardly be seen, and slow down cheap phones. */
export const MAX_DENSITY = 2;

/** Pixels for a game unit in what is painted once: texts and canvas textures. */
export function paintDensity(): number {
  return Math.min(Math.ceil(devicePixelRatio || 1), MAX_DENSITY);
}
