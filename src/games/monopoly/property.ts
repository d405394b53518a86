import type { PlayerId } from "@/runtime/rules/state";
import {
  boardSpaces,
  deedPositions,
  deedPrice,
  districtBuildingPrice,
  districtMembers,
  mortgageValue,
} from "./board";
import { type AuctionRecord, type BankLine, type PropertyState, priceKey } from "./state";

/** The value of deeds and buildings according to the rules. No function changes the state. */

type Estate = Pick<PropertyState, "owners" | "mortgages" | "buildings">;
type PaidBuildings = Pick<PropertyState, "buildings" | "buildingPrices">;

/** The price that was paid for the building of this level. */
export function buildingPriceAt(
  { buildingPrices }: Pick<PropertyState, "buildingPrices">,
  position: number,
  level: number,
): number {
  return buildingPrices?.[priceKey(position, level)] ?? districtBuildingPrice(position);
}

/**
 * The cash for a `sell` line, or with `wholeDistrict` for a `sellGroup` line, if it follows the
 * staged lines of a bank order.
 */
export function buildingSaleValue(
  state: PaidBuildings,
  position: number,
  wholeDistrict: boolean,
  staged: readonly BankLine[] = [],
): number {
  const streets = wholeDistrict ? districtMembers(position) : [position];
  const sold = streets.flatMap((street) => {
    const paid = pricesPaid(state, street, staged);
    return wholeDistrict ? paid : paid.slice(-1);
  });
  return sold.reduce((cash, price) => cash + Math.floor(price / 2), 0);
}

function pricesPaid(state: PaidBuildings, street: number, staged: readonly BankLine[]): number[] {
  const levels = state.buildings[street] ?? 0;
  let paid = Array.from({ length: levels }, (_, level) =>
    buildingPriceAt(state, street, level + 1),
  );
  for (const { type, position } of staged) {
    if (type === "sellGroup" && districtMembers(street).includes(position)) paid = [];
    else if (position !== street) continue;
    else if (type === "build") paid.push(districtBuildingPrice(street));
    else if (type === "sell") paid.pop();
  }
  return paid;
}

/**
 * The rent for landing on a space with this roll. With `null` as payer, the rent for anybody but
 * the owner.
 */
export function rentFor(
  { owners, mortgages, buildings }: Estate,
  position: number,
  payer: PlayerId | null,
  diceTotal: number,
): number {
  const owner = owners[position] ?? null;
  const space = boardSpaces[position];
  if (!space || owner === null || owner === payer || mortgages[position]) return 0;
  const { kind, rents } = space;
  if (rents) {
    const level = buildings[position] ?? 0;
    const isWhole = districtMembers(position).every((street) => owners[street] === owner);
    return rents[level]! * (level === 0 && isWhole ? 2 : 1);
  }
  const held = deedPositions.filter(
    (deed) => boardSpaces[deed]!.kind === kind && owners[deed] === owner,
  ).length;
  if (kind === "station") return STATION_RENT * 2 ** (held - 1);
  return diceTotal * (held === 2 ? UTILITY_FACTORS.both : UTILITY_FACTORS.one);
}

/** The rent with one station. Each further station doubles it. */
export const STATION_RENT = 25;
/** The rent is the dice total multiplied by these. */
export const UTILITY_FACTORS = { one: 4, both: 10 };

/** Cash, plus deeds and buildings at their printed prices. Mortgaged deeds count half. */
export function netWorth(state: Estate & Pick<PropertyState, "cash">, player: PlayerId): number {
  let worth = state.cash[player] ?? 0;
  for (const position of deedPositions) {
    if (state.owners[position] !== player) continue;
    worth += state.mortgages[position] ? mortgageValue(position) : deedPrice(position);
    worth += (state.buildings[position] ?? 0) * districtBuildingPrice(position);
  }
  return worth;
}

/** The lowest bid allowed now. The first bid for a deed must be at least half its price. */
export function minimumBid({ kind, highBid, highBidder, position }: AuctionRecord): number {
  const floor = kind === "deed" && highBidder === null ? mortgageValue(position) : 1;
  return Math.max(highBid + 1, floor);
}

/** Whether the owner can trade the deed. There mustn't be any buildings in its district. */
export function deedTradable(
  { owners, buildings }: Pick<PropertyState, "owners" | "buildings">,
  owner: PlayerId,
  position: number,
): boolean {
  return (
    boardSpaces[position]?.price !== undefined &&
    owners[position] === owner &&
    !districtMembers(position).some((street) => buildings[street])
  );
}
