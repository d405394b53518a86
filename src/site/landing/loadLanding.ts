import { withTexts } from "@/i18n/texts";
import { artworkReady } from "@/ui/artwork/useArtwork";

/** Fetches the landing page with all that it says and shows at first. */
export const loadLanding = withTexts(
  async () => {
    const [page] = await Promise.all([import("./LandingPage"), artworkReady()]);
    return page;
  },
  "website",
  "auth",
  "games",
  "gameCards",
);
