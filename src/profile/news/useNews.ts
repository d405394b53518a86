import { useMemo } from "react";
import { getCached } from "@/core/requests/readCache";
import { fieldsOf, recordsOf, textOf } from "@/core/requests/readFields";
import { useResource } from "@/core/requests/useResource";
import { type NewsItem, readNewsAction, type Words } from "./newsItem";

const NEWS_PATH = "/news";
const read = () => getCached<unknown>(NEWS_PATH, { auth: false });

interface News {
  /** Newest first; null before the first answer. */
  items: readonly NewsItem[] | null;
  failed: boolean;
  reload: () => void;
}

/** What the platform has published. */
export function useNews(): News {
  const { data, failed, reload } = useResource(read, {
    cachePath: NEWS_PATH,
    failOnRefreshError: true,
  });
  const items = useMemo(() => (data === null ? null : readNews(data)), [data]);
  return { items, failed, reload };
}

function readNews(data: unknown): NewsItem[] {
  return recordsOf(fieldsOf(data).items).map((item) => ({
    id: item.id as NewsItem["id"],
    type: textOf(item.type, "news"),
    title: fieldsOf(item.title) as Words,
    body: fieldsOf(item.body) as Words,
    startsAt: dateOf(item.startsAt),
    publishedAt: dateOf(item.publishedAt),
    action: readNewsAction(item.action),
  }));
}

function dateOf(value: unknown): string | null {
  return typeof value === "string" && Number.isFinite(Date.parse(value)) ? value : null;
}
