// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { DailyRewardSheet } from "./DailyRewardSheet";
import type { DailyRewardState } from "./missionTypes";
import { type DailyClaim, useDailyClaim } from "./useDailyClaim";

// Tests how the daily claim copes with what the server answers, or fails to answer. The first test
// calls the hook directly and checks that a learned fact lasts only until new mission data
// arrives. The second goes through the real sheet, closing and reopening it after a failed
// request. Both replace `fetch` and set a session token before rendering.
vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);

/**
 * Neither claimed nor blocked, so a `recorded` or `blocked` that turns true must come from the
 * answer to the claim.
 */
const OPEN: DailyRewardState = {
  week: { rewards: [5, 10], claimed: 0 },
  claimedToday: false,
  claimable: true,
  gem: 5,
  blockedBy: null,
  resetsAt: null,
};
/**
 * Two of the codes used below match keys in `KNOWN_BY_REFUSAL`. The third doesn't, so that refusal
 * must teach the hook nothing.
 */
const refusal = (code: string) => ({ message: `economy.errors.${code}` });
let shown: DailyClaim;

function Sheet({ streak }: { streak: DailyRewardState }) {
  // Replaced on each render, so the tests have to read `shown` after `act` to see the latest
  // state.
  shown = useDailyClaim(
    streak,
    async () => true,
    () => {},
  );
  return null;
}

it.each([
  [200, { reward: { claimed: true, gem: 5, step: 1 } }, { recorded: true, blocked: false }],
  [422, refusal("daily_already_claimed"), { recorded: true, blocked: false }],
  [422, refusal("daily_ranked_finish_required"), { recorded: false, blocked: true }],
  [422, refusal("not_your_mission"), { recorded: false, blocked: false }],
])("after %i %j the step is %j, until the missions are read anew", async (status, body, known) => {
  // Builds a new response per call, because a body can be read only once and a claim may be
  // followed by further reads.
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify(body), { status }));
  sessionToken.set("1|a");
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Sheet streak={OPEN} />));
  await act(async () => shown.claim());
  expect(shown).toMatchObject(known);
  // The copy has equal values but another identity. The hook compares streaks by identity, so this
  // counts as newly read missions and drops the fact.
  await act(async () => root.render(<Sheet streak={{ ...OPEN }} />));
  expect(shown).toMatchObject({ recorded: false, blocked: false });
});

it("a sheet that opens again knows of a claim whose response was lost", async () => {
  // Fails every request, so neither the claim nor a later read can tell whether the reward was
  // recorded.
  vi.stubGlobal("fetch", async () => {
    throw new TypeError("No network");
  });
  sessionToken.set("1|a");
  // The root has to be in the document, because the button is looked up from there.
  document.body.innerHTML = '<div id="root"></div>';
  const root = createRoot(document.getElementById("root")!);
  const show = (open: boolean) =>
    act(async () =>
      root.render(
        <ConnectivityContext value={{ offline: false, probing: false, retry() {} }}>
          <DailyRewardSheet
            open={open}
            streak={OPEN}
            onClose={() => {}}
            onChanged={async () => false}
          />
        </ConnectivityContext>,
      ),
    );
  // Looks the button up at each use, since closing the sheet may remove the earlier element.
  const take = () => document.querySelector<HTMLButtonElement>(".ds-sheet__foot button")!;
  await show(true);
  expect(take().disabled).toBe(false);
  await act(async () => take().click());
  // The streak stays the same object while the sheet closes and opens, so the disabled button
  // can't be due to new mission data.
  await show(false);
  await show(true);
  expect(take().disabled).toBe(true);
  act(() => root.unmount());
});
