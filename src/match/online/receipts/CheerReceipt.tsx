/*
 * Shows how many people watched a match at its peak and how it was cheered, and renders nothing
 * until `useCheerSummary` has a summary.
 */
import { joinForLocale } from "@/core/joinForLocale";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { CHEER_KINDS } from "../companion/records";
import { useCheerSummary } from "../companion/useAfterMatch";
import { ReceiptLine } from "./ReceiptLine";

interface CheerReceiptProps {
  matchId: string;
  /** Whether the match is over and its result is visible. */
  ready: boolean;
}

export function CheerReceipt({ matchId, ready }: CheerReceiptProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const summary = useCheerSummary(matchId, ready);
  if (!summary) return null;
  const { peak, total, fans, kinds } = summary;
  // A group without a count leaves a falsy entry here instead of text. In each translation,
  // `count` is the raw number and `n` the same number formatted for display.
  const details = [
    fans > 0 && t("watch.cheered.fans", { count: fans, n: format(fans) }),
    ...CHEER_KINDS.map((kind) => {
      const times = kinds[kind];
      return (
        times && t("watch.cheered.kind", { kind: t(`watch.cheer.kinds.${kind}`), n: format(times) })
      );
    }),
  ];
  // The two lines are independent. A peak of 0 is still shown and only null hides it, while a
  // total of 0 hides the cheers with their details.
  return (
    <>
      {peak !== null && (
        <ReceiptLine icon="eye">{t("watch.peak", { n: format(peak) })}</ReceiptLine>
      )}
      {total > 0 && (
        <ReceiptLine icon="sparkles">
          <strong>{t("watch.cheered.total", { count: total, n: format(total) })}</strong>
          <small className="block">{joinForLocale(language, details)}</small>
        </ReceiptLine>
      )}
    </>
  );
}
