/*
 * Mounts an interactive exercise in which one curve is turned and placed beside a garden. The
 * state is just `rotation` and `outcome`, held in the closure of `mountPractice`. Every click
 * handler changes them and then calls `show`, which redraws the picture, the status text and the
 * visible buttons from these two values. `lessonDrawing` is a pure function of the same values.
 */
import "./practice.css";
import { buildElement, setHtml } from "@/runtime/markup";
import { canalShapes, drawn, drawnTile, gardenShapes, SLAB, WATER } from "./pictures";
import { PRACTICE_TEXTS } from "./practiceTexts";

type Outcome = "watered" | "lost" | "invalid";

/** The result for each rotation of the curve. */
const OUTCOMES: readonly Outcome[] = ["watered", "invalid", "invalid", "lost"];
/**
 * Water enters from above, so only rotations 0 (up and right) and 3 (left and up) can take it.
 * Starting at 3 means that placing the tile unturned loses the garden, while a single turn wraps
 * round to 0 and waters it.
 */
const FIRST_ROTATION = 3;

/** A small exercise for the rules: the player rotates one tile to lead the water to a garden. */
export default function mountPractice(container: HTMLElement, language: "fa" | "en"): void {
  const texts = PRACTICE_TEXTS[language];
  const page = container.ownerDocument;
  const button = (text: string, look: string) =>
    buildElement(page, "button", {
      className: `zedad-practice__button ${look}`,
      attrs: { type: "button" },
      text,
    });
  const drawing = buildElement(page, "div", { className: "zedad-practice__drawing" });
  const status = buildElement(page, "p", { attrs: { role: "status", "aria-atomic": true } });
  const rotate = button(texts.rotate, "zedad-practice__button--quiet");
  const place = button(texts.place, "");
  const reset = button(texts.reset, "");

  let rotation = FIRST_ROTATION;
  let outcome: Outcome | null = null;

  function show(): void {
    // `invalid` doesn't count as done: the tile isn't laid, and the player can go on turning it.
    const isDone = outcome === "watered" || outcome === "lost";
    setHtml(drawing, lessonDrawing(rotation, outcome));
    status.textContent = outcome ? texts[outcome] : texts.orientations[rotation]!;
    status.dataset.outcome = outcome ?? "";
    rotate.hidden = isDone;
    place.hidden = isDone;
    reset.hidden = !isDone;
  }

  rotate.addEventListener("click", () => {
    rotation = (rotation + 1) % OUTCOMES.length;
    // The old result belongs to the previous rotation; clearing it brings back the text about the
    // openings.
    outcome = null;
    show();
  });
  place.addEventListener("click", () => {
    outcome = OUTCOMES[rotation]!;
    show();
    // `show` has just hidden the focused button if the exercise is done, so keyboard users are
    // moved to the one that replaces it.
    if (!reset.hidden) reset.focus();
  });
  reset.addEventListener("click", () => {
    rotation = FIRST_ROTATION;
    outcome = null;
    show();
    // Must follow `show`, because a hidden button can't take the focus.
    rotate.focus();
  });

  show();
  const section = buildElement(page, "section", {
    className: "zedad-practice",
    attrs: { "aria-label": texts.title },
    children: [
      buildElement(page, "h3", { text: texts.title }),
      buildElement(page, "p", { text: texts.prompt }),
      drawing,
      status,
      buildElement(page, "div", {
        className: "zedad-practice__actions",
        children: [rotate, place, reset],
      }),
    ],
  });
  container.replaceChildren(section);
}

/**
 * Draws water that comes from the left and turns down into the tile to be placed; the garden is on
 * its right.
 */
function lessonDrawing(rotation: number, outcome: Outcome | null): string {
  const isLaid = outcome === "watered" || outcome === "lost";
  // Seat 0 stands in for the player, so a watered garden takes on that seat's colours.
  const garden = outcome === "watered" ? 0 : outcome === "lost" ? "lost" : "dry";
  const canal = (d: string, isWet: boolean) =>
    `<path d="${d}" stroke="${WATER.bed}" stroke-width="18"/>` +
    (isWet ? `<path d="${d}" stroke="${WATER.body}" stroke-width="11"/>` : "");
  const at = (x: number, y: number, content: string, look = "") =>
    `<g transform="translate(${x} ${y})" ${look}>${content}</g>`;
  const tile = drawn(SLAB) + drawn(canalShapes("curve", isLaid), rotation);
  // The canals come first so that the tiles and the garden cover their ends: the lower one starts
  // at x = 98, under the slab that reaches to 99, and ends at 150, inside the garden's disc.
  return (
    `<svg viewBox="0 0 208 132" fill="none" aria-hidden="true">${canal("M0 32H38", true)}` +
    `${canal("M98 97H150", outcome === "watered")}${at(36, 1, drawnTile("curve", 2))}` +
    `${at(36, 65, tile, isLaid ? "" : 'opacity=".72"')}` +
    `${isLaid ? "" : '<rect class="zedad-practice__target" x="37" y="66" width="62" height="62" rx="10"/>'}` +
    `${at(134, 65, drawn(gardenShapes(garden)))}</svg>`
  );
}
