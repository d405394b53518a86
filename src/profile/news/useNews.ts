/*
 * Loads the news without signing in and turns the raw answer into checked items for the pages that
 * show them.
 */
import { useMemo } from "react";
import { isDateText, isText } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or, recordReader } from "@/core/reading";
import { getCached, type SharedReadOptions } from "@/core/requests/readCache";
import { useResource } from "@/core/requests/useResource";
import { type NewsItem, readNewsAction, type Words } from "./newsItem";

const NEWS_PATH = "/news";
/**
 * `auth` comes after the spread so that the caller's options can't switch it on.
 */
const read = (options: SharedReadOptions) =>
  getCached<unknown>(NEWS_PATH, { ...options, auth: false });

interface News {
  /** Newest first; null until loaded. */
  items: readonly NewsItem[] | null;
  failed: boolean;
  reload: () => void;
}

export function useNews(): News {
  const { data, failed, reload } = useResource(read, {
    cachePath: NEWS_PATH,
    failOnRefreshError: true,
  });
  // Keeps the same array until the answer changes, so renders in between don't read it again.
  const items = useMemo(() => (data === null ? null : readNews(fieldsOf(data).items)), [data]);
  return { items, failed, reload };
}

const readWords = lenientReader<Words>({ fa: or(isText, undefined), en: or(isText, undefined) });
const readDate = or(isDateText, null);

const readNews = itemsOf(
  recordReader<NewsItem>({
    // Makes ids text, as `NewsItem` requires: 12 becomes "12" and can be compared with ids from a
    // URL.
    id: (id) => `${id}`,
    type: or(isText, "news"),
    title: readWords,
    body: readWords,
    startsAt: readDate,
    publishedAt: readDate,
    action: readNewsAction,
  }),
);
