// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore } from "@/core/store";
import { setProgressScope } from "@/device/checkpoints/scope";
import type { Opening } from "../device/openGame";
import type { TableViewBase } from "../device/tableKind";
import type { TableSession } from "../device/tableSession";
import { type ShownTable, useTableSession } from "./useTableSession";

/**
 * The progress scope, the registration mark and the session all get this same token, so that they
 * belong to one player.
 */
const TOKEN = "12|secret";
/**
 * Each opening returns this same object. The test looks at the options passed to `open`, not at
 * the table that comes back.
 */
const session: TableSession<TableViewBase> = {
  view: createStore<TableViewBase>({ status: "ready", save: "saved" }),
  module: () => null,
  leave() {},
};
/**
 * The `fresh` flag of each opening, in order.
 */
const openings: boolean[] = [];
let table: ShownTable<typeof session>;

function Page() {
  table = useTableSession<typeof session, Opening>({
    gameId: "chess",
    mode: "bot",
    first: { fresh: false },
    open({ fresh }) {
      openings.push(fresh);
      return session;
    },
    onExit() {},
    onRematch() {},
  });
  return <div ref={table.board} />;
}

it("a new game replaces no save of another player after the session has ended", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  setProgressScope(TOKEN, "aB3xY9");
  registration.mark(TOKEN);
  sessionToken.set(TOKEN);
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Page />));
  // The scope is still the one noted when the table opened, so this restart asks for a fresh game.
  act(() => table.restart());
  // Changes the current scope while the hook still holds the one from its last opening. The next
  // restart therefore continues a save instead of replacing it, and its opening notes the new
  // scope.
  sessionToken.clear("ended");
  act(() => table.restart());
  act(() => table.restart());
  // In order: the first opening, a restart by the same player, the first restart after the session
  // ended, and a second one, which may be fresh because the scopes agree again.
  expect(openings).toEqual([false, true, false, true]);
  act(() => root.unmount());
});
