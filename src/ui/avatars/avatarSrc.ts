import pictures from "virtual:pictures/kit/mode/bot";
import { apiAssetUrl } from "@/core/requests/request";
import type { PlayerCard } from "@/domain/people";
import { builtInAvatar } from "./builtInAvatars";

/** One address that stands for a player, for places that can only draw a picture. */
export function avatarSrc(player: Pick<PlayerCard, "isBot" | "avatar" | "avatarUrl">): string {
  if (player.isBot === true) return pictures["mode/bot"] ?? "";
  if (!player.avatarUrl) return builtInAvatar(player.avatar).source;
  const full = apiAssetUrl(player.avatarUrl);
  return uploadedAvatarVariants(full)?.small ?? full;
}

const UPLOADED = /^(.*\/storage\/avatars\/[^/?#]+)\.jpg$/s;

/** The smaller copies (96 and 192 pixels) that the server keeps of an uploaded portrait. */
export function uploadedAvatarVariants(url: string): { small: string; large: string } | null {
  const name = UPLOADED.exec(url)?.[1];
  return name ? { small: `${name}-96.webp`, large: `${name}-192.webp` } : null;
}

/** How wide the portrait will be in pixels, told by its `size-…` class. */
export function avatarSlotSize(className: string): number {
  const step = /(?:^|\s)size-(\d+)(?=\s|$)/.exec(className)?.[1];
  return step ? Number(step) * 4 : 96;
}
