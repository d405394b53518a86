/** A press before the page's script had loaded. */
interface EarlyPress {
  button: HTMLElement | null;
  stop(): void;
}

declare global {
  var qebEarlyPress: EarlyPress | undefined;
}

/**
 * Inlined into the static page before all other scripts, so it must not use any imports. A press on
 * a button with `data-play` shows the launch screen at once. Any other press is repeated when the
 * page has hydrated.
 */
export function keepEarlyPress(): void {
  const press: EarlyPress = {
    button: null,
    stop: () => document.removeEventListener("click", keep, true),
  };
  function keep({ target }: MouseEvent): void {
    const button = (target as Element).closest<HTMLElement>(".landing button");
    if (!button) return;
    press.button?.removeAttribute("aria-busy");
    press.button = button;
    button.setAttribute("aria-busy", "true");
    const game = button.dataset.play;
    if (game !== undefined) {
      if (game) history.replaceState(history.state, "", `/g/${game}${location.search}`);
      try {
        // If the page has to be reloaded, it continues there.
        sessionStorage["tarnivo.place"] = "/login";
      } catch {}
      document.documentElement.dataset.skipLanding = "true";
      window.scrollTo(0, 0);
    }
  }
  // React stops events on markup that isn't hydrated yet, so capture them first.
  document.addEventListener("click", keep, true);
  globalThis.qebEarlyPress = press;
}

/** Repeats the last early press. Call it after hydration. */
export function repeatEarlyPress(): void {
  const press = globalThis.qebEarlyPress;
  if (!press) return;
  press.stop();
  globalThis.qebEarlyPress = undefined;
  press.button?.removeAttribute("aria-busy");
  press.button?.click();
}
