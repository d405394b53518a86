import type { BotLevel } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import type { DeviceProfile } from "./profiles";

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
