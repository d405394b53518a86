// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { MaintenanceGate } from "./MaintenanceGate";

// The time is given in UTC and the browser is set to another zone, so a notice in local time would
// fail.
it("tells players abroad that the times are Iran's", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.stubGlobal("fetch", async () =>
    Response.json({ level: "closed", endsAt: "2027-01-02T11:00:00Z" }),
  );
  // The real options are read before the spy replaces the method; only the zone is changed.
  const zone = { ...new Intl.DateTimeFormat().resolvedOptions(), timeZone: "Europe/Berlin" };
  vi.spyOn(Intl.DateTimeFormat.prototype, "resolvedOptions").mockReturnValue(zone);
  await applyLanguage("en");
  const page = document.createElement("div");
  const root = createRoot(page);
  await act(async () => root.render(<MaintenanceGate>{null}</MaintenanceGate>));
  // 11:00 UTC is 14:30 in Iran, which is 3:30 ahead. `\s` also matches a no-break space before PM.
  expect(page.textContent).toMatch(/Back around 02:30\sPM Iran Time/);
  act(() => root.unmount());
});
