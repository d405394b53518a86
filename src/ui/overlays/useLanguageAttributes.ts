import { useTranslation } from "react-i18next";

/** The `dir` and `lang` of what renders into the body, outside the element that has them. */
export function useLanguageAttributes(): { dir: "rtl" | "ltr"; lang: string } {
  const { i18n } = useTranslation();
  return { dir: i18n.dir(), lang: i18n.language };
}
