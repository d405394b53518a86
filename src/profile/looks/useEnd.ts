import { zoneName } from "@/core/format";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useUnexpired } from "@/ui/avatars/useUnexpired";

/** Whether the date has passed; updates by itself. `null` never ends. */
export function useEnded(until: string | null): boolean {
  return useUnexpired(true, until === null ? null : Date.parse(until) / 1000) === null;
}

/** Returns a function that formats the end of a loan or an offer. */
export function useEndText(): (until: string) => string {
  const format = useDateTimeFormat({
    year: "numeric",
    month: "short",
    day: "numeric",
    hour: "numeric",
    minute: "2-digit",
    ...zoneName(),
  });
  return (until) => {
    const at = new Date(until);
    return Number.isNaN(at.getTime()) ? "" : format.format(at);
  };
}
