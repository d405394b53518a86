import { useEffect, useEffectEvent, useId, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { REPORT_REASONS, type ReportReason } from "@/core/vocabulary";
import { safeLocaleKey } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { ChoiceRows } from "@/ui/navigation/ChoiceRows";
import { Sheet } from "@/ui/overlays/Sheet";
import { StateEmblem } from "@/ui/surfaces/StateEmblem";
import { type ReportTarget, reportErrorKey } from "./reports";

interface ReportDialogProps extends ReportTarget {
  open: boolean;
  onClose: () => void;
}

const FAILED = "report.errors.generic";

/** Asks why a player or a message is reported, and sends it. Every opening begins anew. */
export function ReportDialog(props: ReportDialogProps) {
  const { open } = props;
  const token = useSessionToken();
  const [opening, setOpening] = useState(0);
  const [owner, setOwner] = useState(token);
  if (!open && owner !== token) setOwner(token);
  // Nobody's report is sent in the name of whoever signs in next.
  const isOthers = open && owner !== token;
  const close = useEffectEvent(props.onClose);
  useEffect(() => {
    if (isOthers) close();
  }, [isOthers]);

  return (
    <ReportSheet
      key={opening}
      {...props}
      open={open && !isOthers}
      onClosed={() => setOpening(opening + 1)}
    />
  );
}

function ReportSheet({
  open,
  title,
  excerpt,
  onSubmit,
  onClose,
  onClosed,
}: ReportDialogProps & { onClosed: () => void }) {
  const { t } = useTranslation();
  const offline = useOffline();
  const legendId = useId();
  const [reason, setReason] = useState<ReportReason | null>(null);
  const [sending, setSending] = useState(false);
  const [errorKey, setErrorKey] = useState<string | null>(null);
  const [filed, setFiled] = useState(false);

  async function send(): Promise<void> {
    if (reason === null) return;
    setSending(true);
    setErrorKey(null);
    try {
      const { ok, status, data } = await onSubmit(reason);
      if (ok) setFiled(true);
      else setErrorKey(safeLocaleKey(reportErrorKey(status, data), FAILED));
    } catch {
      setErrorKey(FAILED);
    }
    setSending(false);
  }

  if (filed) {
    return (
      <Sheet open={open} title={t("report.filed.title")} onClose={onClose} onClosed={onClosed}>
        <div role="status" className="flex flex-col items-center gap-3 text-center">
          <StateEmblem icon="mailCheck" />
          <p className="text-ds-muted text-ds-sm">{t("report.filed.body")}</p>
        </div>
      </Sheet>
    );
  }
  const problem = offline ? "common.offline.subtitle" : errorKey;
  return (
    <Sheet
      open={open}
      title={t("report.title", { subject: title })}
      description={t("report.body")}
      busy={sending}
      onClose={onClose}
      onClosed={onClosed}
      footer={
        <>
          <Button variant="neutral" disabled={sending} onClick={onClose}>
            {t("common.cancel")}
          </Button>
          <Button
            variant="danger"
            busy={sending}
            disabled={offline || reason === null}
            onClick={() => void send()}
          >
            {t("report.submit")}
          </Button>
        </>
      }
    >
      <div className="flex flex-col gap-3">
        {excerpt && (
          <blockquote className="ds-card line-clamp-3 break-all p-3 text-ds-sm">
            {excerpt}
          </blockquote>
        )}
        <h3 id={legendId} className="font-extrabold text-ds-sm">
          {t("report.reasonLegend")}
        </h3>
        <ChoiceRows
          value={reason}
          onChange={setReason}
          labelledBy={legendId}
          disabled={sending}
          options={REPORT_REASONS.map((value) => ({
            value,
            title: t(`report.reasons.${value}`),
          }))}
        />
        {problem && (
          <p role="alert" className="text-ds-danger text-ds-sm">
            {t(problem)}
          </p>
        )}
      </div>
    </Sheet>
  );
}
