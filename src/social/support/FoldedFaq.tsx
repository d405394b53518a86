import { useTranslation } from "@/i18n/useTranslation";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { SupportFaq } from "./SupportFaq";

/** The questions and answers, out of the way until somebody wants them. */
export function FoldedFaq() {
  const { t } = useTranslation();
  return (
    <Collapsible title={t("support.center.faq")}>
      <SupportFaq />
    </Collapsible>
  );
}
