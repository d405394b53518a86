import type { Language } from "@/domain/settingsTypes";

/** A picture with digits is drawn for each language; records of pictures name the Persian one. */
export const inDigitsOf = (language: Language, address: string): string =>
  address.replace(/-fa-(?=\w+\.\w+$)/, `-${language}-`);
