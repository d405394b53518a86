import { useTranslation } from "@/i18n/useTranslation";

/** `dir` and `lang` for elements rendered into the body, which don't inherit them. */
export function useLanguageAttributes(): { dir: "rtl" | "ltr"; lang: string } {
  const { dir, language } = useTranslation();
  return { dir, lang: language };
}
