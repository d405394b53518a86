import { type ReactNode, useEffect, useState } from "react";
import {
  OPEN_STATUS,
  type PlatformStatus,
  PlatformStatusContext,
  pollPlatformStatus,
} from "@/core/platformStatus";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { LayerGate } from "@/ui/surfaces/LayerGate";

/** Tells of maintenance, and closes the application while the platform is closed. */
export function MaintenanceGate({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const clock = useDateTimeFormat({ hour: "2-digit", minute: "2-digit" });
  const [status, setStatus] = useState(OPEN_STATUS);
  useEffect(() => pollPlatformStatus(setStatus), []);

  const closed = status.level === "closed" && !status.scheduled;
  const notice = noticeOf(status);
  const timeOf = (date: string) => clock.format(new Date(date));
  const text = notice && (status.message ?? t(notice));

  return (
    <PlatformStatusContext value={status}>
      {text && !closed && (
        <div role="status" className="qeb-maintenance-banner">
          <Icon name="settings" />
          <span>
            {text}
            {status.scheduled && status.startsAt && (
              <> {t("maintenance.startsAt", { time: timeOf(status.startsAt) })}</>
            )}
          </span>
        </div>
      )}
      <div
        className={closed ? "invisible contents" : "contents"}
        inert={closed}
        aria-hidden={closed || undefined}
      >
        {children}
      </div>
      {closed && (
        <LayerGate
          icon="settings"
          artwork="maintenance"
          tone="primary"
          title={t("maintenance.title")}
          description={text}
          details={
            status.endsAt && <p>{t("maintenance.backAt", { time: timeOf(status.endsAt) })}</p>
          }
        />
      )}
    </PlatformStatusContext>
  );
}

/** Text key of what to tell; null while everything is open and stays so. */
function noticeOf({ level, scheduled }: PlatformStatus): string | null {
  if (scheduled) return "maintenance.scheduled";
  return level === "open" ? null : `maintenance.${level}`;
}
