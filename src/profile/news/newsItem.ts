/*
 * Describes a news item and reads the untrusted parts of it, so that a bad action costs an item
 * its button and not its place in the list.
 */
import { isRecord } from "@/core/isRecord";
import type { Language } from "@/domain/settingsTypes";
import { NEWS_ACTION_KINDS, type NewsActionKind, type NewsType } from "@/domain/vocabulary";

export interface NewsItem {
  id: string;
  /** Unknown types are shown as news. */
  type: NewsType | (string & {});
  title: Words;
  body: Words;
  /** Date strings. */
  startsAt: string | null;
  publishedAt: string | null;
  action: NewsAction | null;
}

/** What the item's button opens. */
export interface NewsAction {
  kind: NewsActionKind;
  gameId: string;
}

export type Words = Partial<Readonly<Record<Language, string>>>;

/** Falls back to Persian. */
export const wordsIn = (words: Words, language: Language) => words[language] || words.fa || "";

export function readNewsAction(value: unknown): NewsAction | null {
  if (!isRecord(value)) return null;
  const { gameId } = value;
  const kind = NEWS_ACTION_KINDS.find((known) => known === value.kind);
  // The id becomes part of a path, so its characters are limited: "chess" passes, while "Chess",
  // "a/b" and an empty id give null.
  return kind && typeof gameId === "string" && /^[a-z0-9]{1,32}$/.test(gameId)
    ? { kind, gameId }
    : null;
}
