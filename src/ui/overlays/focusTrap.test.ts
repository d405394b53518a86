// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { moveFocusInside } from "./focusTrap";

/**
 * Replaces the whole body, so each call starts afresh. The tabindex of -1 lets the dialog take the
 * focus from code without being a Tab stop.
 */
function dialog(content: string): HTMLElement {
  document.body.innerHTML = `<button id="outside"></button><div role="dialog" id="dialog" tabindex="-1">${content}</div>`;
  return document.getElementById("dialog")!;
}

/**
 * Starts with the focus on `from` and returns the id of the focused element after each step.
 */
function walk(from: HTMLElement, backwards: boolean, steps: number): string[] {
  from.focus();
  return Array.from({ length: steps }, () => {
    moveFocusInside(from, backwards);
    return document.activeElement!.id;
  });
}

/**
 * Has four stops: close, link, custom and chosen. The other elements each break one rule, such as
 * being disabled, hidden or without an address.
 */
const FORM = `
  <button id="close"></button>
  <button disabled></button>
  <a>no address</a>
  <a id="link" href="/x">x</a>
  <div style="display: none"><button></button></div>
  <span id="custom" tabindex="0"></span>
  <input type="radio" name="r"><input type="radio" name="r" id="chosen" checked><input type="radio" name="r">
  <button aria-hidden="true"></button>
  <button tabindex="-1"></button>`;

it("Tab cycles inside the dialog, with one stop per radio group", () => {
  // The fifth step wraps around to the first stop.
  expect(walk(dialog(FORM), false, 5)).toEqual(["close", "link", "custom", "chosen", "close"]);
  // The dialog itself isn't a stop, so going backwards from it starts at the last one.
  expect(walk(dialog(FORM), true, 3)).toEqual(["chosen", "custom", "link"]);
});

it("the dialog keeps the focus if it contains nothing focusable", () => {
  expect(walk(dialog("text"), false, 2)).toEqual(["dialog", "dialog"]);
});
