/** A table's sounds by their names: `place` has the key `sfx-place` and the file `sfx-place.wav`. */
export function soundFiles(...names: string[]): Record<string, string> {
  return Object.fromEntries(names.map((name) => [`sfx-${name}`, `sfx-${name}.wav`]));
}
