import { sounds } from "@/account/settings/sounds";
import { lateModule } from "@/core/defer/lateModule";
import { translate } from "@/i18n/translation";
import type { GameHost } from "@/runtime/contract";
import { haptics } from "@/ui/foundations/haptics";

/** Pictures for what happens on the board; until they come, it has its pictograms. */
const eventArtwork = lateModule(() => import("@/ui/artwork/eventArtwork"));

type PageServices = Pick<GameHost, "feedbackArtwork" | "noticeRoom" | "t" | "haptic" | "onSound">;

/** The line above the board. Once the game is over, the winner is named there. */
const STATUS_LINE = ".game-status";

/** What this page offers to every board, whoever referees it. Texts are those of the namespace. */
export function pageServices(namespace: string): PageServices {
  return {
    feedbackArtwork: (icon) => eventArtwork.get()?.eventArtworkSrc(icon),
    noticeRoom: () => document.querySelector(STATUS_LINE),
    t: (key, options = {}) => translate(`${namespace}:${key}`, options),
    haptic: (kind) => haptics.fire(kind),
    onSound(callback) {
      const tell = () => callback({ enabled: sounds.soundEnabled, volume: sounds.soundLevel });
      tell();
      return sounds.subscribe(tell);
    },
  };
}
