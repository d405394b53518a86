import { useEffect, useRef } from "react";
import { listenTo } from "@/core/events";
import { useTranslation } from "@/i18n/useTranslation";
import type { Navigation } from "@/navigation/memoryHistory";

/**
 * Tells whoever does not see the page that another screen has come: the page is named after it and
 * the focus goes to its heading, or on the way back to where it was on that screen.
 */
export function ScreenFocus({ location: { key, pathname }, action }: Navigation) {
  useScreenTitle(key);

  /** What had the focus last on each screen of the way back; it must not keep a screen that has gone. */
  const places = useRef(new Map<string, WeakRef<HTMLElement>>());
  const left = useRef({ key, pathname });
  useEffect(() => {
    const known = places.current;
    const stop = listenTo(document, "focusin", ({ target }) => {
      // A sheet is gone by the time that the player comes back.
      if (target instanceof HTMLElement && !target.closest(SHEET))
        known.set(key, new WeakRef(target));
    });
    const before = left.current;
    left.current = { key, pathname };
    // Pages that nobody has touched yet are read from their start.
    if (before.pathname === pathname || !navigator.userActivation?.hasBeenActive) return stop;

    const pressed = known.get(before.key);
    const place = action === "POP" ? known.get(key) : undefined;
    if (action !== "PUSH") known.delete(before.key);
    const stopWaiting = whenHeadingShown((heading) => {
      const { activeElement } = document;
      const taken = activeElement !== document.body && isShown(activeElement);
      if (taken && activeElement !== pressed?.deref()) return;
      const shown = place?.deref();
      if (isShown(shown)) shown.focus({ preventScroll: true });
      else focusHeading(heading);
    });
    return () => {
      stop();
      stopWaiting();
    };
  }, [key, pathname, action]);
  return null;
}

const SHEET = "[role=dialog], [role=alertdialog]";

/** Names the page after the screen's heading, whose words may change. */
function useScreenTitle(key: string): void {
  const { t } = useTranslation();
  const name = t("app.name");
  // biome-ignore lint/correctness/useExhaustiveDependencies: each location may have another heading.
  useEffect(() => {
    const words = new MutationObserver(() => write());
    let write = () => {};
    const stopWaiting = whenHeadingShown((heading) => {
      write = () => {
        document.title = `${heading.textContent} | ${name}`;
      };
      write();
      words.observe(heading, { childList: true, characterData: true, subtree: true });
    });
    return () => {
      stopWaiting();
      words.disconnect();
    };
  }, [key, name]);
}

/** Screens come late, and the ones before them stay on the page unseen. Answers how to stop. */
function whenHeadingShown(found: (heading: HTMLElement) => void): () => void {
  const growth = new MutationObserver(() => look());
  const look = () => {
    const heading = [...document.querySelectorAll("h1")].find(isShown);
    if (!heading) return false;
    growth.disconnect();
    found(heading);
    return true;
  };
  if (!look()) {
    growth.observe(document.body, { childList: true, subtree: true, attributeFilter: ["style"] });
  }
  return () => growth.disconnect();
}

function focusHeading(heading: HTMLElement): void {
  heading.tabIndex = -1;
  // It cannot be pressed, so nothing is to look as if it could.
  heading.style.outline = "none";
  heading.focus({ preventScroll: true });
}

function isShown(element: Element | null | undefined): element is HTMLElement {
  return element?.isConnected === true && element.getClientRects().length > 0;
}
