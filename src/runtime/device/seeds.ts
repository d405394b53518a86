import { rotateLeft } from "../random";

/** FNV-1a over the text's UTF-16 code units: turns a table's key into its decision seed. */
export function fnv1a(text: string): number {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) {
    hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  }
  return hash >>> 0;
}

/** One seed out of several numbers (the mixing steps of MurmurHash3). */
export function mixSeed(...numbers: number[]): number {
  let hash = 0x9747b28c;
  for (const number of numbers) {
    const block = Math.imul(rotateLeft(Math.imul(number, 0xcc9e2d51), 15), 0x1b873593);
    hash = (Math.imul(rotateLeft(hash ^ block, 13), 5) + 0xe6546b64) | 0;
  }
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return (hash ^ (hash >>> 16)) >>> 0;
}
