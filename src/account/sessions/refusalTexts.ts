import type { ApiResult } from "@/core/requests/request";
import { loadTexts } from "@/i18n/texts";

/**
 * Loads the texts with which the server refuses blocked accounts. Other players never need them, so
 * the sign-in doesn't load them in advance.
 */
export async function loadRefusalTexts({ status }: ApiResult): Promise<void> {
  if (status === 403) await loadTexts("online").catch(() => {});
}
