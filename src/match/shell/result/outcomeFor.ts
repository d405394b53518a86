import type { TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { isDrawOutcome, outcomeWinners } from "@/runtime/table/outcome";

/** What an outcome means to one player; null for whoever did not play. */
export function outcomeFor(
  outcome: TableOutcome,
  player: PlayerId,
): "win" | "loss" | "draw" | null {
  if (!outcome.ranking.includes(player)) return null;
  if (isDrawOutcome(outcome)) return "draw";
  return outcomeWinners(outcome).includes(player) ? "win" : "loss";
}
