/*
 * Chooses the title, path and description of a public page from its route name. The landing page
 * and the direct update have their own texts; the others share one pattern.
 */
import { DOCUMENT_ROUTES, type DocumentRoute, paths } from "@/catalog/paths";
import type { Translation } from "@/i18n/translation";

export interface PageMeta {
  title: string;
  path: string;
  /** Only for pages that search engines may index. */
  description?: string;
}

export type SitePage = DocumentRoute | "landing";

/** Title and description of a public page. */
export function pageMetaOf(t: Translation["t"], page: SitePage): PageMeta {
  if (page === "landing") {
    return {
      title: t("website.metaTitle"),
      path: paths.home,
      description: t("website.metaDescription"),
    };
  }
  const path = DOCUMENT_ROUTES[page];
  if (page === "directUpdate") return { title: t("appUpdate.directDownload.title"), path };
  // For "terms" the title is `legal.terms.title`, a bar and the application's name.
  const texts = page === "contact" ? "website.contact" : `legal.${page}`;
  return {
    title: `${t(`${texts}.title`)} | ${t("app.name")}`,
    path,
    description: t(`${texts}.description`),
  };
}
