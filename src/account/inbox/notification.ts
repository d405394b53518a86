/*
 * Describes a notification and turns its kind and payload into one translated sentence.
 * `sentenceOf` gets the text key from `textKeyOf` and passes the same set of placeholders for
 * every kind, so each one needs a fallback for payload fields that are absent.
 */
import { isolateText, numberFormat } from "@/core/format";
import type { PlayerCard } from "@/domain/people";
import type { Language } from "@/domain/settingsTypes";
import type { Honor, NotificationKind } from "@/domain/vocabulary";
import type { Translate } from "@/i18n/translation";

export interface Notification {
  id: string;
  /** Higher numbers are newer. */
  seq: number;
  type: NotificationKind;
  read: boolean;
  /** Epoch seconds. */
  at: number | null;
  payload: NotificationPayload;
}

/** Each kind uses other fields. */
export interface NotificationPayload {
  user?:
    | (Omit<PlayerCard, "publicId" | "name"> & { publicId: string | null; name: string | null })
    | null;
  alliance?: { id?: string; name: string } | null;
  gameId?: string | null;
  /** For results of a season. */
  seasonKey?: string;
  honor?: Honor | null;
  camp?: number;
  /** For announcements. */
  title?: Words | null;
}

export type Words = Readonly<Record<Language, string>>;

/** Some announcements are written only in Persian. */
export function localizedText(words: Partial<Words> | null | undefined, language: string): string {
  // For "fa-IR" the English text is passed over at once. For "en" an empty or absent `en` falls
  // through to `fa`, because `||` treats both alike.
  return (language.startsWith("fa") ? "" : words?.en) || words?.fa || "";
}

interface Speaker {
  t: Translate;
  language: Language;
  /** Returns the game's name, or undefined for unknown games. */
  titleOf(gameId: string): string | undefined;
}

export function sentenceOf(
  { type, payload }: Pick<Notification, "type" | "payload">,
  { t, language, titleOf }: Speaker,
): string {
  const { user, alliance, gameId, honor, camp = 0, title } = payload;
  return t(`notifications.items.${textKeyOf(type, payload)}`, {
    name: isolateText(user?.name || t("common.unknownPlayer")),
    game: (gameId && titleOf(gameId)) || t("notifications.gameUnavailable"),
    alliance: isolateText(alliance?.name ?? ""),
    honor: honor ? t(`damavand.honor.${honor}`) : "",
    camp: numberFormat(language).format(camp),
    title: isolateText(localizedText(title, language)),
  });
}

function textKeyOf(
  type: NotificationKind,
  { gameId, honor, camp = 0 }: NotificationPayload,
): string {
  // The game is chosen later.
  if (type === "party.invite" && !gameId) return "party.gather";
  // Only a recognized season has variants, and an honor wins over a camp: with an honor and camp 3
  // the key is "season.honored", without the honor "season.camped", and with camp 0 the type
  // itself.
  if (type !== "season.recognized") return type;
  if (honor) return "season.honored";
  return camp > 0 ? "season.camped" : type;
}
