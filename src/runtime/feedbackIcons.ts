/** Drawn with strokes in a 24 × 24 box. A filled disc is a dot with a thick stroke. */
const FEEDBACK_ICONS = {
  move: `<circle cx="5" cy="12" r="2.5"/><circle cx="19" cy="12" r="2.5"/><path d="M9 12h5.5m-2-2.5 2.5 2.5-2.5 2.5"/>`,
  dice: `<rect x="2.5" y="2.5" width="19" height="19" rx="5"/><path d="m12 6.5 5 2.7v5.6l-5 2.7-5-2.7V9.2zM7 9.2l5 2.8 5-2.8M12 12v5.5"/>`,
  hint: `<path d="M9 17.5h6M10 20.5h4M8.7 14.5a5 5 0 1 1 6.6 0c-.5.5-.8 1-.8 1.7h-5c0-.7-.3-1.2-.8-1.7zM12 2.5V4M4.5 5.5l1 1M19.5 5.5l-1 1M3 11.5h1.2M19.8 11.5H21"/>`,
  notes: `<path d="M4 5.5h13M4 10h8M4 14.5h5M13 19.5l.8-3.2 5.7-5.7 2.4 2.4-5.7 5.7z"/>`,
  flag: `<path d="M6 21V3.5M6 4.5c4-2 7 2 12 0v9c-5 2-8-2-12 0"/>`,
  capture: `<circle cx="15.5" cy="8.5" r="5"/><circle cx="5" cy="19" r="2"/><path d="M7.5 16.5 11 13m-3 0h3v3"/>`,
  score: `<path d="M7.5 4h9v5.5a4.5 4.5 0 0 1-9 0zM7.5 5.5H4c0 3.5 1.5 5 4 5M16.5 5.5H20c0 3.5-1.5 5-4 5M12 14v3.5M8.5 20.5h7M10 17.5h4"/>`,
  diceScore: `<path d="M20.5 11V6a2.5 2.5 0 0 0-2.5-2.5H6A2.5 2.5 0 0 0 3.5 6v12A2.5 2.5 0 0 0 6 20.5h5M8 8h.01M16 8h.01M12 12h.01M8 16h.01m6 1.5 2.5 2.5 4.5-5"/>`,
  turn: `<circle cx="12" cy="13.5" r="7.5"/><path d="M12 9.5v4l2.5 1.5M10 2.5h4M12 2.5V6M18.5 6l1.2 1.2"/>`,
  finish: `<path d="M5 21V3.5h14v10H5M9.7 3.5v10M14.3 3.5v10M5 8.5h14"/>`,
  restore: `<path d="M4 5v4.5h4.5M4.5 9.5a8 8 0 1 1-.5 4M12 8v4.5l3 1.5"/>`,
  skip: `<path d="m6 5 10 7-10 7zM19 5v14"/>`,
  cards: `<rect x="9" y="4.5" width="11" height="15.5" rx="2"/><path d="M6.5 17.5 4 7.5A2 2 0 0 1 5.5 5L6.5 4.8M14.5 9l2 3.2-2 3.3-2-3.3z"/>`,
  mine: `<circle cx="10.5" cy="14" r="6.5"/><path d="m15 9.2 1.7-1.7c1-1 2.3-.8 3 .2M20.5 3v1.5M22.5 7.5H21M18 4.5l.8.8M7.5 13a3 3 0 0 1 2.5-2.5"/>`,
  ship: `<path d="M4 14h16l-2.5 4.5h-11zM11 14V3.5l6 3-6 3M2.5 21.5c2-1.5 3.5-1.5 5 0 1.5-1.5 3-1.5 4.5 0 1.5-1.5 3-1.5 4.5 0 1.5-1.5 3-1.5 5 0"/>`,
  tiles: `<rect x="3.5" y="3.5" width="7" height="17" rx="2"/><rect x="13.5" y="3.5" width="7" height="17" rx="2"/><path d="M3.5 12h7M13.5 12h7M7 7.8h.01M17 16.2h.01"/>`,
  network: `<path d="M3 9.5c5-5 13-5 18 0M6.2 13c3.2-3.2 8.4-3.2 11.6 0M9.3 16.3c1.5-1.5 3.9-1.5 5.4 0M12 19.5h.01"/>`,
  watch: `<path d="M2.5 12C5 7.5 8.3 5.5 12 5.5s7 2 9.5 6.5c-2.5 4.5-5.8 6.5-9.5 6.5S5 16.5 2.5 12z"/><circle cx="12" cy="12" r="3"/>`,
  blocked: `<circle cx="12" cy="12" r="8.5"/><path d="m6 6 12 12"/>`,
  home: `<path d="m3.5 11 8.5-7 8.5 7M6 9.5v10h12v-10M10 19.5v-5h4v5"/>`,
  king: `<path d="M12 2v4M10.5 3.7h3M5 19.5h14M6 16.5 4.5 9c3 0 4.5 1.5 4.5 1.5L12 6.5l3 4S16.5 9 19.5 9L18 16.5z"/>`,
  gridCheck: `<path d="M20.5 11V3.5h-17v17H11M9.2 3.5v17M14.8 3.5v7.5M3.5 9.2h17M3.5 14.8H11m3 2.7 2.5 2.5 4.5-5"/>`,
  gridCross: `<path d="M20.5 11V3.5h-17v17H11M9.2 3.5v17M14.8 3.5v7.5M3.5 9.2h17M3.5 14.8H11m4 .2 6 6M21 15l-6 6"/>`,
  boxes: `<rect x="3" y="3" width="7" height="7" rx="1.5"/><rect x="14" y="14" width="7" height="7" rx="1.5"/><path d="M10 6.5h7.5V14"/>`,
  mill: `<path d="M4 6h16M4 6h.01M12 6h.01M20 6h.01"/><circle cx="4.5" cy="6" r="1.5"/><circle cx="12" cy="6" r="1.5"/><circle cx="19.5" cy="6" r="1.5"/><rect x="5" y="12" width="14" height="8.5" rx="2"/>`,
  flight: `<path d="m21 3.5-9.5 17-2.5-7.5-6-3zM21 3.5 9 13"/>`,
  hand: `<path d="M7.5 12V6.2a1.5 1.5 0 0 1 3 0V11m0-1V4.5a1.5 1.5 0 0 1 3 0V11m0-5a1.5 1.5 0 0 1 3 0v6m0-3.5a1.5 1.5 0 0 1 3 0v6c0 3.5-2.5 6-6 6-3 0-4.5-1-6-3.5l-3-4.8c-.9-1.6 1.2-2.9 2.3-1.6l.7.9"/>`,
  ladder: `<path d="M7.5 2.5v19M16.5 2.5v19M7.5 6.5h9M7.5 11h9M7.5 15.5h9"/>`,
  snake: `<path d="M4 20.5h10.5a3.2 3.2 0 0 0 0-6.5h-5a3.2 3.2 0 0 1 0-6.5H15M15 7.5c0-2 1.2-3.5 3-3.5s3 1.2 3 2.5-1.2 2.5-3 2.5-3-.5-3-1.5zM18.3 6.3h.01"/>`,
  bounce: `<path d="M2.5 20.5h19M3.5 8c3 0 4.5 5 5 9.5 1-5 2.5-7 4-7s2.7 2.5 3.3 7c.6-2.7 1.3-4 2.5-4"/><circle cx="19.8" cy="11" r="1.7"/>`,
  playerOut: `<circle cx="9.5" cy="7.5" r="4"/><path d="M2.5 20.5c.5-4.5 3-7 7-7 1.5 0 2.8.4 3.8 1M16 15.5l5 5M21 15.5l-5 5"/>`,
  math: `<rect x="4" y="2.5" width="16" height="19" rx="3"/><path d="M8 8.2h3M9.5 6.7v3M14 8.2h3M8.3 14.3l2.4 2.4M10.7 14.3l-2.4 2.4M14 14.3h3M14 16.9h3"/>`,
} as const;

/**
 * The names come from the table itself, so a new drawing there is accepted here without a second
 * list to maintain. A name without a drawing, such as "dicescore" in place of "diceScore", fails
 * the type check, which is why the lookup below needs no fallback.
 */
export type FeedbackIcon = keyof typeof FEEDBACK_ICONS;

/**
 * Returns the icon as markup in a string, not as an element, so the caller has to insert it as
 * HTML. For "skip", the result is one svg element around a single path: a triangle from x = 6 to x
 * = 16 and a vertical bar at x = 19. The type of `name` is the only check, as nothing is tested at
 * run time.
 */
export function feedbackIconSvg(name: FeedbackIcon): string {
  // The class is the same for all names, so a style rule for it applies to every feedback icon.
  return strokedSvg("qeb-feedback-icon", FEEDBACK_ICONS[name]);
}

/** Wraps a drawing of 24 × 24 units, hidden from screen readers. */
export function strokedSvg(className: string, drawing: string): string {
  // Both arguments are inserted unchanged, so `drawing` must be complete SVG markup and
  // `className` must not contain a double quote. There is no width or height, so the size has to
  // come from styles. The stroke width counts in units of the box: shown at 48 pixels, the default
  // of 2.1 becomes 4.2 pixels. `currentColor` takes the text colour of the surroundings, and
  // without a fill closed shapes stay hollow. The round line caps matter for segments like `h.01`,
  // which are dots: with flat caps they would be almost invisible.
  return (
    `<svg class="${className}" viewBox="0 0 24 24" aria-hidden="true" focusable="false" fill="none"` +
    ` stroke="currentColor" stroke-width="var(--ds-icon-stroke, 2.1)" stroke-linecap="round"` +
    ` stroke-linejoin="round">${drawing}</svg>`
  );
}
