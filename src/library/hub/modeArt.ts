import type { GameMode } from "@/catalog/games";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/Icon";

/** Quick matches of ranked games have a picture of their own. */
export type ModeKind = GameMode | "ranked";

/** The icon is shown if the picture can't be loaded. */
export const MODE_ART: Readonly<Record<ModeKind, { artwork: ArtworkKey; icon: IconName }>> = {
  quick: { artwork: "modeQuick", icon: "online" },
  ranked: { artwork: "modeRanked", icon: "trophy" },
  bot: { artwork: "modeBot", icon: "bot" },
  room: { artwork: "modeRoom", icon: "friends" },
  local: { artwork: "modeLocal", icon: "phone" },
  solo: { artwork: "modeSolo", icon: "profile" },
};
