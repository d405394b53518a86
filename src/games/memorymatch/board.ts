import { allDiffer, listOf, oneOf, where } from "@/core/checks";
import type { GameState, PlayerId } from "@/runtime/rules/state";

/** Shared by rules, bot, scene and solo play: 16 cards, two for each of eight symbols. */
export const SIDE = 4;
export const CARD_COUNT = SIDE * SIDE;
export const FACE_COUNT = CARD_COUNT / 2;

/** All card indices, row by row from the top left. */
export const CARDS: readonly number[] = Array.from({ length: CARD_COUNT }, (_, index) => index);

/** In the order in which they were turned. */
export type CardPair = [first: number, second: number];

export interface MatchedPair {
  player: PlayerId;
  cards: CardPair;
}

export interface MemoryLastMove {
  /** The card turned by this move. */
  index: number;
  player: PlayerId;
  /** Both cards of the turn; set when the second one is turned. */
  pair?: CardPair;
  matched?: boolean;
}

export interface MemoryMatchState extends GameState {
  openingSeat: 0 | 1;
  phase: "flip" | "finished";
  /** The face of every card; empty in views. */
  deck: number[];
  /** The faces visible to players, null for hidden ones. All null in the full state. */
  cards: (number | null)[];
  /** Pairs in the order found, two entries per pair. */
  matched: number[];
  matchedPairs?: MatchedPair[];
  /** Face-up cards that aren't matched. Two different cards stay open until the next flip. */
  open: number[];
  /** The first card of the current turn, or null. */
  first: number | null;
  scores: Record<PlayerId, number>;
  lastMove: MemoryLastMove | null;
  options: [];
}

export const sortedDeck = (): number[] => CARDS.map((index) => index % FACE_COUNT);

export const isCard = oneOf(...CARDS);

export const isCardList = where(listOf(isCard), allDiffer);

export function isDeck(value: unknown): value is number[] {
  if (!Array.isArray(value) || value.length !== CARD_COUNT) return false;
  return sortedDeck().every((face) => value.filter((held) => held === face).length === 2);
}

/** True for unmatched cards, including an open one that the next flip turns back. */
export function canTurn(
  { matched, first }: Pick<MemoryMatchState, "matched" | "first">,
  index: number,
): boolean {
  return index !== first && !matched.includes(index);
}

/** Hides the faces of all cards except `open`. */
export function shownCards(
  faces: readonly (number | null)[],
  shown: readonly number[],
): (number | null)[] {
  return CARDS.map((index) => (shown.includes(index) ? faces[index]! : null));
}
