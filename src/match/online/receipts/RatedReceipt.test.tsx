// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { RatedReceipt } from "./RatedReceipt";

// Removes the stubbed fetch and act flag, so that they don't leak into another test.
afterEach(() => vi.unstubAllGlobals());

it("leaves the line below the rewards empty until there is something to report", async () => {
  // React expects this flag wherever act is used, and warns without it.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const streak = { claimable: true, gem: 5 };
  // Replaced at once by the promise's resolve on the next line, which lets the test decide when
  // the missions answer.
  let answerMissions = () => {};
  const missions = new Promise<void>((resolve) => (answerMissions = resolve));
  vi.stubGlobal("fetch", async (url: string) => {
    if (url.includes("/missions")) {
      await missions;
      return Response.json({ missions: [], streak });
    }
    // The rewards answer at once with 10 base XP, and other requests get an accepted rank result,
    // so only the missions are awaited.
    if (url.endsWith("/rewards")) return Response.json({ state: "ready", xp: { base: 10 } });
    return Response.json({ decision: "accepted", matches: 1, requiredMatches: 3 });
  });
  sessionToken.set("1|a");
  await loadTexts("match", "online", "missions", "economy", "damavand");
  await applyLanguage("en");
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  await act(async () => root.render(<RatedReceipt matchId="m" />));
  const line = () => place.querySelector(".match-receipt__line")?.textContent;
  await expect.poll(line).toBe("");
  // With the missions answered, the claimable streak has to fill the same line.
  await act(async () => answerMissions());
  await expect.poll(line).toContain("Claim reward");
  await act(async () => root.unmount());
});
