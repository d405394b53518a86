import { renderToStaticMarkup } from "react-dom/server";
import { DOCUMENT_ROUTES, type DocumentRoute } from "@/catalog/paths";
import { loadTexts } from "@/i18n/texts";
import { translation } from "@/i18n/translation";
import PublicPage from "./PublicPage";
import { type PageMeta, pageMetaOf } from "./pageMeta";

/** A public page in Persian as markup, for browsers without scripts and until the scripts are there. */
export async function staticPage(page: DocumentRoute): Promise<PageMeta & { markup: string }> {
  await loadTexts("legal", "website", "auth", "support");
  const markup = renderToStaticMarkup(<PublicPage address={DOCUMENT_ROUTES[page]} />);
  return { ...pageMetaOf(translation.get().t, page), markup };
}
