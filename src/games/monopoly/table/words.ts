import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces, deedPositions, deedPrice, districtMembers } from "../board";
import { rentFor, STATION_RENT, UTILITY_FACTORS } from "../property";
import type { PropertyState } from "../state";
import type { PaneContext } from "./paneContext";

export function spaceName({ t }: Pick<PaneContext, "t">, position: number): string {
  const space = boardSpaces[position];
  return space ? t(`board.${space.id}`) : "";
}

export function moneyText({ t, num }: Pick<PaneContext, "t" | "num">, amount: number): string {
  return t("ui.money", { n: num(amount) });
}

/**
 * Options for a text about this player. If the viewer is the player, the text's variant `…You` is
 * used.
 */
export function about(
  { name, mySeat }: PaneContext,
  player: PlayerId,
): { name: string; you: boolean } {
  return { name: name(player), you: player === mySeat };
}

export function districtName({ t }: PaneContext, position: number): string {
  const district = boardSpaces[position]?.district;
  return district ? t(`ui.districts.${district}`) : "";
}

/** The streets of a district, all stations, or all utilities. */
export function spaceGroup(position: number): readonly number[] {
  const { kind, district, price } = boardSpaces[position]!;
  if (district) return districtMembers(position);
  if (price === undefined) return [];
  return deedPositions.filter((deed) => boardSpaces[deed]!.kind === kind);
}

/** The rent for other players. For a utility, the factor for the dice total. */
export function rentText(context: PaneContext, state: PropertyState, position: number): string {
  const { kind, price, rents } = boardSpaces[position]!;
  const owner = state.owners[position] ?? null;
  const payer = state.players.find((player) => player !== owner);
  if (payer === undefined || price === undefined) return "";
  const unowned = rents?.[0] ?? (kind === "utility" ? UTILITY_FACTORS.one : STATION_RENT);
  const rent = owner === null ? unowned : rentFor(state, position, payer, 1);
  return kind === "utility" && rent > 0
    ? context.t("ui.multiplier", { n: context.num(rent) })
    : moneyText(context, rent);
}

/** Tells whose district the street would complete, or how much of it the viewer owns. */
export function districtNote(context: PaneContext, position: number): string | null {
  const { state, mySeat, t, num, name } = context;
  const members = districtMembers(position);
  if (members.length === 0) return null;
  const district = districtName(context, position);
  const others = members.filter((street) => street !== position);
  const rival = state.owners[others[0]!] ?? null;
  const isLast =
    rival !== null &&
    (state.owners[position] ?? null) === null &&
    others.every((street) => state.owners[street] === rival);
  if (isLast) {
    return rival === mySeat
      ? t("ui.completesSet", { district })
      : t("ui.blocksSet", { district, name: name(rival) });
  }
  if (mySeat === null) return null;
  const owned = members.filter((street) => state.owners[street] === mySeat).length;
  return owned > 0
    ? t("ui.groupProgress", { district, n: num(owned), total: num(members.length) })
    : null;
}

/** The deed being auctioned, or else the main player's position. */
export function spaceInPlay({ auction, positions, mainPlayer }: PropertyState): number {
  return auction?.position ?? positions[mainPlayer]!;
}

export function canPay({ cash }: PropertyState, player: PlayerId, position: number): boolean {
  return cash[player]! >= deedPrice(position);
}
