import type { Language } from "@/domain/settingsTypes";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useSettings } from "./useSettings";

/** The language that isn't active, and a function to switch to it. */
export function useOtherLanguage(): { language: Language; name: string; show: () => void } {
  const { t } = useTranslation();
  const { update } = useSettings();
  const language = useLanguage() === "fa" ? "en" : "fa";
  return {
    language,
    name: t(`auth.language.${language}`),
    show: () => void update({ appearance: { locale: language } }),
  };
}
