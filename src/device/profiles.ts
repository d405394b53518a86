import { GAME_NAMES, hubKeyOf } from "@/runtime/gameNames";
import { type ActionTiming, PROFILE_ROWS, type ProfileRow } from "./profileRows";

export interface TurnModel {
  kind: "sequential" | "simultaneous";
  /** A turn can consist of several actions by the same seat. */
  multiActionTurns: boolean;
  /** Simultaneous choices are revealed together. */
  atomicReveal: boolean;
  /** Seats act without waiting for each other. */
  independentSeats: boolean;
  /** The same seat can have several turns in a row. */
  turnsCanReturnToSameSeat: boolean;
}

/** What a table on this device needs to know about a game, apart from the rules. */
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
  /** Table sizes against bots, including the player. The smallest is the default. */
  botSeatCounts: readonly number[];
  /** Table sizes for several people on one device. May be empty. */
  localSeatCounts: readonly number[];
  turnModel: TurnModel;
  hiddenInformation: boolean;
  /** On a shared device, the screen is covered while it is passed to the next player. */
  requiresPrivacyHandoff: boolean;
  /** Length of a turn on a shared device. */
  turnSeconds: number;
  presentation: ActionTiming & {
    hubKey: string;
    artwork: string;
    /** Sum of all phases: how long the board shows one action before the next seat may act. */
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

/** By game id. Contains every game that can be played against bots or on a shared device. */
export const DEVICE_PROFILES: Readonly<Record<string, DeviceProfile>> = Object.fromEntries(
  Object.entries(PROFILE_ROWS).map(([id, row]) => [id, profileOf(id, row)]),
);

/**
 * True if the server offers this mode of the game. Not used by the application itself; part of the
 * interface for other modules.
 */
export function supportsMode(profile: { readonly modes: readonly string[] }, mode: string) {
  return profile.modes.includes(mode);
}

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
