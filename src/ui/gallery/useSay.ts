import { useLanguage } from "@/i18n/useFormats";

/** Texts of the gallery, which are written where they are used. */
export function useSay(): (fa: string, en: string) => string {
  const language = useLanguage();
  return (fa, en) => (language === "fa" ? fa : en);
}
