import { rotateLeft } from "@/runtime/random";

/**
 * Returns the SHA-256 hash of the UTF-8 text as 64 hexadecimal digits. The browser's
 * `crypto.subtle.digest` can't be used, because it is asynchronous and rules are synchronous.
 */
export function sha256Hex(text: string): string {
  const words = paddedWords(new TextEncoder().encode(text));
  const hash = Int32Array.from(FIRST_HASH);
  for (let from = 0; from < words.length; from += BLOCK_WORDS) {
    mixBlock(hash, words.subarray(from, from + BLOCK_WORDS));
  }
  return Array.from(hash, (word) => (word >>> 0).toString(16).padStart(8, "0")).join("");
}

const BLOCK_WORDS = 16;
const ROUNDS = 64;

const PRIMES = firstPrimes(ROUNDS);
/** SHA-256 defines its constants as the first 32 fractional bits of these roots. */
const FIRST_HASH = PRIMES.slice(0, 8).map((prime) => fractionBits(Math.sqrt(prime)));
const ROUND_KEYS = PRIMES.map((prime) => fractionBits(Math.cbrt(prime)));

function firstPrimes(count: number): number[] {
  const primes: number[] = [];
  for (let n = 2; primes.length < count; n++) {
    if (primes.every((prime) => n % prime !== 0)) primes.push(n);
  }
  return primes;
}

function fractionBits(root: number): number {
  return ((root % 1) * 2 ** 32) | 0;
}

/** Pads the message as SHA-256 requires: a single 1 bit, zeros, and the length in bits. */
function paddedWords(bytes: Uint8Array): Int32Array {
  const blocks = Math.ceil((bytes.length + 9) / 64);
  const words = new Int32Array(blocks * BLOCK_WORDS);
  const put = (byte: number, at: number) => {
    words[at >> 2]! |= byte << (24 - (at % 4) * 8);
  };
  bytes.forEach(put);
  put(0x80, bytes.length);
  words[words.length - 2] = Math.floor(bytes.length / 2 ** 29);
  words[words.length - 1] = bytes.length << 3;
  return words;
}

/** Keeps the variable names of the SHA-256 standard, for easy comparison. */
function mixBlock(hash: Int32Array, block: Int32Array): void {
  const w = new Int32Array(ROUNDS);
  w.set(block);
  for (let i = BLOCK_WORDS; i < ROUNDS; i++) {
    const [x, y] = [w[i - 15]!, w[i - 2]!];
    const s0 = rotateRight(x, 7) ^ rotateRight(x, 18) ^ (x >>> 3);
    const s1 = rotateRight(y, 17) ^ rotateRight(y, 19) ^ (y >>> 10);
    w[i] = w[i - 16]! + s0 + w[i - 7]! + s1;
  }
  let [a, b, c, d, e, f, g, h] = hash as unknown as Eight;
  for (let i = 0; i < ROUNDS; i++) {
    const s1 = rotateRight(e, 6) ^ rotateRight(e, 11) ^ rotateRight(e, 25);
    const t1 = (h + s1 + ((e & f) ^ (~e & g)) + ROUND_KEYS[i]! + w[i]!) | 0;
    const s0 = rotateRight(a, 2) ^ rotateRight(a, 13) ^ rotateRight(a, 22);
    const t2 = (s0 + ((a & b) ^ (a & c) ^ (b & c))) | 0;
    [a, b, c, d, e, f, g, h] = [(t1 + t2) | 0, a, b, c, (d + t1) | 0, e, f, g];
  }
  [a, b, c, d, e, f, g, h].forEach((word, i) => {
    hash[i]! += word;
  });
}

type Eight = [number, number, number, number, number, number, number, number];

function rotateRight(word: number, bits: number): number {
  return rotateLeft(word, 32 - bits);
}
