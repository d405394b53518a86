const MEDIA_QUERY = "(prefers-reduced-motion: reduce)";
const ATTRIBUTE = "data-reduced-motion";

/** Cached, because `matchMedia` is too slow to call in every animation frame. */
const queries = new WeakMap<Document, MediaQueryList>();

function queryOf(page: Document): MediaQueryList | undefined {
  const query = queries.get(page) ?? page.defaultView?.matchMedia?.(MEDIA_QUERY);
  if (query) queries.set(page, query);
  return query;
}

/** True if reduced motion is set in the application or on the device. */
export function prefersReducedMotionIn(page: Document | null | undefined): boolean {
  if (!page) return false;
  if (page.documentElement.getAttribute(ATTRIBUTE) === "true") return true;
  return queryOf(page)?.matches ?? false;
}

/**
 * Calls back at once, and again when the preference may have changed. Returns a function that stops
 * it.
 */
export function watchReducedMotion(
  page: Document,
  callback: (reduced: boolean) => void,
): () => void {
  const report = () => callback(prefersReducedMotionIn(page));
  const query = queryOf(page);
  const observer = new MutationObserver(report);
  observer.observe(page.documentElement, { attributes: true, attributeFilter: [ATTRIBUTE] });
  query?.addEventListener("change", report);
  report();
  return () => {
    observer.disconnect();
    query?.removeEventListener("change", report);
  };
}
