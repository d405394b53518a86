import "./stars.css";
import { buildElement } from "../markup";

const STAR =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="m12 2.6 2.9 5.9 6.5.9-4.7 4.6 1.1 6.5-5.8-3.1' +
  '-5.8 3.1 1.1-6.5-4.7-4.6 6.5-.9z"/></svg>';

export interface StarRow {
  element: HTMLElement;
  /** So many of the three are won. */
  light(won: number): void;
}

/**
 * Three stars. With a name they are read out; else whatever they stand in tells of them. Big ones arrive one
 * after the other when they are first seen, each with `ring`.
 */
export function createStars(
  page: Document,
  kind: "small" | "big" = "small",
  ring?: () => void,
): StarRow {
  const element = buildElement(page, "span", {
    className: `qeb-stars qeb-stars--${kind}`,
    html: STAR.repeat(3),
  });
  if (ring) element.addEventListener("animationstart", ring);
  return {
    element,
    light(won) {
      for (const [index, star] of [...element.children].entries()) {
        star.toggleAttribute("data-on", index < won);
      }
    },
  };
}
