import { fields, isNumber, isText } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, lenientReader, or, recordReader } from "@/core/reading";
import type { Appearance } from "@/domain/appearance";
import { CARD_FIELDS, type PlayerCard } from "@/domain/people";
import type { StickerText } from "./stickers";

/** A message as sent by the server. */
export interface ChatMessage {
  id: string;
  seq: number;
  kind: "text" | "quick" | "sticker" | "reaction" | (string & {});
  /** The text, or the key of a phrase or sticker. */
  body: string;
  /** Epoch seconds; 0 if unknown. */
  at: number;
  user: ChatAuthor;
  /** The room's channel, if the message came through another one. */
  channel?: string;
  /** The sticker's text, for guests, who can't load the list of stickers. */
  stickerLabel?: StickerText | null;
}

export interface ChatAuthor extends Omit<PlayerCard, "publicId"> {
  /** Null for anonymous authors. */
  publicId: string | null;
}

export const AUTHOR_FIELDS = { publicId: or(isText, null), ...CARD_FIELDS };

export const LINE_FIELDS = {
  id: (id: unknown) => `${id}`,
  /** Messages without a number are sorted as the newest. */
  seq: or(isNumber, Number.POSITIVE_INFINITY),
  kind: or(isText, "text"),
  body: or(isText, ""),
  at: or(isNumber, 0),
  user: lenientReader<ChatAuthor>(AUTHOR_FIELDS),
  channel: or(isText, undefined),
  stickerLabel: or(fields({ fa: isText, en: isText }), undefined),
};

export const readLine = recordReader<ChatMessage>(LINE_FIELDS);

export const readLines = itemsOf(readLine);
/** Public ids of players whose messages aren't shown. */
export const readHidden = itemsOf(or(isText, null));

/** Maximum length. */
export const MESSAGE_LENGTH = 300;

const LOOKS: readonly (keyof Appearance)[] = [
  "frame",
  "expiresAt",
  "banner",
  "bannerExpiresAt",
  "nameColor",
  "nameColorExpiresAt",
];

/** Returns the old message, but with the author's current appearance. */
export function withFreshAppearance<Entry extends { user: { appearance?: Appearance | null } }>(
  held: Entry,
  incoming: Entry,
): Entry {
  const [before, now] = [held.user.appearance, incoming.user.appearance];
  if (LOOKS.every((look) => (before?.[look] ?? null) === (now?.[look] ?? null))) return held;
  return { ...held, user: { ...held.user, appearance: now } };
}

export function chatErrorKey(body: unknown): string {
  const { message, errors } = fieldsOf(body);
  if (typeof message === "string" && message.startsWith("chat.")) return message;
  const reasons = isRecord(errors) ? errors.body : null;
  const reason = Array.isArray(reasons) ? reasons[0] : null;
  return typeof reason === "string" ? reason : "chat.errors.generic";
}
