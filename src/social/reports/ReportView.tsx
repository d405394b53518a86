/*
 * Asks for a reason, sends the report through the target's onSubmit and shows a confirmation.
 * Success replaces the form for good, while a failure keeps the chosen reason and adds a message,
 * so that the player can send again. The busy flag belongs to the parent and is changed through
 * setBusy; while it is set, the choices and the way to the menu are locked.
 */
import { useId, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { REPORT_REASONS, type ReportReason } from "@/domain/vocabulary";
import { safeLocaleKey } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { ChoiceRows } from "@/ui/navigation/ChoiceRows";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Toast } from "@/ui/toasts/Toast";
import { SupportHeader, type SupportViewProps } from "../support/SupportHeader";
import { type ReportTarget, reportErrorKey } from "./reports";

interface ReportViewProps extends SupportViewProps {
  target: ReportTarget;
  /** Opens the menu of the support centre. */
  onMenu: () => void;
}

/**
 * Shown when onSubmit throws, and the fallback for a key that has no text in this client.
 */
const FAILED = "report.errors.generic";

/** Asks for the reason and sends the report. */
export function ReportView({ target, onMenu, setBusy, ...frame }: ReportViewProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const legendId = useId();
  const [reason, setReason] = useState<ReportReason | null>(null);
  const [errorKey, setErrorKey] = useState<string | null>(null);
  const [filed, setFiled] = useState(false);
  // busy stays inside frame because the header receives it as well, whereas setBusy is taken out
  // of the props and used only by send.
  const { busy } = frame;
  const { title, excerpt, onSubmit } = target;

  async function send(): Promise<void> {
    // The button is already disabled without a reason, but the check also narrows the type for
    // onSubmit. The busy check stops a second send while the first is running.
    if (reason === null || busy) return;
    setBusy(true);
    // Removes the message of the previous attempt, so that it doesn't stand beside a send that is
    // still running.
    setErrorKey(null);
    try {
      const { ok, status, data } = await onSubmit(reason);
      // A refusal arrives as a result with ok set to false, not as an exception. Its key can come
      // from the server and be newer than this client, so it passes through safeLocaleKey: an
      // unknown "reports.errors.newer_than_this_client" ends as the generic message.
      if (ok) setFiled(true);
      else setErrorKey(safeLocaleKey(reportErrorKey(status, data), FAILED));
    } catch {
      setErrorKey(FAILED);
    }
    // Reached after success, refusal and exception alike, because the catch block swallows the
    // error. Without it the form would stay locked.
    setBusy(false);
  }

  return (
    <>
      <SupportHeader
        {...frame}
        title={filed ? t("report.filed.title") : t("report.title", { subject: isolateText(title) })}
      />
      {filed ? (
        <div role="status" className="ds-support-done">
          <Illustration name="toastMailCheck" icon="mailCheck" className="ds-pop" />
          <p>{t("report.filed.body")}</p>
        </div>
      ) : (
        <>
          {excerpt && (
            <blockquote className="ds-card line-clamp-3 shrink-0 break-all p-3 text-ds-sm">
              {excerpt}
            </blockquote>
          )}
          <p className="text-ds-muted text-ds-sm">{t("report.body")}</p>
          <h3 id={legendId} className="font-extrabold text-ds-sm">
            {t("report.reasonLegend")}
          </h3>
          <div className={toneClasses.danger}>
            <ChoiceRows
              value={reason}
              onChange={setReason}
              labelledBy={legendId}
              disabled={busy}
              options={REPORT_REASONS.map((value) => ({
                value,
                title: t(`report.reasons.${value}`),
              }))}
            />
          </div>
          {errorKey && <Toast icon="flag" messageKey={errorKey} />}
          {offline && <p role="status">{t("support.center.offline")}</p>}
          <Button
            variant="danger"
            block
            icon={<Icon name="flag" size="sm" />}
            busy={busy}
            disabled={offline || reason === null}
            onClick={() => void send()}
          >
            {t("report.submit")}
          </Button>
        </>
      )}
      <Button variant="ghost" block disabled={busy} onClick={onMenu}>
        {t("support.center.otherOptions")}
      </Button>
    </>
  );
}
