import { zoneName } from "@/core/format";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";

export function MissionResetTime({ at }: { at: string | null }) {
  const { t } = useTranslation();
  const format = useDateTimeFormat({
    month: "short",
    day: "numeric",
    hour: "2-digit",
    minute: "2-digit",
    ...zoneName(),
  });
  const instant = Date.parse(at ?? "");
  if (!at || Number.isNaN(instant)) return null;
  return (
    <span>
      {t("economy.mission.resetsAt")} <time dateTime={at}>{format.format(instant)}</time>
    </span>
  );
}
