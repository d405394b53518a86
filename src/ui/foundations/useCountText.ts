import { useNumberFormat } from "@/i18n/useFormats";

/** Formats a count; above `most`, as `most` with a plus sign. */
export function useCountText(): (count: number, most: number) => string {
  const { format } = useNumberFormat();
  return (count, most) => (count > most ? `${format(most)}+` : format(count));
}
