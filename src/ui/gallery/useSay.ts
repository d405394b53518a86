import { useLanguage } from "@/i18n/useFormats";

/** The gallery's own words, written where they are shown. */
export function useSay(): (fa: string, en: string) => string {
  const language = useLanguage();
  return (fa, en) => (language === "fa" ? fa : en);
}
