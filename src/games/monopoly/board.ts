/** Fixed data of the board, for rules, bots, scene and panes. */

export type District =
  "market" | "oldTown" | "theatre" | "east" | "university" | "midtown" | "gardens" | "foothills";

export type SpaceKind =
  | "go"
  | "street"
  | "station"
  | "utility"
  | "fund"
  | "news"
  | "tax"
  | "levy"
  | "detention"
  | "park"
  | "goToDetention";

export interface BoardSpace {
  /** The name of the space is the text `board.<id>`. */
  id: string;
  kind: SpaceKind;
  /** Streets only. */
  district?: District;
  /** Streets, stations and utilities. Spaces with a price have a deed. */
  price?: number;
  /** Streets only, by building level: none, one to three houses, a hotel. */
  rents?: readonly number[];
}

export const districtBuildingPrices: Readonly<Record<District, number>> = {
  market: 50,
  oldTown: 50,
  theatre: 100,
  east: 100,
  university: 150,
  midtown: 150,
  gardens: 200,
  foothills: 200,
};

/** By position, 0 to 39. */
export const boardSpaces: readonly BoardSpace[] = [
  { id: "start", kind: "go" },
  street("shush", "market", 60, [2, 10, 30, 90, 250]),
  { id: "neighborsOne", kind: "fund" },
  street("molavi", "market", 60, [4, 20, 60, 180, 450]),
  { id: "incomeTax", kind: "tax" },
  { id: "rahAhan", kind: "station", price: 200 },
  street("sarcheshmeh", "oldTown", 100, [6, 30, 90, 270, 550]),
  { id: "cityOne", kind: "news" },
  street("oudlajan", "oldTown", 100, [6, 30, 90, 270, 550]),
  street("pamenar", "oldTown", 120, [8, 40, 100, 300, 600]),
  { id: "detention", kind: "detention" },
  street("ferdowsi", "theatre", 140, [10, 50, 150, 450, 750]),
  { id: "water", kind: "utility", price: 150 },
  street("manuchehri", "theatre", 140, [10, 50, 150, 450, 750]),
  street("lalehzar", "theatre", 160, [12, 60, 180, 500, 900]),
  { id: "sadeghieh", kind: "station", price: 200 },
  street("narmak", "east", 180, [14, 70, 200, 550, 950]),
  { id: "neighborsTwo", kind: "fund" },
  street("tehranno", "east", 180, [14, 70, 200, 550, 950]),
  street("tehranpars", "east", 200, [16, 80, 220, 600, 1000]),
  { id: "park", kind: "park" },
  street("gisha", "university", 220, [18, 90, 250, 700, 1050]),
  { id: "cityTwo", kind: "news" },
  street("amirabad", "university", 220, [18, 90, 250, 700, 1050]),
  street("yusefabad", "university", 240, [20, 100, 300, 750, 1100]),
  { id: "tajrishStation", kind: "station", price: 200 },
  street("vanak", "midtown", 260, [22, 110, 330, 800, 1150]),
  street("mirdamad", "midtown", 260, [22, 110, 330, 800, 1150]),
  { id: "power", kind: "utility", price: 150 },
  street("davudieh", "midtown", 280, [24, 120, 360, 850, 1200]),
  { id: "goToDetention", kind: "goToDetention" },
  street("qolhak", "gardens", 300, [26, 130, 390, 900, 1275]),
  street("darrous", "gardens", 300, [26, 130, 390, 900, 1275]),
  { id: "neighborsThree", kind: "fund" },
  street("qeytarieh", "gardens", 320, [28, 150, 450, 1000, 1400]),
  { id: "tehranparsStation", kind: "station", price: 200 },
  { id: "cityThree", kind: "news" },
  street("tajrish", "foothills", 350, [35, 175, 500, 1100, 1500]),
  { id: "cityTax", kind: "levy" },
  street("zafaraniyeh", "foothills", 400, [50, 200, 600, 1400, 2000]),
];

export const SPACES = boardSpaces.length;
/** Paid for each pass over the start. */
export const SALARY = 200;
export const DETENTION_POSITION = 10;
export const HOTEL_LEVEL = 4;

export const deedPositions: readonly number[] = boardSpaces.flatMap(({ price }, position) =>
  price === undefined ? [] : [position],
);

const members = boardSpaces.map(({ district }) =>
  boardSpaces.flatMap((space, position) =>
    district !== undefined && space.district === district ? [position] : [],
  ),
);

/** All streets of this street's district, in board order. Empty for other spaces. */
export function districtMembers(position: number): readonly number[] {
  return members[position] ?? [];
}

/** The printed price, or 0 if the space has no deed. */
export function deedPrice(position: number): number {
  return boardSpaces[position]?.price ?? 0;
}

export function mortgageValue(position: number): number {
  return Math.floor(deedPrice(position) / 2);
}

/** Paid in addition when the mortgage is lifted, and when a player receives a mortgaged deed. */
export function mortgageInterest(position: number): number {
  return Math.ceil(mortgageValue(position) / 10);
}

/** The price of one building on this street, or 0 for other spaces. */
export function districtBuildingPrice(position: number): number {
  const district = boardSpaces[position]?.district;
  return district ? districtBuildingPrices[district] : 0;
}

/** After this many rounds, the richest player wins. */
export function roundLimit(players: number): number {
  return players === 2 ? 14 : 10;
}

/** How many deeds each player keeps from the opening offer, which has one more. */
export function draftKeepCount(players: number): number {
  return players === 2 ? 4 : 3;
}

function street(id: string, district: District, price: number, rents: number[]): BoardSpace {
  return { id, kind: "street", district, price, rents };
}
