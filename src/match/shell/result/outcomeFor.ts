import type { TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { isDrawOutcome, outcomeWinners } from "@/runtime/table/outcome";

/** The outcome for one player; null if they didn't play. */
export function outcomeFor(
  outcome: TableOutcome,
  player: PlayerId,
): "win" | "loss" | "draw" | null {
  if (!outcome.ranking.includes(player)) return null;
  if (isDrawOutcome(outcome)) return "draw";
  return outcomeWinners(outcome).includes(player) ? "win" : "loss";
}
