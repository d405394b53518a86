// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { getFresh } from "@/core/requests/readCache";
import { sessionToken } from "@/core/session/sessionToken";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import { ToastContext } from "@/ui/toasts/useToast";
import { readMissions } from "./missionTypes";
import { useMissionClaims } from "./useMissionClaims";

// Tests how a claim is settled when its response is lost. The request fails, the missions are read
// again page by page, and the toast must follow from whether the reward is still waiting there. A
// reward of an earlier period that is on no page counts as claimed, while one found unclaimed on
// any page counts as failed.
vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);

/**
 * Has to be complete, because `claim` returns at once for an unfinished mission.
 */
const REWARD = { id: "m7", complete: true, deferred: true, reward: { gem: 10 } };
const CLAIMED = "economy.mission.claimedToast";
const FAILED = "economy.errors.generic";

let claim: () => void;

function Card({ mission }: { mission: object }) {
  // Passes the raw object through the real reader, so that the hook gets a mission in the form the
  // app uses.
  const { missions } = readMissions({ missions: [mission] });
  const reread = async () => (await getFresh("/economy/missions")).ok;
  const rewards = useMissionClaims(reread, () => {});
  // Hands the claim of the latest render to the test, which can then call it outside the
  // component.
  claim = () => rewards.claim(missions[0]!);
  return null;
}

/** The last column has the missions on each page when they are read again. */
it.each([
  ["of an earlier day has gone", CLAIMED, [[]]],
  ["of an earlier day still waits", FAILED, [[REWARD]]],
  ["of an earlier day still waits on the next page", FAILED, [[], [REWARD]]],
  ["of an earlier day is on no page", CLAIMED, [[], []]],
  ["of today is marked as taken", CLAIMED, [[{ ...REWARD, claimed: true }]]],
])(
  "when the answer to a claim got lost and the reward %s, the toast is %s",
  async (_, expected, pages) => {
    // Only the claim itself is a POST and fails. The reads of the wallet and the missions that
    // follow succeed, which lets the hook find out what happened.
    vi.stubGlobal("fetch", async (address: string, { method = "GET" } = {}) => {
      if (method === "POST") throw new TypeError("The line is gone");
      if (address.includes("/wallet")) return Response.json({ wallet: { balances: { gem: 10 } } });
      const isFirst = !address.includes("after=");
      // Announces a second page only if the case has one. With `[[], [REWARD]]`, the first page is
      // empty but has a cursor, so the search must go on and find the reward unclaimed on the
      // second.
      const pendingNextCursor = isFirst && pages.length > 1 ? "2" : null;
      return Response.json({ missions: pages[isFirst ? 0 : 1], pendingNextCursor });
    });
    sessionToken.set("1|a");
    const toasts: ToastItem[] = [];
    const root = createRoot(document.createElement("div"));
    await act(async () =>
      root.render(
        <ToastContext value={(toast) => void toasts.push(toast)}>
          <Card mission={REWARD} />
        </ToastContext>,
      ),
    );
    await act(async () => claim());
    // The success toast has a title because the 10 gems fill its message, while the error has only
    // a message key. Comparing the whole list also proves that no second toast appears.
    expect(toasts.map(({ titleKey, messageKey }) => titleKey ?? messageKey)).toEqual([expected]);
  },
);
