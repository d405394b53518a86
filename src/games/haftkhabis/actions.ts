import { FINISHED_PHASE, type GameState, type PlayerId } from "@/runtime/rules/state";
import {
  ACE,
  type CardCode,
  JACK,
  KING,
  QUEEN,
  rankOf,
  SUITS,
  type Suit,
  suitOf,
} from "../cards/identity";
import type { MoveRecord } from "./moveRecord";

export const TWO = 2;
export const SEVEN = 7;
export const EIGHT = 8;
export const TEN = 10;

const SPECIAL_RANKS: readonly number[] = [TWO, SEVEN, EIGHT, TEN, JACK, ACE];

/** Whether cards of this rank have an effect. */
export function isSpecial(rank: number): boolean {
  return SPECIAL_RANKS.includes(rank);
}

/** Each seven adds this many cards to the penalty. */
export const SEVEN_PENALTY = 2;

export type Play = {
  type: "play";
  card: CardCode;
  /** The suit that must follow; required for a jack. */
  suit?: Suit;
  /** The player who draws a card; required for a two. */
  target?: PlayerId;
  /** Announces the last card. Only allowed with two cards in hand. */
  lastCard?: boolean;
};
export type Action = Play | { type: "draw" } | { type: "pass" } | { type: "catch_last_card" };

/** The part of the state that a player needs to choose an action. Records are keyed by player. */
export interface Position extends Pick<GameState, "players" | "turn" | "phase"> {
  topCard: CardCode;
  /** The suit to follow, which a jack may have changed. */
  suit: Suit;
  /** 1 continues with the next higher seat, −1 with the next lower. */
  direction: 1 | -1;
  /** Cards that the player on turn must draw, unless they answer with a seven. */
  pendingDraw: number;
  /** Hands in the order drawn, the newest card last. Views only contain the viewer's own. */
  secret: Record<PlayerId, CardCode[]>;
  handCounts: Record<PlayerId, number>;
  lastMove: MoveRecord | null;
}

const COURT_SCORES: Record<number, number> = { [JACK]: 20, [QUEEN]: 3, [KING]: 4, [ACE]: 11 };

/** Points that the card counts against a player who holds it at the end. */
export function cardScore(card: CardCode): number {
  return COURT_SCORES[rankOf(card)] ?? rankOf(card);
}

/** The player who comes `steps` turns after `player` in the current direction. */
export function nextSeat(
  { players, direction }: Pick<Position, "players" | "direction">,
  player: PlayerId,
  steps = 1,
): PlayerId {
  const seat = players.indexOf(player) + steps * direction;
  return players[(seat + steps * players.length) % players.length]!;
}

export function isPlayable(
  { topCard, suit, pendingDraw }: Pick<Position, "topCard" | "suit" | "pendingDraw">,
  card: CardCode,
): boolean {
  const rank = rankOf(card);
  if (pendingDraw > 0) return rank === SEVEN;
  return rank === JACK || suitOf(card) === suit || rank === rankOf(topCard);
}

/** The player who kept one card without announcing it. Can only be caught until the next action. */
export function catchablePlayer(
  { lastMove, handCounts }: Pick<Position, "lastMove" | "handCounts">,
  catcher: PlayerId,
): PlayerId | null {
  const missed = lastMove?.type === "play" && lastMove.missedLastCard;
  if (!missed || lastMove.player === catcher) return null;
  return handCounts[lastMove.player] === 1 ? lastMove.player : null;
}

/** Legal actions: plays in the order of the hand, then catching, then drawing or passing. */
export function haftKhabisActions(state: Position, player: PlayerId): Action[] {
  if (state.phase === FINISHED_PHASE || state.turn !== player) return [];
  const hand = state.secret[player] ?? [];
  const hasDrawn = state.phase === "drawn";
  const actions: Action[] = (hasDrawn ? hand.slice(-1) : hand)
    .filter((card) => isPlayable(state, card))
    .flatMap((card) => playsOf(state, player, card))
    .flatMap((play) =>
      hand.length === 2 ? [true, false].map((lastCard) => ({ ...play, lastCard })) : [play],
    );
  const mustDraw = actions.length === 0 || state.pendingDraw > 0;
  if (catchablePlayer(state, player) !== null) actions.push({ type: "catch_last_card" });
  if (hasDrawn) actions.push({ type: "pass" });
  else if (mustDraw) actions.push({ type: "draw" });
  return actions;
}

function playsOf({ players }: Position, player: PlayerId, card: CardCode): Play[] {
  const play: Play = { type: "play", card };
  if (rankOf(card) === JACK) return SUITS.map((suit) => ({ ...play, suit }));
  if (rankOf(card) !== TWO) return [play];
  return players.filter((other) => other !== player).map((target) => ({ ...play, target }));
}
