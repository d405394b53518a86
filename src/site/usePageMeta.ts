/*
 * Puts a public page's title, canonical link and meta tags into the document head, and has the
 * effect's cleanup put back the recorded values. The effect reruns when one of the page's texts or
 * the language changes, so each run undoes the last before applying its own.
 */
import { useLayoutEffect } from "react";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { pageMetaOf, type SitePage } from "./pageMeta";

/** Sets title and description while a public page is mounted. */
export function usePageMeta(page: SitePage): void {
  const { t, language } = useTranslation();
  const { title, path, description } = pageMetaOf(t, page);
  useLayoutEffect(() => {
    const address = buildSettings.siteOrigin + path;
    const before = document.title;
    document.title = title;
    const canonical = document.createElement("link");
    Object.assign(canonical, { rel: "canonical", href: address });
    for (const other of document.querySelectorAll('link[rel="canonical"]')) other.remove();
    document.head.append(canonical);
    // The application's own pages aren't indexed.
    const robots = description ? document.querySelector('meta[name="robots"]') : null;
    // The removed element is kept in `robots`, so the cleanup can append the same tag again.
    robots?.remove();

    const restores = Object.entries({
      "og:url": address,
      "og:title": title,
      "og:locale": language === "en" ? "en_US" : "fa_IR",
      "og:description": description,
      description,
    }).map(([name, content]) => replaceMeta(name, content));
    return () => {
      document.title = before;
      canonical.remove();
      if (robots) document.head.append(robots);
      for (const restore of restores) restore();
    };
  }, [title, path, description, language]);
}

/** Changes an existing meta tag. Returns a function that restores it. */
function replaceMeta(name: string, content: string | undefined): () => void {
  const tag = document.querySelector(`meta[property="${name}"], meta[name="${name}"]`);
  const before = tag?.getAttribute("content");
  // `== null` covers both a missing tag and a tag without a `content` attribute. In those cases,
  // and for a page without a description, nothing is changed and the restore does nothing.
  if (!tag || content === undefined || before == null) return () => {};
  tag.setAttribute("content", content);
  return () => tag.setAttribute("content", before);
}
