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

/** Whoever only reports somebody need not wait for all else. */
const SupportCentre = lazyWithPreload(
  withTexts(() => import("./SupportCentre"), "website", "friends"),
);

interface SupportSheetProps {
  open: boolean;
  onClose: () => void;
  /** Opens on the report of this; without it on all that support offers. */
  report?: ReportTarget;
}

/** Where players find answers, write to the support team and report others. */
export function SupportSheet(props: SupportSheetProps) {
  const token = useSessionToken();
  // What somebody has begun to write is not for whoever signs in next.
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

/** Comes with each opening, which therefore begins anew. */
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
