import { useRelativeTime } from "@/i18n/useFormats";

/** Says how long ago something happened to a request; nothing of a date that cannot be read. */
export function useTicketTime(): (date: string | undefined) => string | null {
  const ago = useRelativeTime();
  return (date) => {
    const at = Date.parse(date ?? "");
    return Number.isNaN(at) ? null : ago(at / 1000);
  };
}
