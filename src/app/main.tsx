import "@/ui/styles/main.css";
import { lazy, StrictMode, Suspense } from "react";
import { createRoot } from "react-dom/client";
import { parseGoogleReturnUrl } from "@/account/sessions/googleReturn";
import { setUpdateRestoreTarget } from "@/core/update/updateState";
import { languageReady } from "@/i18n/language";
import { withTexts } from "@/i18n/texts";
import { BootLoader } from "./boot/BootLoader";
import { RootBoundary } from "./boot/CrashBoundary";
import { NativeUpdateStarter } from "./boot/NativeUpdateStarter";
import { PortraitGate } from "./boot/PortraitGate";
import { installPressFeedback } from "./boot/pressFeedback";
import { App, RootChooser } from "./boot/RootChooser";
import {
  installAudioResume,
  installCrashHandlers,
  keepStorage,
  preloadFont,
  prepareNextVisits,
  takeInitialRoute,
} from "./boot/startUp";

const GoogleReturnPage = lazy(withTexts(() => import("@/account/signIn/GoogleReturnPage"), "auth"));

preloadFont();
installAudioResume();
installPressFeedback();
installCrashHandlers();

const googleReturn = parseGoogleReturnUrl(location.href, location.origin);
// Also for a return from Google: its proof is nothing for the address bar.
const initialRoute = takeInitialRoute();
if (!googleReturn) {
  keepStorage();
  prepareNextVisits();
  // Until the application says better, a page loaded anew begins where this one did.
  setUpdateRestoreTarget(() => ({ target: initialRoute, restorable: true }));
}

// What stands in for the application would stay for a while once it showed. Not awaited at the top:
// what is fetched meanwhile may need this module.
Promise.all([languageReady, googleReturn || App.fetch()]).then(() => {
  createRoot(document.getElementById("root")!).render(
    <StrictMode>
      <RootBoundary>
        <Suspense fallback={<BootLoader />}>
          {googleReturn ? (
            <PortraitGate>
              <GoogleReturnPage proof={googleReturn} />
            </PortraitGate>
          ) : (
            <>
              <RootChooser initialRoute={initialRoute} />
              <NativeUpdateStarter />
            </>
          )}
        </Suspense>
      </RootBoundary>
    </StrictMode>,
  );
});
