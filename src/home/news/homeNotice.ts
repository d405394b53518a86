import { serverNow } from "@/core/connection/serverTime";
import { isRecord } from "@/core/isRecord";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";
import type { Language } from "@/domain/settingsTypes";
import { NEWS_TYPES, type NewsType } from "@/domain/vocabulary";
import { type NewsAction, readNewsAction } from "@/profile/news/newsItem";

/** One piece of news for the first screen. */
export interface HomeNoticeRecord {
  id: number;
  type: NewsType;
  action: NewsAction | null;
  title: Record<Language, string>;
  /** May be empty. */
  body: Record<Language, string>;
  /** Times as the server writes them. */
  publishedAt: string;
  startsAt: string | null;
  endsAt: string | null;
}

const NOTICE_KEY = "tarnivo.home-notice.v1";
const KEPT_MS = 604_800_000;
const MOST_STORED = 16_384;
const MOST_IN_TITLE = 240;
const MOST_IN_BODY = 4000;
const MOST_IN_DATE = 40;

/** The notice, or null unless everything in it can be shown. */
export function parseHomeNotice(raw: unknown): HomeNoticeRecord | null {
  if (!isRecord(raw)) return null;
  const id = Number.isSafeInteger(raw.id) && Number(raw.id) > 0 ? Number(raw.id) : null;
  const title = readWords(raw.title, MOST_IN_TITLE);
  const body = readWords(raw.body, MOST_IN_BODY);
  const [publishedAt, startsAt, endsAt] = [raw.publishedAt, raw.startsAt, raw.endsAt].map(readDate);
  if (id === null || !title?.fa || !body || !publishedAt) return null;
  if (startsAt === undefined || endsAt === undefined) return null;
  const type = NEWS_TYPES.find((known) => known === raw.type) ?? "news";
  return {
    id,
    type,
    action: readNewsAction(raw.action),
    title,
    body,
    publishedAt,
    startsAt,
    endsAt,
  };
}

/** Null where there is none, undefined where it cannot be read. */
function readDate(value: unknown): string | null | undefined {
  if (value === null || value === undefined) return null;
  const isDate = typeof value === "string" && value.length <= MOST_IN_DATE;
  return isDate && Number.isFinite(Date.parse(value)) ? value : undefined;
}

/** What has no English reads as Persian in both languages. */
function readWords(value: unknown, most: number): Record<Language, string> | null {
  const { fa, en } = isRecord(value) ? value : {};
  if (typeof fa !== "string" || fa.length > most) return null;
  const hasEnglish = typeof en === "string" && en.length <= most && en.trim() !== "";
  return { fa: fa.trim(), en: hasEnglish ? en.trim() : fa.trim() };
}

export function hasEnded({ endsAt }: HomeNoticeRecord, now = serverNow()): boolean {
  return endsAt !== null && Date.parse(endsAt) <= now;
}

/** What the last visit was told, while it still holds. */
export function storedNotice(now = serverNow()): HomeNoticeRecord | null {
  if ((localStore.get(NOTICE_KEY)?.length ?? 0) > MOST_STORED) return null;
  const stored = readStoredJson<unknown>(NOTICE_KEY, null);
  if (!isRecord(stored) || stored.v !== 1 || typeof stored.savedAt !== "number") return null;
  const isYoung = Math.abs(now - stored.savedAt) < KEPT_MS;
  const notice = isYoung ? parseHomeNotice(stored.notice) : null;
  return notice && !hasEnded(notice, now) ? notice : null;
}

export function storeNotice(notice: HomeNoticeRecord | null): void {
  if (notice) writeStoredJson(NOTICE_KEY, { v: 1, savedAt: serverNow(), notice });
  else localStore.remove(NOTICE_KEY);
}
