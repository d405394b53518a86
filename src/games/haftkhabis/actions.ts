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

/** Whether a card of that rank does something when it is played. */
export function isSpecial(rank: number): boolean {
  return SPECIAL_RANKS.includes(rank);
}

/** So many cards each seven adds to the penalty. */
export const SEVEN_PENALTY = 2;

export type Play = {
  type: "play";
  card: CardCode;
  /** What must follow a jack. */
  suit?: Suit;
  /** Who draws a card for a two. */
  target?: PlayerId;
  /** Whether the last card is called, with two cards in hand. */
  lastCard?: boolean;
};
export type Action = Play | { type: "draw" } | { type: "pass" } | { type: "catch_last_card" };

/** What a player must see to act; records are by player. */
export interface Position extends Pick<GameState, "players" | "turn" | "phase"> {
  topCard: CardCode;
  /** What must be followed. */
  suit: Suit;
  /** 1 goes to the next higher seat, −1 to the next lower. */
  direction: 1 | -1;
  /** The cards that whoever is on turn must take, unless a seven answers. */
  pendingDraw: number;
  /** Hands, the card drawn last at the end; a player sees only the own one. */
  secret: Record<PlayerId, CardCode[]>;
  handCounts: Record<PlayerId, number>;
  lastMove: MoveRecord | null;
}

const COURT_SCORES: Record<number, number> = { [JACK]: 20, [QUEEN]: 3, [KING]: 4, [ACE]: 11 };

/** What the card counts against whoever still holds it at the end. */
export function cardScore(card: CardCode): number {
  return COURT_SCORES[rankOf(card)] ?? rankOf(card);
}

/** Who comes after that player, as the order of play goes now. */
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

/** Whoever played down to one card without saying so, until somebody else has acted. */
export function catchablePlayer(
  { lastMove, handCounts }: Pick<Position, "lastMove" | "handCounts">,
  catcher: PlayerId,
): PlayerId | null {
  const missed = lastMove?.type === "play" && lastMove.missedLastCard;
  if (!missed || lastMove.player === catcher) return null;
  return handCounts[lastMove.player] === 1 ? lastMove.player : null;
}

/** All that the player may do: plays in the order of the hand, then a catch, then to draw or to pass. */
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
