import { isText } from "@/core/checks";
import { fieldsOf } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { forgetChangedBy } from "@/core/requests/readCache";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import type { LookSlot } from "@/domain/appearance";
import { loadTexts } from "@/i18n/texts";
import { hasText } from "@/i18n/translation";

/** Requests about gems, missions, rewards, shop and inventory. */
export const economyApi = {
  wallet: () => apiRequest("/economy/wallet"),
  missions: (after?: string | null) => apiRequest(`/economy/missions${query("after", after)}`),
  claimMission: (id: string) => post(`/economy/missions/${pathSegment(id)}/claim`),
  claimDaily: () => post("/economy/rewards/daily"),
  inventory: (gameId?: string | null) => apiRequest(`/store/inventory${query("gameId", gameId)}`),
  buyItem: (id: string) => post(`/store/items/${pathSegment(id)}/buy`),
  buyBundle: (id: string) => post(`/store/offers/${pathSegment(id)}/buy`),
  equip: (id: string) => post(`/store/items/${pathSegment(id)}/equip`),
  removeLook: (slot: LookSlot) => write(`/store/loadout/${slot}`, "DELETE"),
  consume: (id: string) => post(`/store/items/${pathSegment(id)}/consume`),
};

/** Returns the server's text key for an error, or `fallbackKey`. */
export function economyErrorKey(result: ApiResult, fallbackKey: string): string {
  if (isUnanswered(result)) return "economy.errors.generic";
  return ownKeyOf(result) ?? fallbackKey;
}

/** True if the result is unknown: the request may have been processed. */
export function isUnanswered(result: ApiResult): boolean {
  return result.status === 0 || (result.status >= 500 && ownKeyOf(result) === null);
}

function ownKeyOf({ data }: ApiResult): string | null {
  const { message } = fieldsOf(data);
  if (!isText(message)) return null;
  if (message.startsWith("economy.")) return message;
  return message.startsWith("switches.off.") && hasText(message) ? message : null;
}

async function write(path: string, method: "POST" | "DELETE"): Promise<ApiResult> {
  const result = await apiRequest(path, { method });
  // The refusal may name a text about a feature that is switched off. These texts load late.
  if (result.status === 403) await loadTexts("friends").catch(() => {});
  if (isUnanswered(result)) forgetChangedBy(path);
  return result;
}

const post = (path: string) => write(path, "POST");

function query(name: string, value?: string | null): string {
  return value ? `?${name}=${encodeURIComponent(value)}` : "";
}
