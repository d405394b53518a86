/** A press on a button that had no script behind it yet. */
interface EarlyPress {
  button: HTMLElement | null;
  stop(): void;
}

declare global {
  var qebEarlyPress: EarlyPress | undefined;
}

/**
 * Stands in the page as the host sends it, ahead of all other scripts: it may use nothing of theirs.
 * Whoever wants to play sees the launch screen at once, and the application begins there: buttons say so
 * with `data-play`, and which game. Any other press is repeated once the page can answer.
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
        // A page that has to be loaded again goes on from there.
        sessionStorage["tarnivo.place"] = "/login";
      } catch {}
      document.documentElement.dataset.skipLanding = "true";
      window.scrollTo(0, 0);
    }
  }
  // React stops presses on a page that it has not taken over yet.
  document.addEventListener("click", keep, true);
  globalThis.qebEarlyPress = press;
}

/** Now that the page can answer, it answers the last press. */
export function repeatEarlyPress(): void {
  const press = globalThis.qebEarlyPress;
  if (!press) return;
  press.stop();
  globalThis.qebEarlyPress = undefined;
  press.button?.removeAttribute("aria-busy");
  press.button?.click();
}
