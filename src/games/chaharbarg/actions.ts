import { FINISHED_PHASE, type GameState, type PlayerId } from "@/runtime/rules/state";
import { type CardCode, JACK, rankOf } from "../cards/identity";
import { captureSets, cardPoints } from "./captures";

/** Seats 0 and 2, or seats 1 and 3; for two players, each alone. */
export type Side = 0 | 1;

/** The score at which a side may claim the match. */
export const TARGET = 62;
export const SUR_POINTS = 5;
/** A side that has so much on record earns no more surs. */
export const SUR_LIMIT = 50;

export type Play = { type: "play"; card: CardCode; capture: CardCode[] };
export type ChaharBargMove = Play | { type: "claim" } | { type: "resign" };

/** What each side has, by side. */
export interface Tally {
  /** On record from the finished rounds. */
  scores: number[];
  /** Taken in this round. */
  captured: CardCode[][];
  surs: number[];
}

/** What a player must see to act. */
export interface Position extends Pick<GameState, "players" | "turn" | "phase">, Tally {
  /** By seat. */
  hands: CardCode[][];
  table: CardCode[];
  /** Cards still to be dealt. */
  deckCount: number;
}

export function sideOfSeat(seat: number): Side {
  return (seat % 2) as Side;
}

export function otherSide(side: Side): Side {
  return side === 0 ? 1 : 0;
}

/** What the side has won in this round so far. */
export function roundPoints({ captured, surs }: Tally, side: Side): number {
  return cardPoints(captured[side] ?? []) + SUR_POINTS * (surs[side] ?? 0);
}

/** The side's score if the round ended now. */
export function projectedTotal(tally: Tally, side: Side): number {
  return (tally.scores[side] ?? 0) + roundPoints(tally, side);
}

export function canClaim(tally: Tally, side: Side): boolean {
  const [first = 0, second = 0] = tally.scores;
  return Math.min(first, second) < TARGET && projectedTotal(tally, side) >= TARGET;
}

/** Whether clearing the table with this card counts as a sur, for either side. */
export function makesSur(
  { table, deckCount, scores }: Pick<Position, "table" | "deckCount" | "scores">,
  side: Side,
  { card, capture }: Pick<Play, "card" | "capture">,
): boolean {
  const clears = capture.length > 0 && capture.length === table.length;
  return clears && rankOf(card) !== JACK && deckCount > 0 && (scores[side] ?? 0) < SUR_LIMIT;
}

/** All that the player may do, in the order of the hand. A card that can capture must do so. */
export function listActions(state: Position, player: PlayerId): (Play | { type: "claim" })[] {
  const seat = state.players.indexOf(player);
  if (state.phase === FINISHED_PHASE || state.turn !== player || seat < 0) return [];
  const plays = (state.hands[seat] ?? []).flatMap((card) => {
    const sets = captureSets(card, state.table);
    return (sets.length > 0 ? sets : [[]]).map(
      (capture): Play => ({ type: "play", card, capture }),
    );
  });
  return canClaim(state, sideOfSeat(seat)) ? [...plays, { type: "claim" }] : plays;
}
