// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { loadTexts } from "@/i18n/texts";
import { WatcherCount } from "./WatcherCount";

/**
 * Shared by the whole file and unmounted after each test. React can't render into an unmounted
 * root, so a second test would need its own.
 */
const root = createRoot(document.body.appendChild(document.createElement("div")));
beforeEach(() => vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true));
afterEach(() => act(() => root.unmount()));

it("shows players the number of spectators while there are any", async () => {
  await loadTexts("watch");
  const show = (count: number | null) =>
    act(() => root.render(<WatcherCount count={count} explain />));
  const pill = () => document.querySelector<HTMLElement>(".ds-watchers");
  const sheet = () => document.querySelector('[role="dialog"]');

  // From 1000 on, the label has the full number and the visible part the shortened one; the text
  // content joins both.
  show(1500);
  expect(pill()?.textContent).toBe("۱٬۵۰۰ نفر در حال تماشا۱٫۵\u00a0هزار");
  act(() => pill()!.click());
  expect(sheet()?.textContent).toContain("۱٬۵۰۰");
  for (const nobody of [0, null, -1, 1.5]) {
    show(nobody);
    expect(pill()).toBeNull();
  }
  show(2);
  expect(pill()?.textContent).toBe("۲ نفر در حال تماشا۲");
  // The sheet was open at 1500. It must stay closed when spectators return after there were none.
  expect(sheet()).toBeNull();
});
