import { sounds } from "@/account/settings/sounds";
import { lateModule } from "@/core/defer/lateModule";
import { translate } from "@/i18n/translation";
import type { GameHost } from "@/runtime/contract";
import { haptics } from "@/ui/foundations/haptics";

/** Illustrations for events on the board, which shows icons until they have loaded. */
const eventArtwork = lateModule(() => import("@/ui/artwork/eventArtwork"));

type PageServices = Pick<GameHost, "feedbackArtwork" | "noticeRoom" | "t" | "haptic" | "onSound">;

/** The line above the board, which names the winner once the game is over. */
const STATUS_LINE = ".game-status";

/** The host's services that are the same in all modes. `t` looks up texts in `namespace`. */
export function pageServices(namespace: string): PageServices {
  return {
    feedbackArtwork: (icon) => eventArtwork.get()?.eventArtworkSrc(icon),
    noticeRoom: () => document.querySelector(STATUS_LINE),
    t: (key, options = {}) => translate(`${namespace}:${key}`, options),
    haptic: (kind) => haptics.fire(kind),
    onSound(callback) {
      const report = () => callback({ enabled: sounds.soundEnabled, volume: sounds.soundLevel });
      report();
      return sounds.subscribe(report);
    },
  };
}
