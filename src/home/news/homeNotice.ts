import {
  fields,
  integer,
  isAnything,
  isDateText,
  isNumber,
  isText,
  nullOr,
  oneOf,
  optional,
  where,
} from "@/core/checks";
import { serverNow } from "@/core/connection/serverTime";
import { or } from "@/core/reading";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";
import type { Language } from "@/domain/settingsTypes";
import { NEWS_TYPES, type NewsType } from "@/domain/vocabulary";
import { type NewsAction, readNewsAction } from "@/profile/news/newsItem";

/** An announcement for the home screen. */
export interface HomeNoticeRecord {
  id: number;
  type: NewsType;
  action: NewsAction | null;
  title: Record<Language, string>;
  /** Can be empty. */
  body: Record<Language, string>;
  /** Date strings, as sent by the server. */
  publishedAt: string;
  startsAt: string | null;
  endsAt: string | null;
}

const NOTICE_KEY = "tarnivo.home-notice.v1";
const KEPT_MS = 604_800_000;
const MAX_STORED = 16_384;
const MAX_IN_TITLE = 240;
const MAX_IN_BODY = 4000;

/** Returns null unless all parts can be shown. */
export function parseHomeNotice(raw: unknown): HomeNoticeRecord | null {
  if (!isNotice(raw)) return null;
  const { id, type, action, title, body, publishedAt, startsAt = null, endsAt = null } = raw;
  return {
    id,
    type: or(oneOf(...NEWS_TYPES), "news")(type),
    action: readNewsAction(action),
    title: inBothLanguages(title, MAX_IN_TITLE),
    body: inBothLanguages(body, MAX_IN_BODY),
    publishedAt,
    startsAt,
    endsAt,
  };
}

const upTo = (most: number) => where(isText, ({ length }) => length <= most);
const isDate = optional(nullOr(isDateText));
const isNotice = fields({
  id: integer(1),
  type: isAnything,
  action: isAnything,
  title: fields({ fa: where(upTo(MAX_IN_TITLE), (title) => title.trim() !== ""), en: isAnything }),
  body: fields({ fa: upTo(MAX_IN_BODY), en: isAnything }),
  publishedAt: isDateText,
  startsAt: isDate,
  endsAt: isDate,
});

/** Uses the Persian text for English if there is no translation. */
function inBothLanguages({ fa, en }: { fa: string; en: unknown }, most: number) {
  const english = upTo(most)(en) ? en.trim() : "";
  return { fa: fa.trim(), en: english || fa.trim() };
}

export function hasEnded({ endsAt }: HomeNoticeRecord, now = serverNow()): boolean {
  return endsAt !== null && Date.parse(endsAt) <= now;
}

const isStored = fields({ v: oneOf(1), savedAt: isNumber, notice: isAnything });

/** Returns the announcement from the last visit if it is still valid. */
export function storedNotice(now = serverNow()): HomeNoticeRecord | null {
  if ((localStore.get(NOTICE_KEY)?.length ?? 0) > MAX_STORED) return null;
  const stored = readStoredJson<unknown>(NOTICE_KEY, null);
  if (!isStored(stored)) return null;
  const isYoung = Math.abs(now - stored.savedAt) < KEPT_MS;
  const notice = isYoung ? parseHomeNotice(stored.notice) : null;
  return notice && !hasEnded(notice, now) ? notice : null;
}

export function storeNotice(notice: HomeNoticeRecord | null): void {
  if (notice) writeStoredJson(NOTICE_KEY, { v: 1, savedAt: serverNow(), notice });
  else localStore.remove(NOTICE_KEY);
}
