/*
 * Starts the page: sets up what doesn't depend on React, then takes one of two ways. A return from
 * the Google sign-in gets a page of its own, and otherwise `open` finds the first screen and
 * fetches its code and language. Both end in `draw`.
 */
import "@/ui/styles/main.css";
import { lazy, type ReactNode, StrictMode, Suspense } from "react";
import { createRoot, hydrateRoot } from "react-dom/client";
import { parseGoogleReturnUrl } from "@/account/sessions/googleReturn";
import { setUpdateRestoreTarget } from "@/core/update/updateState";
import { applyLanguage, languageReady } from "@/i18n/language";
import { withTexts } from "@/i18n/texts";
import { BootLoader } from "./BootLoader";
import { RootBoundary } from "./CrashBoundary";
import { PortraitGate } from "./PortraitGate";
import { installPressFeedback } from "./pressFeedback";
import { fetchRoot, RootChooser } from "./RootChooser";
import {
  countArrival,
  countEarlyPlay,
  ignoreHeldKeys,
  installAudioResume,
  installCrashHandlers,
  isLanding,
  keepStorage,
  leftLanding,
  loadDeskStyles,
  preloadFont,
  prepareNextVisits,
  readInitialRoute,
  tidyAddress,
} from "./startUp";

const GoogleReturnPage = lazy(
  withTexts(() => import("@/account/signIn/GoogleReturnPage"), "auth", "website"),
);

/** Renders the page. */
export function begin(): void {
  preloadFont();
  installAudioResume();
  installPressFeedback();
  ignoreHeldKeys();
  installCrashHandlers();
  loadDeskStyles();

  // Must be read before `tidyAddress` replaces the URL.
  const googleReturn = parseGoogleReturnUrl(location.href, location.origin);
  if (googleReturn) {
    // The URL contains a secret proof.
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
    countArrival();
    keepStorage();
    prepareNextVisits();
    void open();
  }
}

async function open(): Promise<void> {
  // Decided before the first `await`, because pressing "Play" changes what `isLanding` returns.
  const publicRoot = isLanding();
  const start = { initialRoute: await readInitialRoute(), publicRoot };
  // Until the application knows better, a reload returns to the initial screen.
  setUpdateRestoreTarget(() => ({ target: start.initialRoute, restorable: true }));
  const language = start.publicRoot ? applyLanguage("fa") : languageReady;
  await Promise.race([Promise.all([language, fetchRoot(start)]), leftLanding()]);
  // The visitor pressed "Play" while the landing page was loading, so the start is worked out
  // again for the application. This happens at most once, since `publicRoot` is false the second
  // time.
  if (start.publicRoot && !isLanding()) return open();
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
  // Hydration needs the element that holds the static markup, so that element takes over the id
  // `root`, after the other one is removed to keep the id unique. If the visitor has already left
  // the landing page, its markup is dropped and the content is rendered from scratch.
  if (landing && isLanding()) {
    root.remove();
    landing.id = "root";
    hydrateRoot(landing, page);
  } else {
    landing?.remove();
    createRoot(root).render(page);
  }
}
