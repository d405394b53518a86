import { withTexts } from "@/i18n/texts";

/** Fetches the application together with what its first screen, the library, says. */
export const loadApp = withTexts(() => import("./App"), "games", "gameCards");
