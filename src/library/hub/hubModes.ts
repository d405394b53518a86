import type { GameMode } from "@/catalog/games";
import type { GameProfile } from "@/catalog/online/gameProfile";

const MODE_ORDER: readonly GameMode[] = ["quick", "solo", "bot", "room", "local"];

/** Modes that run on the device and need no account. */
export const DEVICE_MODES: readonly GameMode[] = ["bot", "solo", "local"];

/** The modes that a game's page offers, in the order of its cards. */
export interface HubModes {
  /** For guests: modes that need no account. */
  device: readonly GameMode[];
  /** Matches that count for the ranking. */
  ranked: readonly GameMode[];
  casual: readonly GameMode[];
  /** The recommended mode. */
  primary: GameMode | null;
}

export function hubModesOf(
  { modes, availability }: Pick<GameProfile, "modes" | "availability">,
  { signedIn, playing }: { signedIn: boolean; playing: boolean },
): HubModes {
  const supported = MODE_ORDER.filter((mode) => modes.includes(mode));
  const onDevice = DEVICE_MODES.filter((mode) => modes.includes(mode));
  const ranked = supported.filter((mode) => mode === "quick" && availability.ranked);
  const [first = null] = signedIn ? supported : onDevice;
  return {
    device: signedIn ? [] : onDevice,
    ranked,
    casual: supported.filter(
      (mode) => !ranked.includes(mode) && (signedIn || !DEVICE_MODES.includes(mode)),
    ),
    primary: availability.available && !playing ? first : null,
  };
}
