const SMALL_PX = 192;
const LARGE_PX = 512;

/**
 * A game's icon has a small one beside it, which is all that a list needs: a phone would have to unpack a
 * megabyte for each of the large ones. `shownPx` is its width on the page.
 */
export function iconSizes(src: string, shownPx: number): { srcSet?: string; sizes?: string } {
  const small = src.replace("-icon-", "-small-");
  if (small === src) return {};
  return { srcSet: `${small} ${SMALL_PX}w, ${src} ${LARGE_PX}w`, sizes: `${shownPx}px` };
}
