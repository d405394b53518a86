import "@/ui/styles/main.css";
import { lazy, type ReactNode, StrictMode, Suspense } from "react";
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
  countEarlyPlay,
  installAudioResume,
  installCrashHandlers,
  isLanding,
  keepStorage,
  leftLanding,
  preloadFont,
  prepareNextVisits,
  readInitialRoute,
  tidyAddress,
} from "./boot/startUp";

const GoogleReturnPage = lazy(
  withTexts(() => import("@/account/signIn/GoogleReturnPage"), "auth", "website"),
);

preloadFont();
installAudioResume();
installPressFeedback();
installCrashHandlers();

const googleReturn = parseGoogleReturnUrl(location.href, location.origin);
const { dataset } = document.documentElement;
if (dataset.files === "lost") {
  // A style sheet is missing. The page's own script loads the page again, at the same address.
} else if (googleReturn) {
  // Its proof is nothing for the address bar.
  tidyAddress();
  void languageReady.then(() =>
    draw(
      <Suspense fallback={<BootLoader />}>
        <PortraitGate>
          <GoogleReturnPage proof={googleReturn} />
        </PortraitGate>
      </Suspense>,
    ),
  );
} else {
  dataset.files = "here";
  countArrival();
  keepStorage();
  prepareNextVisits();
  void begin();
}

async function begin(): Promise<void> {
  const publicRoot = isLanding();
  const start = { initialRoute: await readInitialRoute(), publicRoot };
  // Until the application says better, a page loaded anew begins where this one did.
  setUpdateRestoreTarget(() => ({ target: start.initialRoute, restorable: true }));
  const language = start.publicRoot ? applyLanguage("fa") : languageReady;
  await Promise.race([Promise.all([language, fetchRoot(start)]), leftLanding()]);
  if (start.publicRoot && !isLanding()) return begin();
  if (!start.publicRoot) countEarlyPlay();
  draw(<RootChooser {...start} />);
}

function draw(content: ReactNode): void {
  const page = (
    <StrictMode>
      <RootBoundary>{content}</RootBoundary>
    </StrictMode>
  );
  const root = document.getElementById("root")!;
  const landing = document.getElementById("landing");
  if (landing && isLanding()) {
    root.remove();
    landing.id = "root";
    hydrateRoot(landing, page);
  } else {
    landing?.remove();
    createRoot(root).render(page);
  }
}
