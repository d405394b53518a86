// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { isolateText } from "@/core/format";
import { sessionToken } from "@/core/session/sessionToken";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { ReportDialog } from "./ReportDialog";

// Sends the same report twice, with a different refusal each time, and then changes the session
// while the dialog is still open.
it("keeps the reason when sending fails, and closes when another player signs in", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The dialog is rendered directly instead of through LateReportDialog, so the test has to load
  // these texts itself.
  await loadTexts("moderation", "support");
  await applyLanguage("en");
  sessionToken.set("one");
  const onClose = vi.fn();
  // One answer for each send. The first key has an accepted prefix but no text in this client, so
  // the generic message is expected; the second has no body, so the status alone decides.
  const answers = [
    { ok: false, status: 422, data: { message: "reports.errors.newer_than_this_client" } },
    { ok: false, status: 429, data: null },
  ];
  const onSubmit = vi.fn(async () => answers.shift() as never);
  document.body.innerHTML = '<div id="root"></div>';
  const root = createRoot(document.getElementById("root")!);
  act(() => root.render(<ReportDialog open title="Omid" onSubmit={onSubmit} onClose={onClose} />));

  expect(document.querySelector("h2")?.textContent).toBe(`Report ${isolateText("Omid")}`);
  // The last button leads to the other support options, so the one before it sends the report.
  const send = [...document.querySelectorAll("button")].at(-2)!;
  expect(send.disabled).toBe(true);
  act(() => document.querySelectorAll<HTMLElement>('[role="radio"]')[3]!.click());
  await act(async () => send.click());
  expect(document.querySelector('[role="alert"]')?.textContent).toContain("could not be sent");
  await act(async () => send.click());
  // No choice is made between the two sends, so the second "cheating" proves that the reason
  // outlived the failure.
  expect(onSubmit.mock.calls).toEqual([["cheating"], ["cheating"]]);
  expect(document.querySelector('[role="alert"]')?.textContent).toContain("a lot of reports");

  // The dialog was opened under the token "one", so a different token must make it ask its parent
  // to close, and only once.
  act(() => void sessionToken.set("two"));
  expect(onClose).toHaveBeenCalledTimes(1);
  act(() => root.unmount());
});
