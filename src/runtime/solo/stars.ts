import "./stars.css";
import { buildElement } from "../markup";

const STAR =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="m12 2.6 2.9 5.9 6.5.9-4.7 4.6 1.1 6.5-5.8-3.1' +
  '-5.8 3.1 1.1-6.5-4.7-4.6 6.5-.9z"/></svg>';

export interface StarRow {
  element: HTMLElement;
  /** `won` is the number of stars, from 0 to 3. */
  light(won: number): void;
}

/**
 * Three stars. Their number must be described for screen readers: by `role="img"` with an
 * `aria-label` on `element`, or by the label of the element around them. Big stars appear one after
 * the other, and `onStar` is called for each.
 */
export function createStars(
  page: Document,
  kind: "small" | "big" = "small",
  onStar?: () => void,
): StarRow {
  const element = buildElement(page, "span", {
    className: `qeb-stars qeb-stars--${kind}`,
    html: STAR.repeat(3),
  });
  if (onStar) element.addEventListener("animationstart", onStar);
  return {
    element,
    light(won) {
      for (const [index, star] of [...element.children].entries()) {
        star.toggleAttribute("data-on", index < won);
      }
    },
  };
}
