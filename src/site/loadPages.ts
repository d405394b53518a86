import { withTexts } from "@/i18n/texts";
import { artworkReady } from "@/ui/artwork/useArtwork";
import { OFFICIAL_CHANNELS } from "@/ui/contact/channelAddresses";

/* The host has sent these pages already, whole: what takes their place has its texts and pictures too. */

export const loadDocument = withTexts(
  withPictures(() => import("./PublicPage")),
  "legal",
  "website",
  "auth",
  "support",
);

export const loadLanding = withTexts(
  withPictures(() => import("./landing/LandingPage")),
  "website",
  "auth",
  // The product's accounts elsewhere have their names among these.
  ...(OFFICIAL_CHANNELS.length > 0 ? ["friends", "landing"] : []),
);

function withPictures<Page>(load: () => Promise<Page>) {
  return async (): Promise<Page> => {
    const [page] = await Promise.all([load(), artworkReady()]);
    return page;
  };
}
