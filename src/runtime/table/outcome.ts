import type { TableModule, TableOutcome } from "../contract";
import type { PlayerId } from "../rules/state";

/** Somebody, or nobody because the game was drawn. */
export type Winner = PlayerId | "draw";

export type OutcomeClass = "win" | "loss" | "draw" | "table" | "watch";

/** The sound of each end; `table` is a shared device, `watch` somebody else's game. */
export const RESULT_SFX: Record<OutcomeClass, string> = {
  win: "sfx-win",
  watch: "sfx-win",
  table: "sfx-win",
  loss: "sfx-lose",
  draw: "sfx-tie",
};

/** The 0-based place of the ranking's index-th player; players of one tier share theirs. */
export function placeOf(outcome: Pick<TableOutcome, "tiers">, index: number): number {
  if (!outcome.tiers) return index;
  let end = 0;
  for (const [place, size] of outcome.tiers.entries()) {
    end += size;
    if (index < end) return place;
  }
  return outcome.tiers.length + index - end;
}

export function isDrawOutcome({ draw, ranking, tiers }: TableOutcome): boolean {
  return !!draw || (ranking.length > 0 && (tiers?.[0] ?? 0) >= ranking.length);
}

/** Those in first place; nobody on a draw. */
export function outcomeWinners(outcome: TableOutcome): PlayerId[] {
  if (isDrawOutcome(outcome)) return [];
  return outcome.ranking.filter((_, index) => placeOf(outcome, index) === 0);
}

/** What the end means to this device. */
export function outcomeClass(
  outcome: TableOutcome,
  myPlayerId: PlayerId | null,
  spectating: boolean,
): OutcomeClass {
  if (spectating) return "watch";
  const played = myPlayerId === null || outcome.ranking.includes(myPlayerId);
  if (!played) return "watch";
  if (isDrawOutcome(outcome)) return "draw";
  if (myPlayerId === null) return "table";
  return outcomeWinners(outcome).includes(myPlayerId) ? "win" : "loss";
}

export function hasPresentation(
  module: TableModule,
): module is TableModule & Required<Pick<TableModule, "presentation">> {
  return typeof module.presentation === "function";
}
