import type { Texts } from "./translation";

/** The files of English texts, which few players need: the list comes with the first of them. */
export const englishTexts = import.meta.glob<Texts>("./texts/*.en.ts", { import: "default" });
