import { buildElement } from "@/runtime/markup";
import type { HillTable } from "./hillTable";
import { toX, toY, VIEW_WIDTH, type View } from "./world/view";

export interface CalloutLine {
  text: string;
  color: "action" | "brass" | "danger" | "textHi";
}

/** Texts that rise from the player after stunts and popped balloons. */
export interface Callouts {
  element: HTMLElement;
  showStunt(lines: readonly CalloutLine[], view: View, at: Place): void;
  showPop(text: string, view: View, at: Place): void;
  clear(): void;
}

/** Slightly shorter than the CSS animation. */
const SHOWN_MS = 1350;

type Place = Readonly<Record<"x" | "y", number>>;

/**
 * Uses DOM elements, because drawing text on the canvas would take longer than the rest of the
 * frame.
 */
export function createCallouts(table: HillTable): Callouts {
  const page = table.doc();
  const make = (className: string) => buildElement(page, "div", { className });
  const stunt = make("hill-callout");
  const pop = make("hill-callout hill-callout--pop");
  const element = buildElement(page, "div", {
    className: "hill-callouts qeb-run-hud",
    attrs: { "aria-hidden": "true" },
    children: [stunt, pop],
  });

  function show(callout: HTMLElement, lines: readonly CalloutLine[], view: View, at: Place): void {
    const words = lines
      .filter(({ text }) => text !== "")
      .map(({ text, color }) =>
        buildElement(page, "span", { className: `hill-callout--${color}`, text }),
      );
    callout.style.left = `${(100 * toX(view, at.x)) / VIEW_WIDTH}%`;
    callout.style.top = `${(100 * Math.max(view.top + 60, toY(view, at.y))) / view.height}%`;
    // A new element restarts the CSS animation.
    const fresh = buildElement(page, "div", { attrs: { dir: table.host!.dir }, children: words });
    callout.replaceChildren(fresh);
    table.later(SHOWN_MS, () => fresh.remove());
  }

  return {
    element,
    showStunt: (lines, view, { x, y }) => show(stunt, lines, view, { x, y: y + 2 }),
    showPop(text, view, { x, y }) {
      // Moves below a stunt text that is visible at the same time.
      const hasStuntText = stunt.childElementCount > 0;
      show(pop, [{ text, color: "textHi" }], view, { x, y: hasStuntText ? y - 2 : y });
    },
    clear() {
      stunt.replaceChildren();
      pop.replaceChildren();
    },
  };
}
