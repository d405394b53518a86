// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { DEFAULT_SETTINGS } from "@/account/settings/settingsValues";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { MatchSettingsSheet } from "./MatchSettingsSheet";

/**
 * Recreated for each test and unmounted afterwards, so that no sheet from one test can hold the
 * focus in the next.
 */
let root: Root;

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => act(() => root.unmount()));

/** A change is being saved until the sheet is shown again. */
function show(saving = false): void {
  // Stands in for the real save: it stores nothing and only renders the sheet again with saving
  // set. The click in press runs inside act, so that render is complete before press returns.
  const update = async () => {
    show(true);
    return true;
  };
  const settings = { settings: DEFAULT_SETTINGS, saving, update } as unknown as SettingsState;
  root.render(
    <SettingsContext value={settings}>
      <MatchSettingsSheet open onClose={() => {}} />
    </SettingsContext>,
  );
}

function press(selector: string): HTMLElement {
  const button = document.querySelector<HTMLElement>(selector)!;
  // A scripted click doesn't move the focus as a real one does, so the button has to be focused
  // first.
  button.focus();
  act(() => button.click());
  return button;
}

it("keeps the focus while a change is being saved, and afterwards", () => {
  act(() => show());
  const sound = press('[role="switch"]');
  // The first switch in the sheet is the one for sound. While saving, the focus rests on the
  // container around the rows.
  expect(document.activeElement).toBe(document.querySelector('[data-testid="match-settings"]'));
  act(() => show());
  expect(document.activeElement).toBe(sound);
});
