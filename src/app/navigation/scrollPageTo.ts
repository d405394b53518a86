/** At once, whatever the styles say of scrolling. */
export function scrollPageTo(top: number): void {
  window.scrollTo({ top, behavior: "instant" });
}
