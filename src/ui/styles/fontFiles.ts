import bold from "vazirmatn/fonts/webfonts/Vazirmatn-Bold.woff2?url";
import medium from "vazirmatn/fonts/webfonts/Vazirmatn-Medium.woff2?url";
import regular from "vazirmatn/fonts/webfonts/Vazirmatn-Regular.woff2?url";

/** The font's files from light to bold, to be fetched before the first text is drawn. */
export const FONT_FILES = [regular, medium, bold] as const;
