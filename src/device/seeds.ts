import { rotateLeft } from "@/runtime/random";

/** Combines numbers into one seed, with the mixing steps of MurmurHash3. */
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
