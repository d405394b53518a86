import { renderToStaticMarkup, renderToString } from "react-dom/server";
import { DOCUMENT_ROUTES, type DocumentRoute } from "@/catalog/paths";
import { deviceOs } from "@/core/native/deviceOs";
import { translation } from "@/i18n/translation";
import { keepEarlyPress } from "./landing/earlyPress";
import { loadDocument, loadLanding } from "./loadPages";
import { type PageMeta, pageMetaOf } from "./pageMeta";

/** A public page in Persian as markup, for browsers without scripts and until the scripts are there. */
export async function staticPage(page: DocumentRoute): Promise<PageMeta & { markup: string }> {
  const { default: PublicPage } = await loadDocument();
  const markup = renderToStaticMarkup(<PublicPage address={DOCUMENT_ROUTES[page]} />);
  return { ...pageMetaOf(translation.get().t, page), markup };
}

/**
 * The landing page in the same way. Scripts take this markup over, so it is what they draw at first;
 * `script` is to run before it, and shows what belongs to the visitor's device.
 */
export async function staticLanding(): Promise<PageMeta & { markup: string; script: string }> {
  const { default: LandingPage } = await loadLanding();
  const markup = renderToString(<LandingPage onPlay={() => {}} />);
  const script = `document.documentElement.dataset.device=(${deviceOs})();(${keepEarlyPress})()`;
  return { ...pageMetaOf(translation.get().t, "landing"), markup, script };
}
