/*
 * Keeps the platform's status in state, fed by a poll while the component is mounted, and shares
 * it with everything below through a context. The status is turned into a text key and then into a
 * text, which appears either in a banner or, once the platform is closed, in a layer. The children
 * stay inside the same `Gated` in both cases; only its `closed` flag changes.
 */
import { type ReactNode, useEffect, useState } from "react";
import {
  OPEN_STATUS,
  type PlatformStatus,
  PlatformStatusContext,
  pollPlatformStatus,
} from "@/core/connection/platformStatus";
import { dateTimeFormat, zoneName } from "@/core/format";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { Gated } from "./Gated";

const CLOCK = { hour: "2-digit", minute: "2-digit" } as const;

/** Shows a maintenance notice, and closes the application if the platform is closed. */
export function MaintenanceGate({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const [status, setStatus] = useState(OPEN_STATUS);
  // What the poll returns becomes the effect's cleanup. `setStatus` never changes, so one poll
  // lasts for the whole mount.
  useEffect(() => pollPlatformStatus(setStatus), []);

  // A closure that is only scheduled leaves the screens open and shows the banner.
  const closed = status.level === "closed" && !status.scheduled;
  const notice = noticeOf(status);
  // Created on demand, because the first date format takes long on slow phones.
  const timeOf = (date: string) =>
    dateTimeFormat(language, { ...CLOCK, ...zoneName() }).format(new Date(date));
  // A message in the status takes precedence over the translated text, but without a notice it
  // isn't shown.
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
      <Gated closed={closed}>{children}</Gated>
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

/** Returns the text key of the notice, or null if there is none. */
function noticeOf({ level, scheduled }: PlatformStatus): string | null {
  // Comes before the level, so a scheduled closure doesn't get the text `maintenance.closed`.
  if (scheduled) return "maintenance.scheduled";
  return level === "open" ? null : `maintenance.${level}`;
}
