/*
 * Turns the picture name of a control into an element for the page. A name with an entry in
 * `SIGNS` becomes inline SVG inside a span, and any other name is taken as a tool and becomes a
 * WebP image.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { buildElement } from "@/runtime/markup";
import type { Control, ToolPicture } from "./controls";

const SIGNS = {
  roll: `<rect x="3" y="3" width="18" height="18" rx="5"/><path d="M8 8h.01M16 8h.01M12 12h.01M8 16h.01M16 16h.01"/>`,
  next: `<path d="M4 12h15M13 6l6 6-6 6"/>`,
  more: `<path d="M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h6v6h-6z"/>`,
};

export function controlPicture(page: Document, picture: Control["picture"]): HTMLElement {
  // `in` doesn't narrow the type, hence the casts. A new sign needs its key in `SIGNS`, or it
  // would be requested as a tool image.
  if (!(picture in SIGNS)) return toolPicture(page, picture as ToolPicture);
  const html = strokedSvg("monopoly-icon", SIGNS[picture as keyof typeof SIGNS]);
  return buildElement(page, "span", { className: `monopoly-sign monopoly-sign--${picture}`, html });
}

/** If the image can't be loaded, it is removed and only the label remains. */
export function toolPicture(page: Document, tool: ToolPicture): HTMLImageElement {
  const src = `/game-assets/monopoly/tool-${tool}.webp`;
  const attrs = { src, alt: "", width: 40, height: 40, decoding: "async", draggable: "false" };
  const picture = buildElement(page, "img", { className: "monopoly-art", attrs });
  picture.addEventListener("error", () => picture.remove());
  return picture;
}
