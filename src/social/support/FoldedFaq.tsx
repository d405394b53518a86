/*
 * Puts SupportFaq under a translated title in a Collapsible, which gets no open state from here.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { SupportFaq } from "./SupportFaq";

/** The FAQ in a collapsed section. */
export function FoldedFaq() {
  const { t } = useTranslation();
  return (
    <Collapsible title={t("support.center.faq")}>
      <SupportFaq />
    </Collapsible>
  );
}
