import type { PlayerId } from "@/runtime/rules/state";
import type { CardCode } from "../../cards/identity";
import type { HaftKhabisState } from "../rules";

/** A card that travels: face up from a hand to the pile, or face down from the stock to a hand. */
export interface CardFlight {
  player: PlayerId;
  /** Null when nobody may see it. */
  card: CardCode | null;
  /** After the first card has left, in milliseconds. */
  delay: number;
  /** Which of the cards this is that the player gets. */
  count: number;
}

export interface MoveEffects {
  flights: CardFlight[];
  /** What was played went back into the stock. */
  shuffled: boolean;
}

export const PLAY_MS = 360;
const NEXT_CARD_MS = 170;

/** What moves on the table between two states; nothing unless one action lies between them. */
export function moveEffects(before: HaftKhabisState | null, next: HaftKhabisState): MoveEffects {
  const { lastMove, players, handCounts, discard, moveSeq, endReason } = next;
  // A resignation is an action, but leaves the one before it on record.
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
