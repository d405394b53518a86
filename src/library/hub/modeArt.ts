import type { GameMode } from "@/catalog/games";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/Icon";

/** How a mode presents itself: quick play of a ranked game has a face of its own. */
export type ModeKind = GameMode | "ranked";

/** The picture of each way to play, and the icon that stands in for it. */
export const MODE_ART: Readonly<Record<ModeKind, { artwork: ArtworkKey; icon: IconName }>> = {
  quick: { artwork: "modeQuick", icon: "online" },
  ranked: { artwork: "modeRanked", icon: "trophy" },
  bot: { artwork: "modeBot", icon: "bot" },
  room: { artwork: "modeRoom", icon: "friends" },
  local: { artwork: "modeLocal", icon: "phone" },
  solo: { artwork: "modeSolo", icon: "profile" },
};
