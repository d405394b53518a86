// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { GamesContext, type GamesState } from "@/catalog/online/useGames";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext, RouteParamsContext } from "@/navigation/router";
import InviteLanding from "./InviteLanding";

// Holds back the join response, unmounts the page and only then lets the join finish. A new GET of
// the party must follow, which shows that the refresh in InviteLanding doesn't depend on the page
// still being mounted.
it("a player who leaves before the response still sees the joined party on the home screen", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const party = { id: "p", version: 1, members: [], code: "ABC123", gameId: null };
  // The promise below runs its executor synchronously, so this already is the function that
  // releases the join response when the page is rendered.
  let join = () => {};
  const joined = new Promise<void>((resolve) => {
    join = resolve;
  });
  const requests: string[] = [];
  vi.stubGlobal("fetch", async (url: string, { method = "GET" }: RequestInit = {}) => {
    const { pathname } = new URL(url, "https://api.test");
    requests.push(`${method} ${pathname.replace("/api", "")}`);
    if (pathname.endsWith("/join")) await joined;
    // The user request is answered with the player "ME", and the others, including the join, with
    // the party.
    return Response.json(pathname.endsWith("/user") ? { publicId: "ME" } : { party });
  });
  sessionToken.set("1|a");
  const history = createMemoryHistory("/join/ABC123");
  const root = createRoot(document.createElement("div"));
  await act(async () =>
    root.render(
      <HistoryContext value={history}>
        <LocationContext value={history.current().location}>
          <RouteParamsContext value={{ code: "ABC123" }}>
            <GamesContext value={{ byId: new Map() } as unknown as GamesState}>
              <InviteLanding />
            </GamesContext>
          </RouteParamsContext>
        </LocationContext>
      </HistoryContext>,
    ),
  );
  // Unmounts only once the join request is pending, because that gap is what the test is about.
  await vi.waitFor(() => expect(requests.at(-1)).toBe("POST /party/join"));
  act(() => root.unmount());
  join();
  await vi.waitFor(() => expect(requests.at(-1)).toBe("GET /party"), 1000);
});
