import type { LookSlot } from "@/core/appearance";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { hasText } from "@/i18n/translation";

/** Every call about gems, missions, rewards, the shop and what was bought there. */
export const economyApi = {
  wallet: () => apiRequest("/economy/wallet"),
  missions: (after?: string | null) => apiRequest(`/economy/missions${query("after", after)}`),
  claimMission: (id: string) => post(`/economy/missions/${pathSegment(id)}/claim`),
  claimDaily: () => post("/economy/rewards/daily"),
  inventory: (gameId?: string | null) => apiRequest(`/store/inventory${query("gameId", gameId)}`),
  buyItem: (id: string) => post(`/store/items/${pathSegment(id)}/buy`),
  buyBundle: (id: string) => post(`/store/offers/${pathSegment(id)}/buy`),
  equip: (id: string) => post(`/store/items/${pathSegment(id)}/equip`),
  removeLook: (slot: LookSlot) => apiRequest(`/store/loadout/${slot}`, { method: "DELETE" }),
  consume: (id: string) => post(`/store/items/${pathSegment(id)}/consume`),
};

/** The text key of a refused call, or the caller's own when the server gave none of ours. */
export function economyErrorKey({ status, data }: ApiResult, fallbackKey: string): string {
  if (status === 0) return "economy.errors.generic";
  const message = (data as { message?: unknown } | null)?.message;
  if (typeof message !== "string") return fallbackKey;
  if (message.startsWith("economy.")) return message;
  return message.startsWith("switches.off.") && hasText(message) ? message : fallbackKey;
}

const post = (path: string) => apiRequest(path, { method: "POST" });

function query(name: string, value?: string | null): string {
  return value ? `?${name}=${encodeURIComponent(value)}` : "";
}
