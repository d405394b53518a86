// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { TestTable, testHost } from "@/runtime/table/testTable";
import { addControls } from "./controls";
import type { HillTable } from "./hillTable";

/** Horizontal centre of each pad. */
const CENTRES = { back: 40, forward: 120, brake: 220, throttle: 320 };
type Control = keyof typeof CENTRES;

/** Everything sent to the bike: throttle, brake and lean. */
let log: string[];
/**
 * The table reads this through a closure, so a test can stop and resume play midway.
 */
let isPlaying: boolean;
const pause = vi.fn();
let pads: ReturnType<typeof addControls>;

beforeEach(async () => {
  log = [];
  isPlaying = true;
  pause.mockClear();
  const table = Object.assign(new TestTable(), {
    isPlaying: () => isPlaying,
    control: ({ throttle, brake, lean }: Record<string, unknown>) =>
      void log.push(`${throttle ? "gas" : "-"} ${brake ? "brake" : "-"} ${lean}`),
    pause,
  });
  // The board that receives the pads is looked up after mounting.
  await table.mount(testHost().host);
  pads = addControls(table as unknown as HillTable);
  table.els.board!.append(pads.element);
  for (const [control, x] of Object.entries(CENTRES)) {
    // The test DOM does no layout, so each pad gets a box 60 wide around its centre: "back" spans
    // 10 to 70 and "forward" 90 to 150.
    padOf(control as Control).getBoundingClientRect = () => new DOMRect(x - 30, 0, 60, 60);
  }
});
afterEach(() => document.body.replaceChildren());

const padOf = (control: Control) =>
  pads.element.querySelector<HTMLElement>(`[data-control="${control}"]`)!;

/**
 * The event goes to the pad `control`, but its coordinates lie over the pad `over`. This imitates
 * a thumb that has slid off the pad it first pressed.
 */
function touch(type: string, control: Control, pointerId: number, over = control): void {
  const init = { bubbles: true, cancelable: true, pointerId, clientX: CENTRES[over], clientY: 30 };
  padOf(control).dispatchEvent(new PointerEvent(type, init));
}

function key(type: string, code: string): void {
  padOf("throttle").dispatchEvent(new KeyboardEvent(type, { bubbles: true, code }));
}

// Forward logs -1 and back logs 1. Pointer 2 changes only the lean, and the throttle stays on
// until pointer 1 lifts.
it("uses two thumbs, which can slide to the next pad", () => {
  touch("pointerdown", "throttle", 1);
  touch("pointerdown", "forward", 2);
  touch("pointermove", "forward", 2, "back");
  touch("pointerup", "throttle", 1);
  touch("pointerup", "forward", 2);
  expect(log).toEqual(["gas - 0", "gas - -1", "gas - 1", "- - 1", "- - 0"]);
});

// The key and the touch hold the throttle separately, so lifting the finger leaves it on. KeyA and
// KeyD give 1 and -1, which add up to 0.
it("keeps the throttle while a key still holds it, and opposite leans cancel out", () => {
  key("keydown", "ArrowUp");
  touch("pointerdown", "throttle", 1);
  touch("pointerup", "throttle", 1);
  key("keydown", "KeyA");
  key("keydown", "KeyD");
  expect(log.at(-1)).toBe("gas - 0");
  expect(padOf("throttle").getAttribute("aria-pressed")).toBe("true");
});

it("Space holds a pad until the next press", () => {
  // A click without pointer events, as a keyboard press on a button produces.
  const press = () => padOf("brake").dispatchEvent(new MouseEvent("click", { bubbles: true }));
  press();
  press();
  expect(log).toEqual(["- brake 0", "- - 0"]);
});

it("releases everything when the browser cancels a touch, and after a pause", () => {
  touch("pointerdown", "throttle", 1);
  key("keydown", "ArrowDown");
  touch("pointercancel", "throttle", 1);
  expect(pause).toHaveBeenCalledOnce();
  // `pause` is a mock and stops nothing, so the test switches play off itself.
  isPlaying = false;
  pads.clear();
  key("keyup", "ArrowDown");
  isPlaying = true;
  touch("pointerdown", "back", 3);
  // Only the lean is logged, so neither the cancelled throttle nor the brake from ArrowDown has
  // survived.
  expect(log.at(-1)).toBe("- - 1");
});
