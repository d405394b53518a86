/*
 * Maps each district to an avatar color, and gives spaces without a district the tile edge color.
 */
import { AVATAR_COLORS, GAME_COLORS } from "@/runtime/tokens";
import { boardSpaces, type District } from "../board";

/**
 * Matched by order, so reordering AVATAR_COLORS recolors the districts.
 */
const [market, oldTown, theatre, east, university, midtown, gardens, foothills] = AVATAR_COLORS;

export const DISTRICT_PALETTE: Readonly<Record<District, string>> = {
  market,
  oldTown,
  theatre,
  east,
  university,
  midtown,
  gardens,
  foothills,
};

export function spaceColor(position: number): string {
  const district = boardSpaces[position]?.district;
  return district ? DISTRICT_PALETTE[district] : GAME_COLORS.tileEdge;
}
