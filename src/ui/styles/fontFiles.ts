import letters from "@fonts/letters.woff2";

/** The font of all our texts, in every weight: to be fetched before the first is drawn. */
export const FONT_FILE = letters;
