// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import SupportCentre from "./SupportCentre";

// Opens a request from the list, refreshes it after the stubbed server has resolved it, and goes
// back to see whether the list has changed as well.
it("the list also shows that an open request was answered meanwhile", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const ticket = { id: "7", topic: "bug", subject: "The rook is gone", createdAt: "2026-03-01" };
  // Kept apart from the ticket and merged in at each fetch, so changing this object changes both
  // the list and the single request.
  const answer = { status: "open", resolution: "" };
  vi.stubGlobal("fetch", async (url: string) => {
    const now = { ...ticket, ...answer };
    // A path that ends in "/tickets" gets the list with its counts; other requests get the ticket
    // itself.
    const isList = new URL(url, location.href).pathname.endsWith("/tickets");
    return Response.json(isList ? { tickets: [now], open: 1, maxOpen: 3 } : now);
  });
  await loadTexts("support", "moderation", "website", "friends");
  await applyLanguage("en");
  sessionToken.set("one");
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  // Looks for the name in the button's text joined with its label, so icon buttons are found too.
  // The asynchronous act lets updates caused by the click settle.
  const press = (name: RegExp) =>
    act(async () => {
      const buttons = [...page.querySelectorAll("button")];
      buttons.find((button) => name.test(button.textContent + button.ariaLabel))!.click();
    });

  const frame = { headingId: "heading", busy: false, setBusy: () => {}, onClose: () => {} };
  await act(async () => root.render(<SupportCentre {...frame} />));
  await press(/My requests and replies/);
  await vi.waitFor(() => expect(page.textContent).toContain("The rook is gone"));
  await press(/The rook is gone/);
  // Changed only after the request is open, so the view still holds the old state until the
  // refresh.
  Object.assign(answer, { status: "resolved", resolution: "It is back." });
  await press(/Refresh status/);
  await vi.waitFor(() => expect(page.textContent).toContain("It is back."));
  await press(/^Back/);
  // Nothing refreshes the list by hand here; the update of the single request must have reloaded
  // it.
  await vi.waitFor(() =>
    expect(page.querySelector(".ds-card, ul")?.textContent).toMatch(/Resolved/),
  );
  await press(/The rook is gone/);
  // Checked without waiting, because the list entry that was opened must already carry the
  // resolution.
  expect(page.textContent).toContain("It is back.");
  act(() => root.unmount());
});
