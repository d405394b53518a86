import type { BotLevel } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import type { DeviceProfile } from "./profiles";

/** Seat kinds in the server's format. */
export type SeatKind = "me" | "bot" | "guest";

/** The player comes first and the bots last. Without bots, all seats are guests. */
export function seatPlan(seats: number, bots: number): SeatKind[] {
  return Array.from({ length: seats }, (_, seat) => {
    if (bots <= 0) return "guest";
    if (seat === 0) return "me";
    return seat >= seats - bots ? "bot" : "guest";
  });
}

/** Every bot plays at the chosen level, except for the player's partner, who is always medium. */
export function botLevelsForTable(
  capacity: Pick<DeviceProfile["capacity"], "seating" | "teamSizes">,
  players: readonly PlayerId[],
  botSeats: readonly PlayerId[],
  level: BotLevel,
): Record<PlayerId, BotLevel> {
  const teams = capacity.seating === "teams" ? capacity.teamSizes.length : 0;
  const isPartner = (bot: PlayerId) => teams > 1 && players.indexOf(bot) % teams === 0;
  return Object.fromEntries(botSeats.map((bot) => [bot, isPartner(bot) ? "medium" : level]));
}
