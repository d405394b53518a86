import { Suspense, useId, useState } from "react";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { tokenId } from "@/core/session/tokenId";
import { useSessionToken } from "@/core/session/useSession";
import { withTexts } from "@/i18n/texts";
import { Sheet } from "@/ui/overlays/Sheet";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { ReportView } from "../reports/ReportView";
import type { ReportTarget } from "../reports/reports";
import type { SupportViewProps } from "./SupportHeader";

/** Loaded separately, because reports don't need it. */
const SupportCentre = lazyWithPreload(
  withTexts(() => import("./SupportCentre"), "website", "friends"),
);

interface SupportSheetProps {
  open: boolean;
  onClose: () => void;
  /** Opens the form for this report. Without it, the support centre opens. */
  report?: ReportTarget;
}

/** The help sheet. */
export function SupportSheet(props: SupportSheetProps) {
  const token = useSessionToken();
  // Remounts for another session, so that drafts aren't shown to another player.
  return <SupportFrame key={tokenId(token) ?? `${token !== null}`} {...props} />;
}

function SupportFrame({ open, onClose, report }: SupportSheetProps) {
  const headingId = useId();
  const [busy, setBusy] = useState(false);
  return (
    <Sheet
      open={open}
      labelledBy={headingId}
      dismissLabel={null}
      fitKeyboard
      busy={busy}
      onClose={onClose}
    >
      <SupportContent {...{ headingId, busy, setBusy, onClose, report }} />
    </Sheet>
  );
}

/** Mounted with each opening, to start with a fresh state. */
function SupportContent({
  report,
  ...frame
}: SupportViewProps & Pick<SupportSheetProps, "report">) {
  const [elsewhere, setElsewhere] = useState(false);
  if (report && !elsewhere) {
    return <ReportView {...frame} target={report} onMenu={() => setElsewhere(true)} />;
  }
  return (
    <Suspense fallback={<ListSkeleton rows={4} />}>
      <SupportCentre {...frame} />
    </Suspense>
  );
}
