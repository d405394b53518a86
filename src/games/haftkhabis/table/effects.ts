import type { PlayerId } from "@/runtime/rules/state";
import type { CardCode } from "../../cards/identity";
import type { HaftKhabisState } from "../rules";

/** A card to animate: face up from a hand to the pile, or face down from the stock to a hand. */
export interface CardFlight {
  player: PlayerId;
  /** Null for a hidden card. */
  card: CardCode | null;
  /** Milliseconds after the first card. */
  delay: number;
  /** Position among the cards that the player draws, from 1; 0 for a played card. */
  count: number;
}

export interface MoveEffects {
  flights: CardFlight[];
  /** The discard pile has become the new stock. */
  shuffled: boolean;
}

export const PLAY_MS = 360;
const NEXT_CARD_MS = 170;

/** The animations between two states. Empty unless exactly one action lies between them. */
export function moveEffects(before: HaftKhabisState | null, next: HaftKhabisState): MoveEffects {
  const { lastMove, players, handCounts, discard, moveSeq, endReason } = next;
  // A resignation leaves `lastMove` unchanged; don't animate it again.
  const isOneFurther = before?.moveSeq === moveSeq - 1 && endReason !== "resign";
  if (!isOneFurther || !lastMove) return { flights: [], shuffled: false };
  const flights: CardFlight[] = [];
  const played = lastMove.type === "play" ? lastMove : null;
  if (played) flights.push({ player: played.player, card: played.card, delay: 0, count: 0 });
  let delay = played ? PLAY_MS : 0;
  const target = "target" in lastMove ? lastMove.target : undefined;
  const others = players.filter((player) => player !== target);
  for (const player of target === undefined ? others : [target, ...others]) {
    const held = before.handCounts[player]! - (player === played?.player ? 1 : 0);
    for (let count = 1; count <= handCounts[player]! - held; count++) {
      flights.push({ player, card: null, delay, count });
      delay += NEXT_CARD_MS;
    }
  }
  return { flights, shuffled: discard.length < before.discard.length + (played ? 1 : 0) };
}
