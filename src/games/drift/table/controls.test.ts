// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { TestTable, testHost } from "@/runtime/table/testTable";
import { addControls, type DriftControls, steeringFromDrag } from "./controls";

/** Everything sent to the car. */
let log: [held: boolean, steering: number][];
let controls: DriftControls;
const pause = vi.fn();

beforeEach(async () => {
  log = [];
  pause.mockClear();
  const table = Object.assign(new TestTable(), { isPlaying: () => true, pause });
  await table.mount(testHost().host);
  const board = table.els.board!;
  Object.defineProperty(board, "clientWidth", { value: 360 });
  controls = addControls(table as unknown as Parameters<typeof addControls>[0], (...now) =>
    log.push(now),
  );
  board.append(controls.element);
});
afterEach(() => document.body.replaceChildren());

const padOf = (control: string) =>
  controls.element.querySelector<HTMLElement>(`[data-control="${control}"]`)!;
const pressed = () =>
  ["left", "right", "drift"].filter((pad) => padOf(pad).getAttribute("aria-pressed") === "true");

function touch(type: string, control: string, clientX = 0, pointerId = 1): void {
  const init = { bubbles: true, cancelable: true, pointerId, clientX };
  padOf(control).dispatchEvent(new PointerEvent(type, init));
}

function key(type: string, code: string, control = "drift", repeat = false): boolean {
  const init = { bubbles: true, cancelable: true, code, key: code, repeat };
  return padOf(control).dispatchEvent(new KeyboardEvent(type, init));
}

it("one thumb drifts and steers, and its movement affects only its own pad", () => {
  touch("pointerdown", "drift", 200);
  touch("pointermove", "drift", 272);
  expect(log).toEqual([
    [true, 0],
    [true, steeringFromDrag(72, 360)],
  ]);
  touch("pointermove", "drift", 280);
  expect([log.at(-1), pressed(), padOf("drift").dataset.drag]).toEqual([[true, 1], ["drift"], "1"]);
  touch("pointerup", "drift", 280);
  expect([log.at(-1), pressed()]).toEqual([[false, 0], []]);
});

it("adds up the steering of all sources", () => {
  touch("pointerdown", "right");
  key("keydown", "ArrowLeft");
  expect(log.at(-1)).toEqual([false, 0]);
  touch("pointerup", "right");
  expect(log.at(-1)).toEqual([false, -1]);
});

it("a pad is held while Enter is down; for screen readers, until the next press", () => {
  expect(key("keydown", "Enter")).toBe(false);
  key("keydown", "Enter", "drift", true);
  key("keyup", "Enter");
  const press = () => padOf("left").dispatchEvent(new MouseEvent("click", { bubbles: true }));
  press();
  press();
  expect(log).toEqual([
    [true, 0],
    [false, 0],
    [false, -1],
    [false, 0],
  ]);
});

it("releases the pad when the browser cancels the touch", () => {
  touch("pointerdown", "drift");
  touch("pointercancel", "drift");
  expect(pause).toHaveBeenCalled();
});
