// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { systemClock } from "@/core/clock";
import { fetchLateModules } from "@/core/defer/lateModule";
import type { Guidance } from "@/domain/settingsTypes";
import { applyLanguage } from "@/i18n/language";
import { GuidanceTip } from "./GuidanceTip";

/**
 * The root is new for each test. The text that GuidanceTip last passed to its children is kept in
 * shown, null if no tip is visible.
 */
let root: Root;
let shown: string | null;

beforeEach(async () => {
  await applyLanguage("en");
  // Awaited before the timers are faked, so that loading can't hang on a clock that only the tests
  // advance.
  await fetchLateModules();
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  // happy-dom does no layout, so each element is given one rectangle, as if it were rendered.
  vi.spyOn(Element.prototype, "getClientRects").mockReturnValue([{}] as unknown as DOMRectList);
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => {
  // Unmounts while the timers are still fake, so that the cleanup meets the same timers that the
  // component started.
  act(() => root.unmount());
  vi.useRealTimers();
  vi.restoreAllMocks();
});

interface Offer {
  retry?: boolean;
  mode?: Guidance;
  /** Time until the end of the turn. */
  leftMs?: number;
}

/**
 * Renders into the same root each time, so a second call updates the mounted component and keeps
 * its state. The id is also the short text, which lets the tests compare shown with the id.
 */
function offer(id: string, { retry = false, mode = "auto", leftMs }: Offer = {}) {
  const settings = { settings: { appearance: { guidance: mode } } } as SettingsState;
  const tip = { id, retry, short: id, detail: "" };
  const clock =
    leftMs === undefined ? undefined : { deadline: systemClock.now() + leftMs, turnSeconds: 30 };
  act(() =>
    root.render(
      <SettingsContext value={settings}>
        <GuidanceTip tip={tip} quiet={false} reserve clock={clock}>
          {(text) => {
            shown = text;
            return null;
          }}
        </GuidanceTip>
      </SettingsContext>,
    ),
  );
}

/**
 * Wrapped in act, so that updates set off by a timer are rendered before shown is checked.
 */
const advance = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const pointer = (type: string) =>
  act(() => void document.dispatchEvent(new PointerEvent(type, { pointerId: 1 })));

it("shows a tip once after a pause, and waits before the next one", () => {
  offer("first");
  advance(6499);
  expect(shown).toBeNull();
  advance(1);
  expect(shown).toBe("first");
  advance(7500);
  expect(shown).toBeNull();

  offer("second");
  // The second tip comes 30,000 ms after the first one appeared (7,500 + 22,500), although the
  // pause alone would be over after 6,500.
  advance(22_499);
  expect(shown).toBeNull();
  advance(1);
  expect(shown).toBe("second");

  // A tip with retry set is subject to neither the long gap nor the full pause.
  offer("after errors", { retry: true });
  advance(1800);
  expect(shown).toBe("after errors");
  // A touch hides the tip at once, and lifting the finger doesn't bring it back.
  pointer("pointerdown");
  expect(shown).toBeNull();
  pointer("pointerup");
  advance(60_000);
  expect(shown).toBeNull();
});

it("waits until the finger is lifted, and then for the whole pause again", () => {
  offer("tip");
  advance(6000);
  pointer("pointerdown");
  advance(60_000);
  expect(shown).toBeNull();
  pointer("pointerup");
  // The 6,000 ms before the touch don't count: otherwise the tip would appear after another 500.
  advance(6499);
  expect(shown).toBeNull();
  advance(1);
  expect(shown).toBe("tip");
});

it("saves a tip for a later turn if this one ends too soon", () => {
  // After the pause only 6,500 ms of this turn would be left, so the tip is held back. In the
  // second turn 23,500 remain, and the same id may still appear.
  offer("tip", { leftMs: 13_000 });
  advance(6500);
  expect(shown).toBeNull();
  offer("tip", { leftMs: 30_000 });
  advance(6500);
  expect(shown).toBe("tip");
});

it.each([
  ["manual", 1],
  ["off", 0],
] as const)("shows no tip automatically when guidance is %s", (mode, buttons) => {
  offer("tip", { mode });
  advance(60_000);
  expect(shown).toBeNull();
  // Manual mode keeps the button for the full tip; with guidance off, GuidanceTip returns only its
  // children.
  expect(document.querySelectorAll("button")).toHaveLength(buttons);
});
