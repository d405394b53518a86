import pictures from "virtual:pictures/kit/mode/bot";
import { apiAssetUrl } from "@/core/requests/request";
import type { PlayerCard } from "@/domain/people";
import { builtInAvatar } from "./builtInAvatars";

/** Returns a single image URL for places that can't render `Avatar`. */
export function avatarSrc(player: Pick<PlayerCard, "isBot" | "avatar" | "avatarUrl">): string {
  if (player.isBot === true) return pictures["mode/bot"] ?? "";
  if (!player.avatarUrl) return builtInAvatar(player.avatar).source;
  const full = apiAssetUrl(player.avatarUrl);
  return uploadedAvatarVariants(full)?.small ?? full;
}

const UPLOADED = /^(.*\/storage\/avatars\/[^/?#]+)\.jpg$/s;

/** URLs of the small copies (96 and 192 pixels) that the server creates of uploaded pictures. */
export function uploadedAvatarVariants(url: string): { small: string; large: string } | null {
  const name = UPLOADED.exec(url)?.[1];
  return name ? { small: `${name}-96.webp`, large: `${name}-192.webp` } : null;
}

/** Returns the display width in pixels, from a `size-…` class. */
export function avatarSlotSize(className: string): number {
  const step = /(?:^|\s)size-(\d+)(?=\s|$)/.exec(className)?.[1];
  return step ? Number(step) * 4 : 96;
}
