// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { Tabs } from "@/ui/navigation/Tabs";
import { CodeField, codeSlots } from "./CodeField";
import { SegmentedControl } from "./SegmentedControl";
import { Slider } from "./Slider";
import { TextField } from "./TextField";

let root: Root;
/**
 * Has the shape that both SegmentedControl and Tabs accept, so the two key tests share it.
 */
const options = ["a", "b", "c"].map((value) => ({ value, label: value }));

beforeEach(async () => {
  // React expects this flag wherever `act` is used and logs warnings without it.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const container = document.body.appendChild(document.createElement("div"));
  root = createRoot(container);
  // Persian is written from right to left and has its own digits. The arrow key tests depend on
  // the first, the counter and slider tests on the second.
  await applyLanguage("fa");
});
// Unmounting empties the container. Later tests search the whole document and would otherwise find
// elements of earlier ones.
afterEach(() => act(() => root.unmount()));

/**
 * Returns whether a handler cancelled the key. The event must bubble, because React listens at the
 * root container, and must be cancelable, or `defaultPrevented` would stay false.
 */
function press(key: string, target: Element): boolean {
  const event = new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true });
  act(() => void target.dispatchEvent(event));
  return event.defaultPrevented;
}

describe("in a right-to-left row of choices", () => {
  // Right means backwards here: from a, index 0, the step of -1 wraps to (0 - 1 + 3) % 3 = 2,
  // which is c. Down is forwards in both directions, so c wraps to a.
  it.each([
    ["ArrowRight", "a", "c"],
    ["ArrowLeft", "a", "b"],
    ["ArrowDown", "c", "a"],
    ["ArrowUp", "b", "a"],
  ])("%s moves from %s to %s", (key, value, next) => {
    const onChange = vi.fn();
    const props = { value, options, onChange, label: "x" };
    act(() => root.render(<SegmentedControl {...props} />));
    const checked = document.querySelector('[aria-checked="true"]')!;
    expect(press(key, checked)).toBe(true);
    expect(onChange.mock.calls).toEqual([[next]]);
    // The options keep their keys, so `checked` is still the same button in the page. A busy group
    // still cancels the key, which keeps the page from scrolling, but reports no further choice.
    act(() => root.render(<SegmentedControl {...props} busy />));
    expect(press(key, checked)).toBe(true);
    expect(onChange).toHaveBeenCalledOnce();
  });

  // Null stands for a key that tabs leave alone: it isn't cancelled and `onChange` isn't called.
  it.each([
    ["ArrowLeft", "b"],
    ["ArrowRight", "c"],
    ["End", "c"],
    ["ArrowDown", null],
  ])("%s on the first tab moves to %s", (key, next) => {
    const onChange = vi.fn();
    act(() => root.render(<Tabs value="a" tabs={options} onChange={onChange} label="x" />));
    const handled = press(key, document.querySelector('[role="tab"]')!);
    expect(handled).toBe(next !== null);
    expect(onChange.mock.calls).toEqual(next ? [[next]] : []);
  });
});

it("shows the counter in localized digits, and an error instead of the hint", () => {
  const field = { value: "abc", maxLength: 20, counter: true, hint: "hint", onChange: vi.fn() };
  act(() => root.render(<TextField {...field} />));
  expect(document.body.textContent).toBe("hint۳/۲۰");
  // `counter` is still set, but without a limit the counter disappears. The hint is also still
  // passed and gives way to the error.
  act(() => root.render(<TextField {...field} maxLength={undefined} error="wrong" />));
  expect(document.body.textContent).toBe("wrong");
  // Follows the reference as a screen reader would, which proves that useFieldWell and FieldFrame
  // build the same id.
  const describedBy = document.querySelector("input")!.getAttribute("aria-describedby")!;
  expect(document.getElementById(describedBy)?.textContent).toBe("wrong");
});

it("uses the first characters of a pasted code that is too long", () => {
  act(() => root.render(<CodeField length={6} value="12345678" onChange={vi.fn()} />));
  expect(document.body.textContent).toBe("123456");
  // The active slot is the one for the next character: index 2 after two characters. A full code
  // has no next slot, so the last one, index 5, stays active.
  expect(codeSlots("12", 6).findIndex((slot) => slot.active)).toBe(2);
  expect(codeSlots("123456", 6).findIndex((slot) => slot.active)).toBe(5);
});

it("reports every step of a drag, but commits once", () => {
  const onChange = vi.fn();
  const onPreview = vi.fn();
  const props = { value: 10, label: "x", onChange, onPreview };
  act(() => root.render(<Slider {...props} />));
  const input = document.querySelector("input")!;
  // React replaces the `value` property on the element itself to keep track of changes. Writing
  // through the prototype's setter bypasses that, so React sees a difference and calls its
  // `onChange`.
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!;
  for (const value of ["20", "30"]) {
    setValue.call(input, value);
    act(() => void input.dispatchEvent(new Event("input", { bubbles: true })));
  }
  expect(document.body.textContent).toBe("۳۰");
  // Stands for the release of the thumb. Slider listens to this native event itself, so only now
  // does `onChange` receive 30.
  act(() => void input.dispatchEvent(new Event("change", { bubbles: true })));
  expect(onPreview.mock.calls).toEqual([[20], [30]]);
  expect(onChange.mock.calls).toEqual([[30]]);
});
