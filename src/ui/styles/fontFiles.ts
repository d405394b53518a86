import letters from "@fonts/letters.woff2";

/** The font file that all texts need, for preloading. */
export const FONT_FILE = letters;
