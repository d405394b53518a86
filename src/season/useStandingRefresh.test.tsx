// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { updateServerTime } from "@/core/connection/serverTime";
import { useStandingRefresh } from "./useStandingRefresh";

vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);

const reload = vi.fn();

function Standing() {
  useStandingRefresh(reload);
  return null;
}

const respond = (date: string) => updateServerTime(new Response(null, { headers: { Date: date } }));

it("reloads when the corrected time is in another day, but not after every late response", () => {
  vi.useFakeTimers({ now: Date.parse("2026-03-21T12:00:00Z") });
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Standing />));
  respond("Sat, 21 Mar 2026 11:59:50 GMT");
  respond("Sat, 21 Mar 2026 12:00:00 GMT");
  expect(reload).not.toHaveBeenCalled();
  respond("Sun, 22 Mar 2026 12:00:00 GMT");
  expect(reload).toHaveBeenCalledOnce();
  act(() => root.unmount());
  vi.useRealTimers();
});
