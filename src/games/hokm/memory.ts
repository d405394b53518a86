/*
 * Works out which suits each seat can't hold, from the cards played so far. The played cards carry
 * no seats, so rememberVoids replays them trick by trick, deriving each seat from the leader and
 * each next leader from the trick's winner. The result is returned only if the replay agrees with
 * the state's own record of the tricks.
 */
import { type CardCode, SUITS, type Suit, suitOf } from "../cards/identity";
import type { HokmState } from "./rules";
import { nextSeat, SEATS, type TrickPlay, trickWinnerSeat } from "./tricks";

/** The parts of the state that one seat may see. */
export type SeatView = Pick<
  HokmState,
  | "players"
  | "turn"
  | "phase"
  | "targetScore"
  | "hakemSeat"
  | "trump"
  | "hands"
  | "handSizes"
  | "playedCards"
  | "trick"
  | "tricks"
  | "scores"
> & { lastTrick: { plays: TrickPlay[] } | null };

/** By seat: the suits that it failed to follow in this hand. */
export type Voids = readonly ReadonlySet<Suit>[];

/** Replays the hand so far. Returns null if the state is inconsistent. */
export function rememberVoids(state: SeatView, hand: readonly CardCode[]): Voids | null {
  const { phase, trump, playedCards, trick, lastTrick, hakemSeat } = state;
  const { leaderSeat, plays } = trick;
  // Cards in completed tricks: with 10 cards played and 2 on the table, 8 remain, which is two
  // full tricks.
  const done = playedCards.length - plays.length;
  const isValid =
    phase === "playing" &&
    trump !== null &&
    done >= 0 &&
    done % SEATS === 0 &&
    !playedCards.some((card) => hand.includes(card));
  if (!isValid) return null;

  const voids = Array.from({ length: SEATS }, () => new Set<Suit>());
  const note = (trickPlays: readonly TrickPlay[]) => {
    for (const { seat, card } of trickPlays) {
      const led = suitOf(trickPlays[0]!.card);
      // A seat that plays another suit has none of the led suit left, and it can't get any later
      // in the hand.
      if (suitOf(card) !== led) voids[seat]!.add(led);
    }
  };
  const playsFrom = (leader: number, first: number, count: number): TrickPlay[] =>
    playedCards
      .slice(first, first + count)
      .map((card, step) => ({ seat: nextSeat(leader, step), card }));
  const isSame = (a: readonly TrickPlay[], b: readonly TrickPlay[]) =>
    a.length === b.length &&
    a.every(({ seat, card }, step) => seat === b[step]!.seat && card === b[step]!.card);

  // The replay starts from the hakem's seat as the leader of the first trick.
  let leader = hakemSeat;
  let last: TrickPlay[] = [];
  for (let first = 0; first < done; first += SEATS) {
    last = playsFrom(leader, first, SEATS);
    note(last);
    leader = trickWinnerSeat(last, trump);
  }
  // A wrong leader would assign cards to the wrong seats, so any mismatch discards all voids.
  if (leader !== leaderSeat || !isSame(plays, playsFrom(leader, done, plays.length))) return null;
  if (done > 0 && !isSame(last, lastTrick?.plays ?? [])) return null;
  note(plays);
  return voids;
}

export function voidCount(voids: Voids, seat: number): number {
  return SUITS.filter((suit) => voids[seat]!.has(suit)).length;
}
