import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";

/** The report dialog, loaded when it opens. */
export const LateReportDialog = latePart(
  withTexts(() => import("./ReportDialog"), "moderation", "support"),
  "ReportDialog",
  ({ open }) => open,
);
