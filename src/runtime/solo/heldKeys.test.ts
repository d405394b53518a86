// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { TestTable } from "../table/testTable";
import { bindHeldKeys } from "./heldKeys";

it("keys also work outside the table, but Space presses a focused button, unless it is a pad", () => {
  const root = document.createElement("div");
  root.innerHTML = '<button id="skip"></button><button id="pad" class="qeb-thumb-pad"></button>';
  const mute = document.createElement("button");
  document.body.append(mute, root);
  const held: string[] = [];
  const table = Object.assign(new TestTable(), { root, isPlaying: () => true, pause() {} });
  bindHeldKeys(table as never, { Space: "jump", KeyD: "right" }, (_source, control) => {
    if (control) held.push(control);
  });
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so true here means
  // that the key was handled.
  const press = (target: Element, code: string) =>
    !target.dispatchEvent(new KeyboardEvent("keydown", { code, bubbles: true, cancelable: true }));
  const [skip, pad] = [...root.children] as [Element, Element];
  // Neither button has the pad class, so Space keeps its default action and nothing is held.
  expect([press(skip, "Space"), press(mute, "Space")]).toEqual([false, false]);
  // Only Space gives way to a focused button, so KeyD works on `skip` too. `mute` is outside
  // `root` and shows that the listener is on the document.
  expect([press(skip, "KeyD"), press(pad, "Space"), press(mute, "KeyD")]).toEqual([
    true,
    true,
    true,
  ]);
  expect(held).toEqual(["right", "jump", "right"]);
  document.body.replaceChildren();
});
