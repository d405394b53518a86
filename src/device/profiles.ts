import { GAME_NAMES, hubKeyOf } from "@/runtime/gameNames";
import { type ActionTiming, PROFILE_ROWS, type ProfileRow } from "./profileRows";

/** How a game's turns flow. */
export interface TurnModel {
  kind: "sequential" | "simultaneous";
  /** A turn can consist of several actions by the same seat. */
  multiActionTurns: boolean;
  /** Simultaneous choices are revealed together. */
  atomicReveal: boolean;
  /** Seats act without waiting for each other. */
  independentSeats: boolean;
  /** The same seat can get the next turn again. */
  turnsCanReturnToSameSeat: boolean;
}

/** What a device table needs to know of a game beside its rules. */
export interface DeviceProfile {
  id: string;
  names: { fa: string; en: string };
  capacity: {
    min: number;
    max: number;
    seating: "free-for-all" | "teams";
    /** Empty for free-for-all. */
    teamSizes: readonly number[];
  };
  /** Table sizes offered against bots, the person included; the smallest is the default. */
  botSeatCounts: readonly number[];
  /** Table sizes offered on one device; empty when there are none. */
  localSeatCounts: readonly number[];
  turnModel: TurnModel;
  hiddenInformation: boolean;
  /** On one device, the screen is covered while the phone is passed on. */
  requiresPrivacyHandoff: boolean;
  /** Length of a seat's turn on a same-device table. */
  turnSeconds: number;
  presentation: ActionTiming & {
    hubKey: string;
    artwork: string;
    /** All moments together: how long the board shows one action before the next seat acts. */
    handoverMs: number;
    supportsRematch: boolean;
  };
}

const NO_TIME: ActionTiming = {
  revealDelayMs: 0,
  revealDurationMs: 0,
  actionAnimationMs: 0,
  settleMs: 0,
  turnTransitionMs: 0,
};

/** Every game that can be played against bots or on one device, by game id. */
export const DEVICE_PROFILES: Readonly<Record<string, DeviceProfile>> = Object.fromEntries(
  Object.entries(PROFILE_ROWS).map(([id, row]) => [id, profileOf(id, row)]),
);

/**
 * Whether the server offers this mode of the game.
 * The product itself doesn't call this: it is part of what other modules may rely on.
 */
export function supportsMode(profile: { readonly modes: readonly string[] }, mode: string) {
  return profile.modes.includes(mode);
}

/** Whether the screen must be covered while the phone goes from hand to hand. */
export function requiresPrivacyHandoff(profile: Pick<DeviceProfile, "requiresPrivacyHandoff">) {
  return profile.requiresPrivacyHandoff;
}

function profileOf(id: string, row: ProfileRow): DeviceProfile {
  const {
    botSeatCounts = [2],
    localSeatCounts = botSeatCounts,
    teamSizes = [],
    simultaneous = false,
    hiddenInformation = false,
  } = row;
  const timing = { ...NO_TIME, ...row.timing };
  return {
    id,
    names: GAME_NAMES[id]!,
    capacity: {
      min: Math.min(...botSeatCounts),
      max: Math.max(...botSeatCounts),
      seating: teamSizes.length > 0 ? "teams" : "free-for-all",
      teamSizes,
    },
    botSeatCounts,
    localSeatCounts,
    turnModel: {
      kind: simultaneous ? "simultaneous" : "sequential",
      multiActionTurns: row.multiActionTurns ?? false,
      atomicReveal: simultaneous,
      independentSeats: simultaneous,
      turnsCanReturnToSameSeat: row.turnsCanReturnToSameSeat ?? false,
    },
    hiddenInformation,
    requiresPrivacyHandoff: row.requiresPrivacyHandoff ?? hiddenInformation,
    turnSeconds: row.turnSeconds ?? 30,
    presentation: {
      hubKey: hubKeyOf(id),
      artwork: `${id}.webp`,
      ...timing,
      handoverMs: Object.values(timing).reduce((sum, ms) => sum + ms, 0),
      supportsRematch: true,
    },
  };
}
