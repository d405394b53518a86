/*
 * Puts a pane's content into a frame with a title and a close button, and moves the content's
 * decision buttons out of the scrolled part.
 */
import type { ToolPicture } from "../controls";
import type { PaneContext } from "../paneContext";
import { toolPicture } from "../pictures";
import { box } from "./kit";

interface PanelOptions {
  title: string;
  picture?: ToolPicture | undefined;
  direction: string;
}

/** The frame of a pane: the title, the scrolled content, and the buttons below it. */
export function panel(
  context: PaneContext,
  content: HTMLElement,
  { title, picture, direction }: PanelOptions,
): HTMLElement {
  const close = {
    type: "button",
    "data-action": "close-sheet",
    "data-key": "close",
    "aria-label": context.t("ui.close"),
    title: context.t("ui.close"),
  };
  // Only a direct child of `content` is found. Listing it after `scroll` below moves the element,
  // since a node has one parent; `content` no longer holds it afterwards. Without such a child
  // this is null, which `box` leaves out.
  const decisions = content.querySelector(":scope > .monopoly-decisions");
  // The tab stop lets the keyboard scroll the content.
  const scroll = box(context, "div", "monopoly-scroll", [content], { attrs: { tabindex: 0 } });
  const attrs = { dir: direction };
  return box(
    context,
    "div",
    "qeb-results-card monopoly-panel",
    [
      box(context, "header", "monopoly-head", [
        picture && toolPicture(context.doc, picture),
        box(context, "h3", "monopoly-title", [title], { attrs: { tabindex: -1, autofocus: "" } }),
        box(context, "button", "monopoly-close", [], { attrs: close }),
      ]),
      scroll,
      decisions,
    ],
    { attrs },
  );
}
