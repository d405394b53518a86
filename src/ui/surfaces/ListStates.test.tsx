// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import "@/i18n/language";
import { ListStates } from "./ListStates";

/**
 * Shared by several cases; the retry function is never called here.
 */
const failure = { message: "failed", onRetry: vi.fn() };
const more = { label: "older", onLoad: vi.fn() };

// The last value is the text the output must start with. An empty one stands for the skeleton,
// which has no text.
it.each([
  ["nothing read yet", { count: null }, ""],
  ["a first read that failed", { count: null, failure }, "failed"],
  ["a list without rows", { count: 0 }, "empty"],
  ["an empty list whose later read failed", { count: 0, failure }, "failed"],
  ["an empty first page of several", { count: 0, more }, "rowsolder"],
  ["rows whose later read failed", { count: 2, failure }, "rows"],
  ["rows whose next page failed", { count: 2, more: { ...more, failed: "lost" } }, "rowslost"],
])("shows %s", (_, state, shown) => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const place = document.createElement("div");
  const root = createRoot(place);
  act(() =>
    root.render(
      <ListStates {...state} empty="empty">
        rows
      </ListStates>,
    ),
  );
  // Only the start is compared, because a retry button adds its own text after the message. An
  // empty expectation matches everything, so the next check is what proves the loading case:
  // aria-busy must be present there and absent in the others.
  expect(place.textContent).toMatch(new RegExp(`^${shown}`));
  expect(place.querySelector("[aria-busy]") !== null).toBe(shown === "");
  act(() => root.unmount());
});
