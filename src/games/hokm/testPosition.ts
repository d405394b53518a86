import { openRandomStream } from "@/runtime/random";
import { type CardCode, fullDeck, type Suit } from "../cards/identity";
import rules, { type HokmState } from "./rules";
import { nextSeat, SEATS, trickWinnerSeat } from "./tricks";

interface Cards {
  /** The hand of player 1 (seat 0). The other hands are filled from the remaining cards. */
  hand: string;
  /** Cards of the current trick; seat 3 played the last one. */
  trick?: string;
  trump?: Suit;
  /** Cards of finished tricks, four per trick. Seat `hakemSeat` led the first one. */
  played?: string;
}

/** A test state in which player 1 is on turn. */
export function position(cards: Cards, changes: Partial<HokmState> = {}): HokmState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const split = (text = "") => text.split(" ").filter(Boolean);
  const trump = cards.trump ?? "S";
  const [hand, onTrick] = [split(cards.hand), split(cards.trick)];
  const leaderSeat = nextSeat(0, SEATS - onTrick.length);
  const plays = onTrick.map((card, step) => ({ seat: nextSeat(leaderSeat, step), card }));
  const fresh = rules.initialState([1, 2, 3, 4], {}, random);

  const rounds = 13 - hand.length;
  const named = new Set([...hand, ...onTrick, ...split(cards.played)]);
  const others = fullDeck().filter((card) => !named.has(card));
  const played = [...split(cards.played)];
  while (played.length < SEATS * rounds) played.push(others.pop()!);
  const hands: CardCode[][] = [hand, [], [], []];
  for (const seat of [1, 2, 3]) {
    const size = hand.length - plays.filter((play) => play.seat === seat).length;
    hands[seat] = others.splice(0, size);
  }
  // Find the seat that led the first trick from the one that leads now.
  const hakemSeat = [0, 1, 2, 3].find((seat) => leaderAfter(played, seat, trump) === leaderSeat);
  const last = played.slice(-SEATS);
  const before = leaderAfter(played.slice(0, -SEATS), hakemSeat ?? 0, trump);
  const lastPlays = last.map((card, step) => ({ seat: nextSeat(before, step), card }));
  const lastTrick = { plays: lastPlays, winnerSeat: leaderSeat, ledSuit: "S" as const };
  const state: HokmState = {
    ...fresh,
    phase: "playing",
    turn: 1,
    trump,
    hands,
    deck: [],
    hakemSeat: hakemSeat ?? 0,
    trick: { leaderSeat, plays },
    playedCards: [...played, ...onTrick],
    lastTrick: last.length > 0 ? lastTrick : null,
    ...changes,
  };
  const read = rules.readState(state);
  if (!read) throw new Error("No such position");
  return read;
}

function leaderAfter(played: readonly CardCode[], first: number, trump: Suit): number {
  let leader = first;
  for (let from = 0; from < played.length; from += SEATS) {
    const cards = played.slice(from, from + SEATS);
    const plays = cards.map((card, step) => ({ seat: nextSeat(leader, step), card }));
    leader = trickWinnerSeat(plays, trump);
  }
  return leader;
}
