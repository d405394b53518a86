/*
 * Chooses between the receipt of a rated match, loaded through a dynamic import along with the
 * text groups it names, and a single line for a casual match.
 */
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { ReceiptLine } from "./ReceiptLine";

const RatedReceipt = latePart(
  withTexts(() => import("./RatedReceipt"), "missions", "economy", "damavand", "leaderboard"),
  "RatedReceipt",
);

export function MatchReceipt({ matchId, rated }: { matchId: string; rated: boolean }) {
  const { t } = useTranslation();
  if (rated) return <RatedReceipt matchId={matchId} />;
  return <ReceiptLine icon="info">{t("match.result.casual")}</ReceiptLine>;
}
