import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import { ACE, type CardCode, rankOf, type Suit } from "../../cards/identity";
import { type Action, EIGHT, haftKhabisActions, nextSeat, type Play } from "../actions";
import type { HaftKhabisState } from "../rules";

/** The card that may be played next, and what goes with it. */
export interface Selection {
  card: CardCode;
  /** For a jack. */
  suit: Suit | null;
  /** For a two. */
  target: PlayerId | null;
  /** The last card is called. */
  declared: boolean;
}

/** What the parts of the table know of it. */
export interface HaftKhabisTable extends BaseGameModule<HaftKhabisState> {
  readonly hand: HeldHand;
  /** Who plays at this device: on a shared one whoever is on turn, for a spectator nobody. */
  readonly owner: PlayerId | null;
  readonly selection: Selection | null;
  pickCard(card: CardCode): void;
  refuseCard(card: CardCode): void;
}

/** What the player at this device may do now. */
export function openActions({ state, owner, hand }: HaftKhabisTable): Action[] {
  return state && owner !== null && hand.complete ? haftKhabisActions(state, owner) : [];
}

export function playableCards(table: HaftKhabisTable): Set<CardCode> {
  const plays = openActions(table).filter((action) => action.type === "play");
  return new Set(plays.map(({ card }) => card));
}

/** The play that the selection stands for, once it is one. */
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

/** The other players in the order of their seats, from the one after this player; for nobody, all. */
export function seatsAfter(players: readonly PlayerId[], player: PlayerId | null): PlayerId[] {
  const seat = player === null ? -1 : players.indexOf(player);
  return seat < 0 ? [...players] : [...players.slice(seat + 1), ...players.slice(0, seat)];
}

/** Whom the ace that was just played has skipped. */
export function skippedPlayer(state: HaftKhabisState): PlayerId | null {
  const { lastMove, players, phase } = state;
  const isAce = lastMove?.type === "play" && rankOf(lastMove.card) === ACE;
  if (!isAce || players.length === 2 || phase === FINISHED_PHASE) return null;
  return nextSeat(state, lastMove.player);
}

/** Who has played a card that keeps the turn, and is still on it. */
export function returningPlayer({ lastMove, players, turn }: HaftKhabisState): PlayerId | null {
  if (lastMove?.type !== "play" || lastMove.player !== turn) return null;
  const rank = rankOf(lastMove.card);
  return rank === EIGHT || (rank === ACE && players.length === 2) ? turn : null;
}

/** Who got cards from the stock by the last move, and how many. */
export function lastGain({ lastMove, phase }: HaftKhabisState): [PlayerId, number] | null {
  if (!lastMove || phase === FINISHED_PHASE) return null;
  if (lastMove.type === "draw") return [lastMove.player, lastMove.count];
  if (!("target" in lastMove) || lastMove.target === undefined) return null;
  return [lastMove.target, "count" in lastMove ? lastMove.count : 1];
}

/** The way round the table, on a page of that direction. */
export function flowArrow(
  { host }: Pick<HaftKhabisTable, "host">,
  { direction }: HaftKhabisState,
): string {
  return (direction === 1) === (host?.dir === "ltr") ? "→" : "←";
}
