import { fields, integer } from "@/core/checks";
import { type CardCode, isCardCode, rankOf, SUITS, type Suit, suitOf } from "../cards/identity";

/** Seats are numbered clockwise; partners sit across from each other. */
export const SEATS = 4;

/** Team 0 has seats 0 and 2, team 1 has seats 1 and 3. */
export type Team = 0 | 1;

export interface TrickPlay {
  seat: number;
  card: CardCode;
}

export const isSeat = integer(0, SEATS - 1);

export const isPlay = fields({ seat: isSeat, card: isCardCode });

export function teamOfSeat(seat: number): Team {
  return (seat % 2) as Team;
}

export function otherTeam(team: Team): Team {
  return team === 0 ? 1 : 0;
}

export function nextSeat(seat: number, steps = 1): number {
  return (seat + steps) % SEATS;
}

/** Returns the cards of the led suit, or the whole hand if there are none. */
export function followCards(hand: readonly CardCode[], plays: readonly TrickPlay[]): CardCode[] {
  const [lead] = plays;
  const following = lead ? hand.filter((card) => suitOf(card) === suitOf(lead.card)) : [];
  return following.length > 0 ? following : [...hand];
}

/** Whether `card` beats `other`, which was played earlier. */
export function beatsCard(card: CardCode, other: CardCode, trump: Suit | null): boolean {
  if (suitOf(card) === suitOf(other)) return rankOf(card) > rankOf(other);
  return suitOf(card) === trump;
}

export function winningPlay(plays: readonly TrickPlay[], trump: Suit | null): TrickPlay | null {
  let best = plays[0] ?? null;
  for (const play of plays) if (best && beatsCard(play.card, best.card, trump)) best = play;
  return best;
}

export function trickWinnerSeat(plays: readonly TrickPlay[], trump: Suit | null): number {
  return winningPlay(plays, trump)?.seat ?? 0;
}

/** Sorts trumps first, then by suit, highest rank first. */
export function sortHand(cards: readonly CardCode[], trump: Suit | null): CardCode[] {
  const place = (card: CardCode) => (suitOf(card) === trump ? -1 : SUITS.indexOf(suitOf(card)));
  return [...cards].sort((a, b) => place(a) - place(b) || rankOf(b) - rankOf(a));
}

/** Screen position of a seat: 0 near, 1 left, 2 far, 3 right. */
export function seatPosition(seat: number, viewSeat: number): number {
  return (seat - viewSeat + SEATS) % SEATS;
}
