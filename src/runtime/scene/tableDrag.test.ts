// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { bindTableDrag } from "./tableDrag";

const ends: (() => void)[] = [];

/** A board of 200 units, shown 100 pixels wide at 10,20, on a page with free space and a button. */
function openTable(heard: string[]) {
  document.body.innerHTML = `<main data-table-page>
    <div><canvas></canvas></div>
    <div data-table-space><button type="button"></button></div>
  </main>`;
  const canvas = document.querySelector("canvas")!;
  // The test DOM does no layout, so the board's place is given here. Positions are converted from
  // it: a `clientY` of 30 becomes (30 - 20) * 2 = 20 units.
  canvas.getBoundingClientRect = () => new DOMRect(10, 20, 100, 100);
  // Each board adds its end callback twice, for shutdown and for destroy. As `off` does nothing,
  // both run, which is harmless because aborting a second time has no effect.
  const events = { once: (_: string, end: () => void) => ends.push(end), off: () => {} };
  const scene = { game: { canvas }, scale: { displayScale: { x: 2, y: 2 } }, events };
  bindTableDrag(scene as never, {
    // `push` returns the new length, so this notes the press and also returns true, which starts
    // the drag.
    down: ({ x, y }, onCanvas) => heard.push(`down ${x},${y} ${onCanvas}`) > 0,
    move: ({ x, y, downX, downY }) => heard.push(`move ${downX},${downY} to ${x},${y}`),
    up: ({ x, y }) => heard.push(`up ${x},${y}`),
    cancel: () => heard.push("cancel"),
  });
  // Events must bubble to reach the listeners on the page and the window. `buttons` defaults to 1
  // because a move without a pressed button cancels the drag.
  return (target: string, type: string, clientX: number, more: PointerEventInit = {}) =>
    document.querySelector(target)!.dispatchEvent(
      new PointerEvent(type, {
        bubbles: true,
        pointerId: 1,
        isPrimary: true,
        buttons: 1,
        clientX,
        clientY: 30,
        ...more,
      }),
    );
}

afterEach(() => {
  // Listeners on the window outlive the replaced page, so each board is ended here, or it would
  // still react during the next test. `splice` empties the list at the same time.
  for (const end of ends.splice(0)) end();
});

const SPACE = "[data-table-space]";

// The button lies inside the free space but lacks its attribute, so a press on it starts nothing.
it.each([
  ["canvas", ["down 0,20 true", "move 0,20 to 20,20", "up 20,20"]],
  [SPACE, ["down 0,20 false", "move 0,20 to 20,20", "up 20,20"]],
  ["button", []],
])("reports a drag from %s in board units", (target, expected) => {
  const heard: string[] = [];
  const send = openTable(heard);
  send(target, "pointerdown", 10);
  send(target, "pointermove", 20);
  send(target, "pointerup", 20, { buttons: 0 });
  expect(heard).toEqual(expected);
});

it.each<[string, (send: ReturnType<typeof openTable>) => unknown]>([
  [
    "a second finger",
    (send) => send("button", "pointerdown", 5, { pointerId: 2, isPrimary: false }),
  ],
  ["a release that went unseen", (send) => send("canvas", "pointermove", 20, { buttons: 0 })],
  ["another window", () => window.dispatchEvent(new Event("blur"))],
  ["the browser", (send) => send("canvas", "pointercancel", 10)],
])("is cancelled once by %s", (_, disturb) => {
  const heard: string[] = [];
  const send = openTable(heard);
  send("canvas", "pointerdown", 10);
  disturb(send);
  // The drag is already over here, so this release must report neither an `up` nor a second
  // `cancel`.
  send("canvas", "pointerup", 10, { buttons: 0 });
  expect(heard).toEqual(["down 0,20 true", "cancel"]);
});
