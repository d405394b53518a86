import { withTexts } from "@/i18n/texts";
import { artworkReady } from "@/ui/artwork/useArtwork";
import { OFFICIAL_CHANNELS } from "@/ui/contact/channelAddresses";

/*
 * The server has already sent the complete page, so its texts and pictures must be loaded before
 * React replaces it.
 */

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
  // These contain the names of the social networks.
  ...(OFFICIAL_CHANNELS.length > 0 ? ["friends", "landing"] : []),
);

function withPictures<Page>(load: () => Promise<Page>) {
  return async (): Promise<Page> => {
    const [page] = await Promise.all([load(), artworkReady()]);
    return page;
  };
}
