import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { useOtherLanguage } from "./useOtherLanguage";

/** Switches the language. Labelled in the other language, for people who can't read this one. */
export function LanguageButton() {
  const { t } = useTranslation();
  const { language, name, show } = useOtherLanguage();
  return (
    <Button
      variant="ghost"
      size="sm"
      lang={language}
      aria-label={t("auth.language.switch", { language: name })}
      onClick={show}
    >
      {name}
    </Button>
  );
}
