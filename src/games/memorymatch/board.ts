import { allDiffer, listOf, oneOf, where } from "@/core/checks";
import type { GameState, PlayerId } from "@/runtime/rules/state";

/** The table that rules, bot, scene and the run alone share: eight symbols, each on two of sixteen cards. */
export const SIDE = 4;
export const CARD_COUNT = SIDE * SIDE;
export const FACE_COUNT = CARD_COUNT / 2;

/** Every card, top to bottom and left to right. */
export const CARDS: readonly number[] = Array.from({ length: CARD_COUNT }, (_, index) => index);

/** Two cards, the one that was turned first in front. */
export type CardPair = [first: number, second: number];

export interface MatchedPair {
  player: PlayerId;
  cards: CardPair;
}

export interface MemoryLastMove {
  /** The card that was just turned. */
  index: number;
  player: PlayerId;
  /** Both cards of the turn, once the second one is open. */
  pair?: CardPair;
  matched?: boolean;
}

export interface MemoryMatchState extends GameState {
  openingSeat: 0 | 1;
  phase: "flip" | "finished";
  /** The face of every card; empty in what a player may see. */
  deck: number[];
  /** The faces that a player may see; only nulls in the full state. */
  cards: (number | null)[];
  /** Two cards a pair, in the order in which they were found. */
  matched: number[];
  matchedPairs?: MatchedPair[];
  /** The cards that lie open without having been matched; a missed pair stays until the next flip. */
  open: number[];
  /** The first card of the turn that is being played. */
  first: number | null;
  scores: Record<PlayerId, number>;
  lastMove: MemoryLastMove | null;
  options: [];
}

/** Every face twice, in order. */
export const sortedDeck = (): number[] => CARDS.map((index) => index % FACE_COUNT);

export const isCard = oneOf(...CARDS);

/** Only distinct cards. */
export const isCardList = where(listOf(isCard), allDiffer);

export function isDeck(value: unknown): value is number[] {
  if (!Array.isArray(value) || value.length !== CARD_COUNT) return false;
  return sortedDeck().every((face) => value.filter((held) => held === face).length === 2);
}

/** A card that lies face down, or open only until the next flip. */
export function canTurn(
  { matched, first }: Pick<MemoryMatchState, "matched" | "first">,
  index: number,
): boolean {
  return index !== first && !matched.includes(index);
}

/** What lies face up. */
export function shownCards(
  faces: readonly (number | null)[],
  shown: readonly number[],
): (number | null)[] {
  return CARDS.map((index) => (shown.includes(index) ? faces[index]! : null));
}
