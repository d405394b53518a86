import { renderToStaticMarkup, renderToString } from "react-dom/server";
import { DOCUMENT_ROUTES, type DocumentRoute } from "@/catalog/paths";
import { deviceOs } from "@/core/native/deviceOs";
import { translation } from "@/i18n/translation";
import { keepEarlyPress } from "./landing/earlyPress";
import { loadDocument, loadLanding } from "./loadPages";
import { type PageMeta, pageMetaOf } from "./pageMeta";

/** Renders a public page in Persian to static markup. */
export async function staticPage(page: DocumentRoute): Promise<PageMeta & { markup: string }> {
  const { default: PublicPage } = await loadDocument();
  const markup = renderToStaticMarkup(<PublicPage address={DOCUMENT_ROUTES[page]} />);
  return { ...pageMetaOf(translation.get().t, page), markup };
}

/**
 * The same for the landing page. React hydrates this markup. `script` must run before it is
 * painted; it shows the parts for the visitor's device.
 */
export async function staticLanding(): Promise<PageMeta & { markup: string; script: string }> {
  const { default: LandingPage } = await loadLanding();
  const markup = renderToString(<LandingPage onPlay={() => {}} />);
  const script = `document.documentElement.dataset.device=(${deviceOs})();(${keepEarlyPress})()`;
  return { ...pageMetaOf(translation.get().t, "landing"), markup, script };
}
