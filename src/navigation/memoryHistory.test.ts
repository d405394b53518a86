/*
 * Checks the in-memory history together with the helpers that navigate through it. Most cases
 * build a stack of entries, leave or go back, and then compare the address, key, state or action
 * of the newest entry. The tables at the end check how addresses are split and which parent each
 * path has.
 */
import { describe, expect, it } from "vitest";
import { addressOf, createMemoryHistory, type MemoryHistory, splitAddress } from "./memoryHistory";
import { parentPathOf } from "./parentPath";
import { goTo } from "./useAppNavigate";
import { goBack } from "./useGoBack";

const at = (history: ReturnType<typeof createMemoryHistory>) =>
  addressOf(history.current().location);

describe("the history of screens", () => {
  it("goes back through pushed entries, but not through replaced ones", () => {
    const history = createMemoryHistory("/login");
    // The only entry is overwritten, so `/login` is gone and the stack starts with `/games`.
    history.replace("/games");
    history.push("/g/chess?tab=howto");
    history.push("/g/chess/bot/1", { startOver: true });
    expect(history.current()).toMatchObject({
      action: "PUSH",
      location: { state: expect.anything() },
    });
    goBack(history);
    expect(at(history)).toBe("/g/chess?tab=howto");
    goBack(history);
    expect(at(history)).toBe("/games");
    expect(history.previous()).toBeNull();
  });

  it("pushing the current address adds no second entry", () => {
    const history = createMemoryHistory("/games");
    history.push("/g/chess");
    // Becomes a replacement of the newest entry, so a single step back is enough to reach
    // `/games`.
    history.push("/g/chess");
    goBack(history);
    expect(at(history)).toBe("/games");
  });

  it.each([
    ["a table that is left for the game's page", goTo, "POP"],
    ["a redirect", (history: MemoryHistory, to: string) => history.replace(to), "REPLACE"],
  ])(
    "needs no second press of Back after %s from which the player had come",
    (_, leave, action) => {
      const history = createMemoryHistory("/games");
      history.push("/g/chess", { openChat: "global" });
      const page = history.current().location;
      history.push("/g/chess/quick");
      leave(history, "/g/chess", { replace: true });
      // Comparing the whole location, key and state included, proves that the earlier visit has
      // resurfaced and no new entry was made for the same address.
      expect(history.current()).toEqual({ action, location: page });
      goBack(history);
      expect(at(history)).toBe("/games");
    },
  );

  it("passes new data on to the previous screen", () => {
    const history = createMemoryHistory("/live");
    history.push("/watch/1", { watchOrigin: "list" });
    const { key } = history.current().location;
    history.push("/watch/2");
    // Unlike in the case above, there is new state, so the entry beneath gives way to a fresh one
    // with another key. `/live` remains below it.
    goTo(history, "/watch/1", { replace: true, state: { watchOrigin: "next" } });
    expect(history.current().location.state).toEqual({ watchOrigin: "next" });
    expect(history.current().location.key).not.toBe(key);
    expect(history.previous()).toBe("/live");
  });

  // Each row lists the visited addresses, those that are closed, and where Back leads. In the
  // third, `/dm` and `/friends` are skipped on the way to `/games`. In the first, there is nothing
  // to go back to, so the parent of `/settings` opens.
  it.each([
    [["/settings"], [], "/profile"],
    [["/settings"], ["/profile"], "/"],
    [["/games", "/friends", "/dm", "/login"], ["/friends", "/dm"], "/games"],
    [["/friends", "/dm", "/login"], ["/friends", "/dm"], "/"],
  ])("Back from the last of %j, if %j would ask to sign in, leads to %s", (path, closed, to) => {
    const history = createMemoryHistory(path[0]!);
    for (const address of path.slice(1)) history.push(address);
    goBack(history, undefined, (pathname) => !closed.includes(pathname));
    expect(at(history)).toBe(to);
  });

  it("returns to a visit under the address that its screen has set", () => {
    const history = createMemoryHistory("/games");
    history.push("/g/chess/quick");
    const { location } = history.current();
    history.push("/profile");
    history.push("/g/chess/quick");
    // The key belongs to the first of two visits to the same address. The newest entry therefore
    // keeps its address, and the change shows only after two steps back.
    history.returnTo(location.key, "/g/chess/quick?match=7");
    expect(at(history)).toBe("/g/chess/quick");
    history.back();
    history.back();
    expect(history.current().location).toEqual({ ...location, search: "?match=7" });
  });

  it("skips entries that can't be opened now, down to the first one", () => {
    const history = createMemoryHistory("/party");
    for (const path of ["/games", "/live", "/g/chess"]) history.push(path);
    const opens = (path: string) => path === "/games";
    history.back(opens);
    expect(at(history)).toBe("/games");
    // `opens` rejects `/party` too, but the first entry is never removed, so Back stops there.
    history.back(opens);
    expect(at(history)).toBe("/party");
  });

  it("restores a screen with its key, and gives each new visit another one", () => {
    const history = createMemoryHistory("/games");
    const { key } = history.current().location;
    history.push("/g/chess");
    expect(history.current().location.key).not.toBe(key);
    history.back();
    expect(history.current().location.key).toBe(key);
    // Even with an unchanged address, a replacement counts as a new visit.
    history.replace("/games");
    expect(history.current().location.key).not.toBe(key);
  });
});

// The hash is cut off first, so a `?` after the `#` belongs to the hash. A trailing `?` is
// dropped, and an empty path becomes `/`.
it.each([
  ["/g/chess?tab=howto#rules", { pathname: "/g/chess", search: "?tab=howto", hash: "#rules" }],
  ["/events#a?b", { pathname: "/events", search: "", hash: "#a?b" }],
  ["/games?", { pathname: "/games", search: "", hash: "" }],
  ["?x=1", { pathname: "/", search: "?x=1", hash: "" }],
])("splits %s into its parts", (address, parts) => expect(splitAddress(address)).toEqual(parts));

// The parent isn't simply the path without its last segment: `/g/chess/bot/1/hard` leads to
// `/games`, and `/settings` to `/profile`.
it.each([
  ["/settings/help", "/settings"],
  ["/settings", "/profile"],
  ["/g/chess", "/games"],
  ["/g/chess/bot/1/hard", "/games"],
  ["/missions", "/"],
  ["/events", "/profile"],
  ["/seasons/hall", "/profile"],
  ["/alliance/mine", "/alliance"],
  ["/alliance", "/"],
  ["/dm/ab12cd", "/profile"],
  ["/live", "/"],
  ["/games", "/"],
])("the parent of %s is %s", (path, parent) => expect(parentPathOf(path)).toBe(parent));
