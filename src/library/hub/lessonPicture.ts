import type { Language } from "@/domain/settingsTypes";

/** A diagram with digits is drawn for each language; games name the Persian one. */
export function inDigitsOf(language: Language, address: string): string {
  return address.replace(/-fa-(?=\w+\.svg$)/, `-${language}-`);
}
