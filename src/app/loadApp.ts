import { withTexts } from "@/i18n/texts";

/** Fetches the application together with what its first screens, home and the library, say. */
export const loadApp = withTexts(() => import("./App"), "homeFirst", "games", "gameCards");
