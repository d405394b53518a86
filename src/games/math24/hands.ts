/*
 * Lists the hands that can be dealt, and checks the form of hands from outside.
 */
import type { Hand } from "./arithmetic";

/** Every hand can make 24. Their order decides what a shuffle deals. */
const DIGITS =
  "1234 1238 1246 1248 1257 1346 1357 1456 1478 1555 1567 1689 2223 2244 2266 " +
  "2336 2346 2348 2357 2468 2578 2668 3377 3388 3456 3478 3567 3669 4444 4468 " +
  "4578 4688 5577 5678 6666 6688 5669 2577 4558 7889 3355 1144 3357 3366 2227 " +
  "2558 1333 1127 4799 3556 3333 4457 4577 5589 2444 1467 1378 1455 3445 2377 " +
  "3347 2889 1457 3459 3566 3367 1126 3667 4455 1233 3469 3449 2367 2239 1259 " +
  "1458 1229 3378 1459 5699 3455 2345 1399 2699 5578 2247 6679 1247 1888 2359 " +
  "1789 2369 2899 2467 1147 1244 3489 2488 2337 2388 2688 1468 3356 2356 3578 " +
  "5667 1368 3788 1156 2248 2458 1359 3346 3468 3448 2349 2568 4789 1389 3668";

/**
 * Each digit becomes one number, so "1238" gives [1, 2, 3, 8]. Digits must stay ascending, because
 * solo saves are matched by their sorted numbers.
 */
export const MATH24_HANDS: readonly Hand[] = DIGITS.split(" ").map((hand) => [...hand].map(Number));

/**
 * Accepts four whole numbers from 1 to 9, even if the hand isn't listed or can't make 24.
 */
export function isHand(value: unknown): value is Hand {
  const isCard = (number: unknown) =>
    Number.isInteger(number) && (number as number) >= 1 && (number as number) <= 9;
  return Array.isArray(value) && value.length === 4 && value.every(isCard);
}
