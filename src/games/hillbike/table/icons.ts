export type HillControl = "throttle" | "brake" | "back" | "forward";

/* Icons of pads and stars. They inherit the text colour. */

const drawing = (className: string, body: string, size = 48) =>
  `<svg class="${className}" viewBox="0 0 ${size} ${size}" aria-hidden="true" focusable="false" fill="none" stroke="currentColor" stroke-width="4" stroke-linecap="round" stroke-linejoin="round">${body}</svg>`;

/** A bike below a curved arrow, which shows the direction of rotation. */
const leaning = (turn: number, arrow: string) =>
  `<g transform="rotate(${turn} 24 32)"><circle cx="13" cy="35" r="5"/><circle cx="35" cy="35" r="5"/><path d="M13 35 21 27H31L35 35M31 27 34 22"/></g>${arrow}`;

const CONTROL_ICONS: Readonly<Record<HillControl, string>> = {
  throttle: '<path d="M24 12 37 24 24 36" stroke-width="6"/><path d="M9 16H17M6 24H22M9 32H17"/>',
  brake:
    '<circle cx="22" cy="24" r="13"/><circle cx="22" cy="24" r="2.5" fill="currentColor"/><path d="M39 16V32" stroke-width="8"/>',
  back: leaning(-20, '<path d="M35 12A16 16 0 0 0 14 11M14 4V11H21"/>'),
  forward: leaning(20, '<path d="M13 12A16 16 0 0 1 34 11M34 4V11H27"/>'),
};

export const controlIcon = (control: HillControl, className = "qeb-thumb-icon") =>
  drawing(className, CONTROL_ICONS[control]);

const STAR =
  "M24 5 29.9 17.4 43.5 19.2 33.5 28.6 36 42.1 24 35.5 12 42.1 14.5 28.6 4.5 19.2 18.1 17.4Z";
export const STAR_ICON = drawing("hill-star", `<path d="${STAR}" stroke-width="3"/>`);

/** A ring that shows the boost, and how much a perfect landing would add. */
export const BOOST_RING =
  '<svg class="hill-ring" viewBox="0 0 100 100" aria-hidden="true" focusable="false">' +
  '<circle class="hill-ring-track" cx="50" cy="50" r="46"/>' +
  '<circle class="hill-ring-charge" cx="50" cy="50" r="46" pathLength="100"/>' +
  '<circle class="hill-ring-boost" cx="50" cy="50" r="46" pathLength="100"/></svg>';
