/*
 * Defers the sign-in page and the handling of its destination through dynamic imports; the page
 * arrives together with the `auth` texts.
 */
import { lateModule } from "@/core/defer/lateModule";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";

export const LoginScreen = lazyWithPreload(withTexts(() => import("./LoginScreen"), "auth"));

/** Loaded on demand. */
export const loginPlans = lateModule(async () => {
  // Both modules are requested at once and merged, so callers receive one object.
  const [intent, { sanitizeDestination }] = await Promise.all([
    import("./loginIntent"),
    import("./sanitizeDestination"),
  ]);
  return { ...intent, sanitizeDestination };
});
