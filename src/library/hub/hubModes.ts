import type { GameMode } from "@/catalog/games";
import type { GameProfile } from "@/catalog/online/gameProfile";

const MODE_ORDER: readonly GameMode[] = ["quick", "solo", "bot", "room", "local"];

/** The modes that run on the device and need no account. */
export const DEVICE_MODES: readonly GameMode[] = ["bot", "solo", "local"];

/** The ways to play that a game's page offers to this viewer, in the order of its cards. */
export interface HubModes {
  /** For visitors: what they can play at once. */
  device: readonly GameMode[];
  /** What counts for the ranking. */
  ranked: readonly GameMode[];
  casual: readonly GameMode[];
  /** The one that the page recommends. */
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
