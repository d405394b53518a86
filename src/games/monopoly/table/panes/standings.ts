/*
 * Lists the players in the order of the final ranking, each with a place, the net worth and the
 * parts that make it up. The total is taken from the state's `worth`, while deeds and buildings
 * are added up here for display.
 */
import type { TableOutcome } from "@/runtime/contract";
import { placeOf } from "@/runtime/table/outcome";
import { deedPositions, deedPrice, districtBuildingPrice, mortgageValue } from "../../board";
import type { PaneContext } from "../paneContext";
import { box } from "./kit";

export function finalStandings(
  context: PaneContext,
  { ranking, draw, tiers }: TableOutcome,
): HTMLElement {
  const { state, t, num, name, join } = context;
  const { cash, owners, mortgages, buildings, worth } = state;
  // A draw puts everybody into one tier, so all share the first place.
  const shared = draw ? [ranking.length] : tiers;
  // Players who share a place count for the next one: after two second places comes the fourth.
  const placeAt = (index: number) => {
    const place = placeOf({ tiers: shared }, index);
    // Converts a tier into the number of players ahead. With tiers of 1, 2 and 1, the last player
    // is in tier 2: 1 + 2 = 3 are ahead, which gives fourth place. Without tiers the place is used
    // as it is.
    return shared?.slice(0, place).reduce((sum, size) => sum + size, 0) ?? place;
  };
  const rows = ranking.map((player, index) => {
    const owned = deedPositions.filter((position) => owners[position] === player);
    const sum = (value: (position: number) => number) =>
      num(owned.reduce((total, position) => total + value(position), 0));
    // A mortgaged deed counts with its mortgage value instead of its price.
    const deeds = sum((deed) => (mortgages[deed] ? mortgageValue(deed) : deedPrice(deed)));
    const built = sum((deed) => (buildings[deed] ?? 0) * districtBuildingPrice(deed));
    const rank = t("ui.standings.rank", { n: num(placeAt(index) + 1) });
    return box(context, "p", "monopoly-standing", [
      box(context, "strong", "", [join(rank, name(player))]),
      box(context, "b", "", [t("ui.standings.total", { n: num(worth[player]!) })]),
      box(context, "small", "", [
        join(
          `${t("ui.standings.cash")} ${num(cash[player]!)}`,
          `${t("ui.standings.deeds")} ${deeds}`,
          `${t("ui.standings.buildings")} ${built}`,
        ),
      ]),
    ]);
  });
  return box(context, "div", "monopoly-standings", [
    box(context, "h4", "", [t("ui.standings.title")]),
    ...rows,
  ]);
}
