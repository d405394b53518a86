// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { GamesContext, type GamesState } from "@/catalog/online/useGames";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { ToastContext } from "@/ui/toasts/useToast";
import EventsPage from "./EventsPage";

it("tells that the daily reward was collected, even if the responses got lost", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // Must precede the rendering, so that timers started by the page are already fake and can be
  // advanced below.
  vi.useFakeTimers();
  const streak = { week: { rewards: [5], claimed: 0 }, claimable: true, gem: 5 };
  let claimedToday = false;
  let isDown = false;
  vi.stubGlobal("fetch", async (url: string, { method = "GET" } = {}) => {
    // The reward is booked, but the connection breaks before the answer: this request and those
    // after it fail until `isDown` is reset.
    if (method === "POST" && url.includes("/rewards/daily")) claimedToday = isDown = true;
    if (isDown) throw new TypeError("The line is gone");
    const wallet = { balances: { gem: 5 } };
    // `claimedToday` is read anew for each request, so a load after the interruption reports the
    // reward as collected.
    return Response.json({ wallet, missions: [], streak: { ...streak, claimedToday } });
  });
  // Without a token, the page would show the guest card and no reward.
  sessionToken.set("1|a");
  document.body.innerHTML = '<div id="root"></div>';
  const root = createRoot(document.getElementById("root")!);
  const history = createMemoryHistory("/events");
  const toasts: (string | undefined)[] = [];
  await act(async () =>
    root.render(
      <HistoryContext value={history}>
        <LocationContext value={history.current().location}>
          <ToastContext value={({ messageKey }) => void toasts.push(messageKey)}>
            <GamesContext value={{ profiles: [], byId: new Map() } as unknown as GamesState}>
              <ConnectivityContext value={{ offline: false, probing: false, retry() {} }}>
                <EventsPage />
              </ConnectivityContext>
            </GamesContext>
          </ToastContext>
        </LocationContext>
      </HistoryContext>,
    ),
  );
  // A missing button throws and fails the test at that step. The async `act` also lets pending
  // promises and updates settle before the next press.
  const press = (button: string) =>
    act(async () => document.querySelector<HTMLElement>(button)!.click());
  await press(".ds-today-summary .ds-tone-reward");
  await press(".ds-sheet__foot button");
  // The line is still down during this half second, so requests made in it fail as well.
  await act(() => vi.advanceTimersByTimeAsync(500));
  isDown = false;
  // Gives the page time to ask again now that the line is back.
  await act(() => vi.advanceTimersByTimeAsync(5000));
  // Comparing the whole list also rules out a failure message or a second success message.
  expect(toasts).toEqual(["economy.streak.claimed"]);
  act(() => root.unmount());
  vi.useRealTimers();
});
