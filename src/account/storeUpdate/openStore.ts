import { type Clock, systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";
import { ANDROID_RELEASE } from "@/core/native/androidRelease";
import type { DistributionChannel } from "@/core/native/distributionChannel";
import { shellPlugin } from "@/core/native/nativeShell";
import { directApkUrl, STORE_LINKS } from "@/core/native/storeLinks";
import { buildSettings } from "@/core/requests/buildSettings";

/** How to open the new version. */
export interface StoreWay {
  /** A link that the store's application handles, if it is installed. */
  link?: string;
  page: string;
}

const { appId } = ANDROID_RELEASE;

/** For each channel, how to get the new version, and an alternative. */
export const STORE_WAYS: Record<
  DistributionChannel,
  Record<"update" | "alternative", (latestNative: number | null) => StoreWay>
> = {
  direct: {
    update: (latest) => ({ page: directApkUrl(latest) ?? STORE_LINKS.direct }),
    alternative: (latest) => ({ page: downloadPage(latest) }),
  },
  bazaar: {
    update: () => ({ link: `bazaar://details?id=${appId}`, page: STORE_LINKS.bazaar }),
    alternative: () => ({ page: STORE_LINKS.bazaar }),
  },
  myket: {
    update: () => ({ link: `myket://check-update?id=${appId}`, page: STORE_LINKS.myket }),
    alternative: () => ({ link: `myket://details?id=${appId}`, page: STORE_LINKS.myket }),
  },
};

function downloadPage(latest: number | null): string {
  const version = directApkUrl(latest) ? `?version=${latest}` : "";
  return `${buildSettings.siteOrigin}/download/android/direct${version}`;
}

/** Dependencies, so that tests can replace them. */
export interface StoreWorld {
  clock: Clock;
  /** Opens a link in the application that handles it. */
  follow(link: string): void;
  /** Shows a page in the in-app browser. */
  browse(page: string): void;
  onHidden(callback: () => void): () => void;
}

const phone: StoreWorld = {
  clock: systemClock,
  follow: (link) => location.assign(link),
  browse(page) {
    const url = new URL(page, location.href).href;
    shellPlugin("Browser")
      ?.open({ url })
      .catch(() => {});
  },
  onHidden: (callback) =>
    listenTo(document, "visibilitychange", () => {
      if (document.hidden) callback();
    }),
};

/** If the store's application hasn't opened by then, it isn't installed. */
const STORE_OPENS_MS = 1500;

let stopWaiting = () => {};

/** Opens the store's application, or its web page if nothing handles the link. */
export function openStore({ link, page }: StoreWay, world: StoreWorld = phone): void {
  stopWaiting();
  if (!link) {
    world.browse(page);
    return;
  }
  const cancel = world.clock.after(STORE_OPENS_MS, () => {
    stopWaiting();
    world.browse(page);
  });
  const forget = world.onHidden(() => stopWaiting());
  stopWaiting = () => {
    cancel();
    forget();
  };
  world.follow(link);
}
