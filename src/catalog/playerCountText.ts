/*
 * Builds one translated phrase from a game's player limits and the seat counts it offers. Separate
 * counts are joined with "or" when a range would be misleading; otherwise a single number or a
 * range is used.
 */
import { listFormat, numberFormat } from "@/core/format";
import type { Translate } from "@/i18n/translation";

export interface PlayerCapacity {
  min: number;
  max: number;
  seating?: string;
  teamSizes?: readonly number[];
}

/**
 * The number of players as text, for a game's card (`catalog`) or for a shared device (`local`).
 */
export function playerCountText(
  { min: fewest, max: most, seating, teamSizes = [] }: PlayerCapacity,
  seatCounts: readonly number[],
  language: string,
  t: Translate,
  context: "catalog" | "local" = "catalog",
): string {
  const local = context === "local";
  const min = local ? (seatCounts[0] ?? fewest) : fewest;
  // Relies on `seatCounts` being in ascending order. If it is empty, both ends become `fewest`.
  const max = local ? (seatCounts.at(-1) ?? min) : most;
  const teams = seating === "teams";
  const fullTeams = teamSizes.reduce((sum, size) => sum + size, 0);

  const { format } = numberFormat(language);
  const label = (players: string, count: number) =>
    t(local ? "modes.local.players" : "hub.playerRange", { players, count });
  const withTeams = (players: string) => t("gamesPage.withTeams", { players });

  // With 2 to 4 players, the counts [2, 4] are fewer than the 3 whole numbers in the range, so the
  // text lists them.
  const hasGaps = seatCounts.length < max - min + 1;
  if (seatCounts.length > 1 && (hasGaps || teams)) {
    const labels = seatCounts.map((count) => {
      const text = label(format(count), count);
      // Team sizes [2, 2] add up to 4, so only the entry for 4 players mentions teams.
      return teams && count === fullTeams ? withTeams(text) : text;
    });
    return listFormat(language, { type: "disjunction" }).format(labels);
  }

  const text = label(rangeText(), max);
  return teams && (!local || max === fullTeams) ? withTeams(text) : text;

  function rangeText(): string {
    if (min === max) return format(min);
    if (local) return t("modes.local.range", { min: format(min), max: format(max) });
    return `${format(min)}–${format(max)}`;
  }
}
