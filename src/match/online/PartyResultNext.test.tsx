// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { GamesContext, type GamesState } from "@/catalog/online/useGames";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext } from "@/navigation/router";
import { PartyResultNextGate } from "./PartyResultNext";

/**
 * Vitest moves `vi.mock` above the imports, so its factory can only use variables that are hoisted
 * too. The object stays the same and its `party` is replaced.
 */
const held = vi.hoisted(() => ({ party: {} }));
vi.mock("@/social/party/useParty", () => ({
  useParty: () => ({ party: held.party, me: "omid", loaded: true }),
}));

it("follows the party to its next match, even if only a later request reports it", () => {
  // React warns about `act` unless this global is true.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  sessionToken.set("token");
  const root = createRoot(document.createElement("div"));
  const follow = vi.fn();
  // Renders into the same root each time, so the gate keeps its state between calls, as it would
  // between two requests.
  const show = (change: object) => {
    const members = { participants: ["sara", "omid"], notReady: [], members: [], limits: {} };
    held.party = { id: "p", gameId: "chess", lastMatch: { id: "1" }, ...members, ...change };
    act(() =>
      root.render(
        <HistoryContext value={createMemoryHistory("/g/chess/quick?resume=1")}>
          <GamesContext value={{ byId: new Map() } as unknown as GamesState}>
            <PartyResultNextGate matchId="1" onPrimary={() => {}} onNextMatch={follow} />
          </GamesContext>
        </HistoryContext>,
      ),
    );
  };
  // The party is first still in match 1, then in none. Neither is a next match.
  show({ status: "in_match", matchId: "1" });
  show({ status: "gathering", matchId: null });
  expect(follow).not.toHaveBeenCalled();
  // The same match is reported twice, each time in a new party object, yet it must be followed
  // exactly once.
  for (let reads = 0; reads < 2; reads++) show({ status: "in_match", matchId: "2" });
  expect(follow.mock.calls).toEqual([["chess", "2"]]);
  act(() => root.unmount());
});
