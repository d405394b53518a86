import { useTranslation } from "@/i18n/useTranslation";

/** The `dir` and `lang` of what renders into the body, outside the element that has them. */
export function useLanguageAttributes(): { dir: "rtl" | "ltr"; lang: string } {
  const { dir, language } = useTranslation();
  return { dir, lang: language };
}
