import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import { ACE, type CardCode, rankOf, type Suit } from "../../cards/identity";
import { type Action, EIGHT, haftKhabisActions, nextSeat, type Play } from "../actions";
import type { HaftKhabisState } from "../rules";

/** The selected card and the choices that belong to it. */
export interface Selection {
  card: CardCode;
  /** For a jack: the suit to follow. */
  suit: Suit | null;
  /** For a two: the player who draws. */
  target: PlayerId | null;
  /** The last card is announced. */
  declared: boolean;
}

export interface HaftKhabisTable extends BaseGameModule<HaftKhabisState> {
  readonly hand: HeldHand;
  /** The player who uses this device: on a shared device the one on turn, null for spectators. */
  readonly owner: PlayerId | null;
  readonly selection: Selection | null;
  pickCard(card: CardCode): void;
  refuseCard(card: CardCode): void;
}

export function openActions({ state, owner, hand }: HaftKhabisTable): Action[] {
  return state && owner !== null && hand.complete ? haftKhabisActions(state, owner) : [];
}

export function playableCards(table: HaftKhabisTable): Set<CardCode> {
  const plays = openActions(table).filter((action) => action.type === "play");
  return new Set(plays.map(({ card }) => card));
}

/** The selection as a move; null while it isn't a legal one. */
export function selectedPlay(table: HaftKhabisTable): Play | null {
  const { selection } = table;
  const isSelected = (action: Action): action is Play =>
    action.type === "play" &&
    action.card === selection?.card &&
    (action.suit ?? null) === selection.suit &&
    (action.target ?? null) === selection.target &&
    (action.lastCard ?? false) === selection.declared;
  return openActions(table).find(isSelected) ?? null;
}

/** All other players in seat order, starting after `player`. All players for null. */
export function seatsAfter(players: readonly PlayerId[], player: PlayerId | null): PlayerId[] {
  const seat = player === null ? -1 : players.indexOf(player);
  return seat < 0 ? [...players] : [...players.slice(seat + 1), ...players.slice(0, seat)];
}

/** The player skipped by the ace that was just played, if any. */
export function skippedPlayer(state: HaftKhabisState): PlayerId | null {
  const { lastMove, players, phase } = state;
  const isAce = lastMove?.type === "play" && rankOf(lastMove.card) === ACE;
  if (!isAce || players.length === 2 || phase === FINISHED_PHASE) return null;
  return nextSeat(state, lastMove.player);
}

/** The player on turn, if the last card let them play again. */
export function returningPlayer({ lastMove, players, turn }: HaftKhabisState): PlayerId | null {
  if (lastMove?.type !== "play" || lastMove.player !== turn) return null;
  const rank = rankOf(lastMove.card);
  return rank === EIGHT || (rank === ACE && players.length === 2) ? turn : null;
}

/** The player who drew cards in the last action, and how many. */
export function lastGain({ lastMove, phase }: HaftKhabisState): [PlayerId, number] | null {
  if (!lastMove || phase === FINISHED_PHASE) return null;
  if (lastMove.type === "draw") return [lastMove.player, lastMove.count];
  if (!("target" in lastMove) || lastMove.target === undefined) return null;
  return [lastMove.target, "count" in lastMove ? lastMove.count : 1];
}

/** Points in the direction of play, taking the text direction into account. */
export function flowArrow(
  { host }: Pick<HaftKhabisTable, "host">,
  { direction }: HaftKhabisState,
): string {
  return (direction === 1) === (host?.dir === "ltr") ? "→" : "←";
}
