import { paths } from "@/catalog/paths";
import { isRecord } from "@/core/isRecord";
import { DEVICE_PROFILES, type DeviceProfile } from "@/device/profiles";
import type { RouteParams } from "@/navigation/router";
import { isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { takesBotLevel } from "../setup/botLevel";
import { isSavedPosition, type SavedPosition } from "../setup/savedPosition";

/** The table that a URL describes, or the path to redirect to. */
export type TableAddress<Table> = Table | { redirectTo: string };

export interface LocalAddress {
  profile: DeviceProfile;
  /** Includes the player's own seat. */
  seats: number;
}

export interface BotAddress extends LocalAddress {
  level: BotLevel | null;
  /** The saved game to replace with a new one. */
  startOver: SavedPosition | null;
}

/** URLs count bots, tables count seats. `state` is the history state set by the level choice. */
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
  return {
    profile,
    seats,
    level,
    startOver: takesBotLevel(gameId) ? readStartOver(state) : null,
  };
}

/**
 * The id comes from a URL, so it may be the name of an inherited property such as "constructor".
 */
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
