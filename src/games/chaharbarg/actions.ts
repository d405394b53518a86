import { FINISHED_PHASE, type GameState, type PlayerId } from "@/runtime/rules/state";
import { type CardCode, JACK, rankOf } from "../cards/identity";
import { captureSets, cardPoints } from "./captures";

/** With four players: seats 0 and 2 against seats 1 and 3. With two, each player is a side. */
export type Side = 0 | 1;

/** A side may claim the match once its projected total reaches this score. */
export const TARGET = 62;
/** A sur is a capture that clears the table. `makesSur` knows the exceptions. */
export const SUR_POINTS = 5;
/** With this score from finished rounds, a side earns no more surs. */
export const SUR_LIMIT = 50;

export type Play = { type: "play"; card: CardCode; capture: CardCode[] };
export type ChaharBargMove = Play | { type: "claim" } | { type: "resign" };

/** Every list is indexed by side. */
export interface Tally {
  /** From finished rounds. */
  scores: number[];
  /** In this round. */
  captured: CardCode[][];
  surs: number[];
}

/** The part of the state that a player needs to choose a move. */
export interface Position extends Pick<GameState, "players" | "turn" | "phase">, Tally {
  /** By seat; empty for hands that the viewer may not see. */
  hands: CardCode[][];
  table: CardCode[];
  deckCount: number;
}

export function sideOfSeat(seat: number): Side {
  return (seat % 2) as Side;
}

export function otherSide(side: Side): Side {
  return side === 0 ? 1 : 0;
}

/** Points in the current round so far. */
export function roundPoints({ captured, surs }: Tally, side: Side): number {
  return cardPoints(captured[side] ?? []) + SUR_POINTS * (surs[side] ?? 0);
}

export function projectedTotal(tally: Tally, side: Side): number {
  return (tally.scores[side] ?? 0) + roundPoints(tally, side);
}

export function canClaim(tally: Tally, side: Side): boolean {
  const [first = 0, second = 0] = tally.scores;
  return Math.min(first, second) < TARGET && projectedTotal(tally, side) >= TARGET;
}

export function makesSur(
  { table, deckCount, scores }: Pick<Position, "table" | "deckCount" | "scores">,
  side: Side,
  { card, capture }: Pick<Play, "card" | "capture">,
): boolean {
  const clears = capture.length > 0 && capture.length === table.length;
  return clears && rankOf(card) !== JACK && deckCount > 0 && (scores[side] ?? 0) < SUR_LIMIT;
}

/** Legal moves, in the order of the hand. A card that can capture must capture. */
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
