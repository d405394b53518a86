import { useTranslation } from "@/i18n/useTranslation";
import type { PredictionOutcome } from "../companion/records";
import { ReceiptLine } from "./ReceiptLine";

/** Whether a spectator foresaw the result. */
export function PredictionVerdict({ outcome }: { outcome: PredictionOutcome }) {
  const { t } = useTranslation();
  return (
    <ReceiptLine icon={outcome === "right" ? "check" : "info"}>
      {t(`watch.predict.outcome.${outcome}`)}
    </ReceiptLine>
  );
}
