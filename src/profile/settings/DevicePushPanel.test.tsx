// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { DevicePushPanel } from "./DevicePushPanel";

// The store is imported inside the factory because Vitest moves `vi.mock` above the imports. The
// mocked push code counts as loaded from the start, so the panel isn't stuck in its checking
// state.
vi.mock("@/push/latePush", async () => {
  const { createStore } = await import("@/core/store");
  const state = createStore({ status: "disabled", error: null });
  return { latePush: { ...createStore({ state }), fetch() {} } };
});

it("loads the account's settings once, however often the button is pressed", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // This promise stays pending, so the button is still busy at the second press.
  const reload = vi.fn(() => new Promise<void>(() => {}));
  const settings = { status: "error", serverValues: null, reload } as unknown as SettingsState;
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  await act(async () =>
    root.render(
      <SettingsContext value={settings}>
        <DevicePushPanel />
      </SettingsContext>,
    ),
  );
  // The retry button comes after the button that turns push on, so it is the last one.
  const retry = [...document.querySelectorAll("button")].at(-1)!;
  for (let presses = 0; presses < 2; presses += 1) await act(async () => retry.click());
  expect(reload).toHaveBeenCalledOnce();
  expect(retry.getAttribute("aria-busy")).toBe("true");
  act(() => root.unmount());
});
