import { paths } from "@/catalog/paths";
import { isRecord } from "@/core/isRecord";
import { DEVICE_PROFILES, type DeviceProfile } from "@/device/profiles";
import type { RouteParams } from "@/navigation/router";
import { isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { takesBotLevel } from "../setup/botLevel";
import { isSavedPosition, type SavedPosition } from "../setup/savedPosition";

/** The table that an address asks for, or where to go instead. */
export type TableAddress<Table> = Table | { redirectTo: string };

export interface LocalAddress {
  profile: DeviceProfile;
  /** The whole table. */
  seats: number;
}

export interface BotAddress extends LocalAddress {
  level: BotLevel | null;
  /** The saved game that a new one replaces. */
  startOver: SavedPosition | null;
}

/** Addresses count bots, tables count seats. `state` is what the level choice hands over. */
export function readBotAddress(
  { gameId = "", bots, level }: RouteParams,
  state: unknown,
  offline: boolean,
): TableAddress<BotAddress> {
  const profile = profileOf(gameId);
  if (!profile) return { redirectTo: paths.solo };
  const { botSeatCounts } = profile;
  const seats = bots === undefined ? Math.min(...botSeatCounts) : Number(bots) + 1;
  if (!botSeatCounts.includes(seats)) return { redirectTo: pageOf(gameId, offline) };
  if (!isBotLevel(level)) return { profile, seats, level: null, startOver: null };
  return { profile, seats, level, startOver: takesBotLevel(gameId) ? readStartOver(state) : null };
}

/** The id comes from an address, and may name anything that every object has. */
export function profileOf(gameId: string): DeviceProfile | undefined {
  return Object.hasOwn(DEVICE_PROFILES, gameId) ? DEVICE_PROFILES[gameId] : undefined;
}

function readStartOver(state: unknown): SavedPosition | null {
  const startOver = isRecord(state) ? state.startOver : null;
  return isSavedPosition(startOver) ? startOver : null;
}

export function pageOf(gameId: string, offline: boolean): string {
  return offline ? paths.solo : paths.game.hub(gameId);
}
