import "@/ui/styles/main.css";
import { lazy, StrictMode, Suspense } from "react";
import { createRoot, hydrateRoot } from "react-dom/client";
import { parseGoogleReturnUrl } from "@/account/sessions/googleReturn";
import { setUpdateRestoreTarget } from "@/core/update/updateState";
import { applyLanguage, languageReady } from "@/i18n/language";
import { withTexts } from "@/i18n/texts";
import { BootLoader } from "./boot/BootLoader";
import { RootBoundary } from "./boot/CrashBoundary";
import { PortraitGate } from "./boot/PortraitGate";
import { installPressFeedback } from "./boot/pressFeedback";
import { fetchRoot, RootChooser } from "./boot/RootChooser";
import {
  countArrival,
  installAudioResume,
  installCrashHandlers,
  isLanding,
  keepStorage,
  preloadFont,
  prepareNextVisits,
  readInitialRoute,
} from "./boot/startUp";

const GoogleReturnPage = lazy(withTexts(() => import("@/account/signIn/GoogleReturnPage"), "auth"));

preloadFont();
installAudioResume();
installPressFeedback();
installCrashHandlers();

const googleReturn = parseGoogleReturnUrl(location.href, location.origin);
const publicRoot = isLanding();
// Also for a return from Google: its proof is nothing for the address bar.
const start = { initialRoute: readInitialRoute(), publicRoot };
if (!googleReturn) {
  countArrival();
  keepStorage();
  prepareNextVisits();
  // Until the application says better, a page loaded anew begins where this one did.
  setUpdateRestoreTarget(() => ({ target: start.initialRoute, restorable: true }));
}

const page = (
  <StrictMode>
    <RootBoundary>
      {googleReturn ? (
        <Suspense fallback={<BootLoader />}>
          <PortraitGate>
            <GoogleReturnPage proof={googleReturn} />
          </PortraitGate>
        </Suspense>
      ) : (
        <RootChooser {...start} />
      )}
    </RootBoundary>
  </StrictMode>
);

// Not awaited at the top: what is fetched meanwhile may need this module.
Promise.all([
  publicRoot ? applyLanguage("fa") : languageReady,
  googleReturn || fetchRoot(start),
]).then(() => {
  const root = document.getElementById("root")!;
  const copy = document.getElementById("landing");
  if (publicRoot && copy) {
    root.remove();
    copy.id = "root";
    hydrateRoot(copy, page);
  } else {
    copy?.remove();
    createRoot(root).render(page);
  }
});
