// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from "vitest";
import { bindThumbZone, createThumbPad, setPadMeter, type ThumbZoneOptions } from "./thumbPads";

const CENTRES = { left: 40, right: 120 };
type Side = keyof typeof CENTRES;

let zone: HTMLElement;
let heard: string[];

beforeEach(() => {
  heard = [];
  zone = document.body.appendChild(document.createElement("div"));
  for (const [control, x] of Object.entries(CENTRES)) {
    const pad = createThumbPad(document, { control, label: control, icon: "", shape: "round" });
    pad.getBoundingClientRect = () => new DOMRect(x - 30, 0, 60, 60);
    zone.append(pad);
  }
});
afterEach(() => zone.remove());

function bind(options: Partial<ThumbZoneOptions<Side>> = {}) {
  return bindThumbZone<Side>({
    zone,
    controls: ["left", "right"],
    mode: "slide",
    live: () => true,
    press: (source, control) => void heard.push(`${source} ${control}`),
    release: (source, control, reason) => void heard.push(`${source} ${control} ${reason}`),
    ...options,
  });
}

function touch(type: string, clientX: number, pointerId = 1): void {
  const init = { bubbles: true, cancelable: true, clientX, clientY: 30, pointerId };
  zone.dispatchEvent(new PointerEvent(type, init));
}

it("each finger presses the nearest pad, and releases it once", () => {
  bind();
  touch("pointerdown", 70);
  touch("pointerdown", 130, 2);
  touch("pointermove", 110);
  touch("pointerup", 110);
  touch("lostpointercapture", 110);
  touch("pointercancel", 130, 2);
  expect(heard).toEqual([
    "pointer:1 left",
    "pointer:2 right",
    "pointer:1 left slide",
    "pointer:1 right",
    "pointer:1 right lift",
    "pointer:2 right cancel",
  ]);
});

it("keeps a control if fingers can't slide, or if the next pad is disabled", () => {
  bind({ mode: "lock" }).stop();
  bind({ live: (control) => control === "left" });
  touch("pointerdown", 130);
  touch("pointerdown", 40, 2);
  touch("pointermove", 130, 2);
  touch("pointerup", 130, 2);
  expect(heard).toEqual(["pointer:2 left", "pointer:2 left lift"]);
});

it("`forget` releases everything without a callback", () => {
  const pads = bind();
  touch("pointerdown", 40);
  pads.forget();
  touch("pointerup", 40);
  expect(heard).toEqual(["pointer:1 left"]);
});

it.each([
  [0.996, "100"],
  [-1, "0"],
  [Number.NaN, "0"],
])("fills the ring of a pad by %s", (fraction, shown) => {
  const pad = zone.querySelector<HTMLElement>("button")!;
  setPadMeter(pad, fraction);
  expect(pad.dataset.meter).toBe(shown);
});
