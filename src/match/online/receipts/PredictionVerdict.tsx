/*
 * Tells how a prediction turned out, with a check for a right one and the info icon for any other
 * outcome.
 */
import { useTranslation } from "@/i18n/useTranslation";
import type { PredictionOutcome } from "../companion/records";
import { ReceiptLine } from "./ReceiptLine";

export function PredictionVerdict({ outcome }: { outcome: PredictionOutcome }) {
  const { t } = useTranslation();
  return (
    <ReceiptLine icon={outcome === "right" ? "check" : "info"}>
      {t(`watch.predict.outcome.${outcome}`)}
    </ReceiptLine>
  );
}
