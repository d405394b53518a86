// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { GamesContext, type GamesState } from "@/catalog/online/useGames";
import { sessionToken } from "@/core/session/sessionToken";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { useHomeLive } from "./useHomeLive";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const table = (matchId: string, gameId = "chess", players = 2): LiveMatch => ({
  matchId,
  gameId,
  startedAt: 1,
  reason: "popular",
  spectators: 0,
  players: Array.from({ length: players }, (_, seat) => ({ publicId: `${seat}`, seat, name: "" })),
});

let listed: readonly LiveMatch[] | null;
let shown: readonly LiveMatch[];

function Screen() {
  shown = useHomeLive();
  return null;
}

beforeEach(() => {
  vi.useFakeTimers();
  sessionToken.set("1|a");
  const ofFriends = [{ ...table("friends"), friendIds: ["1"] }];
  vi.stubGlobal("fetch", async (url: string) => {
    const matches = url.includes("/watchable") ? ofFriends : listed;
    return new Response(JSON.stringify({ matches }), { status: matches ? 200 : 500 });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it("shows a few matches of known games, friends first, and doesn't move them", async () => {
  const games = { byId: new Map([["chess", {}]]) } as unknown as GamesState;
  const root = createRoot(document.createElement("div"));
  const seenAfter = async (ms: number, tables: typeof listed) => {
    listed = tables;
    await act(() => vi.advanceTimersByTimeAsync(ms));
    return shown.map(({ matchId }) => matchId).join();
  };
  const strange = [table("new", "unheard-of"), table("empty", "chess", 0)];
  listed = [...strange, table("a"), table("b")];
  await act(async () =>
    root.render(
      <GamesContext value={games}>
        <Screen />
      </GamesContext>,
    ),
  );
  expect(await seenAfter(100, listed)).toBe("friends,a,b");
  expect(await seenAfter(30_000, [table("c"), table("b"), table("a")])).toBe("friends,a,b,c");
  const many = ["d", "e", "f", "g", "h"].map((id) => table(id));
  expect(await seenAfter(30_000, [...many, table("c")])).toBe("friends,c,d,e,f,g");
  expect(await seenAfter(30_000, null)).toBe("friends");
  await act(async () => root.unmount());
});
