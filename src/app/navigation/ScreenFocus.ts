import { useEffect, useRef } from "react";
import { listenTo } from "@/core/events";
import { useTranslation } from "@/i18n/useTranslation";
import type { Navigation } from "@/navigation/memoryHistory";

/**
 * Announces new screens to screen readers: sets the document's title and focuses the heading. After
 * going back, the element that had the focus before gets it again.
 */
export function ScreenFocus({ location: { key, pathname }, action }: Navigation) {
  useScreenTitle(key);

  /** Last focused element per history entry. Weak references, because screens can be unmounted. */
  const places = useRef(new Map<string, WeakRef<HTMLElement>>());
  const left = useRef({ key, pathname });
  useEffect(() => {
    const known = places.current;
    const stop = listenTo(document, "focusin", ({ target }) => {
      // Sheets are closed when the player returns.
      if (target instanceof HTMLElement && !target.closest(SHEET))
        known.set(key, new WeakRef(target));
    });
    const before = left.current;
    left.current = { key, pathname };
    // Before the first user gesture, keep the focus, so that screen readers start at the top.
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

/** Uses the screen's heading as the document's title, and follows changes of its text. */
function useScreenTitle(key: string): void {
  const { t } = useTranslation();
  const name = t("app.name");
  // biome-ignore lint/correctness/useExhaustiveDependencies: each location can have another heading.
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

/**
 * Calls `found` as soon as a heading is visible. New screens load late, and the previous ones stay
 * in the page, hidden. Returns a function that cancels.
 */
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
  // The heading isn't interactive, so it shows no focus ring.
  heading.style.outline = "none";
  heading.focus({ preventScroll: true });
}

function isShown(element: Element | null | undefined): element is HTMLElement {
  return element?.isConnected === true && element.getClientRects().length > 0;
}
