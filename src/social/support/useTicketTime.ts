import { useRelativeTime } from "@/i18n/useFormats";

/** Formats a date as relative time. Returns nothing for invalid dates. */
export function useTicketTime(): (date: string | undefined) => string | null {
  const ago = useRelativeTime();
  return (date) => {
    const at = Date.parse(date ?? "");
    return Number.isNaN(at) ? null : ago(at / 1000);
  };
}
