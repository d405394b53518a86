const SMALL_PX = 192;
const LARGE_PX = 512;

/**
 * Lists use the small version of a game's icon, because decoding all large ones takes a phone about
 * a megabyte of memory each. `shownPx` is the width on the page.
 */
export function iconSizes(src: string, shownPx: number): { srcSet?: string; sizes?: string } {
  const small = src.replace("-icon-", "-small-");
  if (small === src) return {};
  return { srcSet: `${small} ${SMALL_PX}w, ${src} ${LARGE_PX}w`, sizes: `${shownPx}px` };
}
