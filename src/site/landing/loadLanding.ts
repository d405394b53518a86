import { withTexts } from "@/i18n/texts";

/** Fetches the landing page with all that it says. */
export const loadLanding = withTexts(() => import("./LandingPage"), "website", "auth", "legal");
