import { useNumberFormat } from "@/i18n/useFormats";

/** Writes a count in the language's digits; a larger one as the most that fits and a plus sign. */
export function useCountText(): (count: number, most: number) => string {
  const { format } = useNumberFormat();
  return (count, most) => (count > most ? `${format(most)}+` : format(count));
}
