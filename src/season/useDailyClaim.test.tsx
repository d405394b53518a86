// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import type { DailyRewardState } from "./missionTypes";
import { type DailyClaim, useDailyClaim } from "./useDailyClaim";

vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);

const OPEN: DailyRewardState = {
  week: { rewards: [5, 10], claimed: 0 },
  claimedToday: false,
  claimable: true,
  gem: 5,
  blockedBy: null,
  resetsAt: null,
};
const refusal = (code: string) => ({ message: `economy.errors.${code}` });
let shown: DailyClaim;

function Sheet({ streak }: { streak: DailyRewardState }) {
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
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify(body), { status }));
  sessionToken.set("1|a");
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Sheet streak={OPEN} />));
  await act(async () => shown.claim());
  expect(shown).toMatchObject(known);
  await act(async () => root.render(<Sheet streak={{ ...OPEN }} />));
  expect(shown).toMatchObject({ recorded: false, blocked: false });
});
