import type { PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  deedPositions,
  districtBuildingPrice,
  districtMembers,
  HOTEL_LEVEL,
  mortgageInterest,
  mortgageValue,
} from "./board";
import { buildingPriceAt, buildingSaleValue } from "./property";
import {
  type BankLine,
  type BankLineType,
  type Piece,
  type PropertyState,
  priceKey,
} from "./state";

const STOCK: Readonly<Record<Piece, number>> = { houses: 32, hotels: 12 };
/** The number of houses that a hotel needs when it is sold back to houses. */
const HOUSES_UNDER_HOTEL = HOTEL_LEVEL - 1;

/** The pieces that the bank has left. A hotel counts as no houses. */
export function buildingStock(buildings: PropertyState["buildings"]): Record<Piece, number> {
  const stock = { ...STOCK };
  for (const level of Object.values(buildings)) {
    if (level === HOTEL_LEVEL) stock.hotels -= 1;
    else stock.houses -= level;
  }
  return stock;
}

export function nextPiece({ buildings }: Pick<PropertyState, "buildings">, street: number): Piece {
  return (buildings[street] ?? 0) === HOTEL_LEVEL - 1 ? "hotels" : "houses";
}

/**
 * Everything that the player can do with the bank now, in board order. In debt, only what brings
 * cash.
 */
export function managementLines(
  state: PropertyState,
  player: PlayerId,
  inDebt: boolean,
): BankLine[] {
  const { owners, mortgages, buildings } = state;
  const stock = buildingStock(buildings);
  const cash = state.cash[player] ?? 0;
  return deedPositions.flatMap((position) => {
    if (owners[position] !== player) return [];
    const lines: BankLineType[] = [];
    const district = districtMembers(position);
    const levels = district.map((street) => buildings[street] ?? 0);
    const level = buildings[position] ?? 0;
    if (!levels.some(Boolean)) {
      if (!mortgages[position]) lines.push("mortgage");
      else if (!inDebt && cash >= redemptionPrice(position)) lines.push("redeem");
    }
    if (level > 0 && level === Math.max(...levels)) {
      if (level < HOTEL_LEVEL || stock.houses >= HOUSES_UNDER_HOTEL) lines.push("sell");
      else if (levels.indexOf(HOTEL_LEVEL) === district.indexOf(position)) lines.push("sellGroup");
    }
    const mayBuild =
      !inDebt &&
      district.length > 0 &&
      level < HOTEL_LEVEL &&
      level === Math.min(...levels) &&
      stock[nextPiece(state, position)] > 0 &&
      cash >= districtBuildingPrice(position) &&
      district.every((street) => owners[street] === player && !mortgages[street]);
    if (mayBuild) lines.push("build");
    return lines.map((type) => ({ type, position }));
  });
}

export function redemptionPrice(position: number): number {
  return mortgageValue(position) + mortgageInterest(position);
}

/**
 * Applies a line to this state. If a building was won in an auction, its price is stored, because
 * it determines the price when it is sold.
 */
export function applyBankOp(
  state: PropertyState,
  player: PlayerId,
  { type, position }: BankLine,
  price: number | null = null,
): void {
  const { cash, mortgages, buildings } = state;
  if (type === "mortgage") {
    mortgages[position] = true;
    cash[player]! += mortgageValue(position);
  } else if (type === "redeem") {
    delete mortgages[position];
    cash[player]! -= redemptionPrice(position);
  } else if (type === "build") {
    const usual = districtBuildingPrice(position);
    const level = (buildings[position] ?? 0) + 1;
    cash[player]! -= price ?? usual;
    buildings[position] = level;
    if (price !== null && price !== usual) {
      state.buildingPrices = { ...state.buildingPrices, [priceKey(position, level)]: price };
    }
  } else if (type === "sell") {
    cash[player]! += sellBuildings(state, position, 1);
  } else {
    for (const street of districtMembers(position)) {
      cash[player]! += sellBuildings(state, street, buildings[street] ?? 0);
    }
  }
}

/** Sells buildings on a street, the highest level first. Returns the cash for them. */
export function sellBuildings(state: PropertyState, position: number, count: number): number {
  const { buildings, buildingPrices } = state;
  let cash = 0;
  for (let sold = 0; sold < count; sold++) {
    const level = buildings[position]!;
    cash += Math.floor(buildingPriceAt(state, position, level) / 2);
    delete buildingPrices?.[priceKey(position, level)];
    if (level > 1) buildings[position] = level - 1;
    else delete buildings[position];
  }
  if (buildingPrices && Object.keys(buildingPrices).length === 0) delete state.buildingPrices;
  return cash;
}

/** The price on a line's button. Takes the lines of the open order into account. */
export function bankLinePrice(
  state: PropertyState,
  { type, position }: { type: BankLineType | "claim"; position: number },
): number {
  if (type === "build" || type === "claim") return districtBuildingPrice(position);
  if (type === "redeem") return redemptionPrice(position);
  if (type === "mortgage") return mortgageValue(position);
  return buildingSaleValue(state, position, type === "sellGroup", state.bankOrder?.ops);
}

export function previewBankLines(
  state: PropertyState,
  player: PlayerId,
  lines: readonly BankLine[],
): PropertyState {
  if (lines.length === 0) return state;
  const { cash, mortgages, buildings, buildingPrices } = state;
  const preview: PropertyState = {
    ...state,
    ...cloneState({ cash, mortgages, buildings }),
    ...(buildingPrices && { buildingPrices: { ...buildingPrices } }),
    bankOrder: null,
  };
  for (const line of lines) applyBankOp(preview, player, line);
  preview.bank = buildingStock(preview.buildings);
  return preview;
}
