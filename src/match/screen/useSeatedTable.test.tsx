// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { writeCheckpoint } from "@/device/checkpoints/checkpoint";
import { localSlotKey } from "@/device/checkpoints/slotKeys";
import { DEVICE_PROFILES } from "@/device/profiles";
import { localTables } from "../device/localPlay";
import { type ShownSeats, useSeatedTable } from "./useSeatedTable";

const GAME = "tictactoe";
/**
 * Fields common to a save of this game. The "outdated" case adds version 99 to them.
 */
const SAVE = { game: GAME, revision: 1, best: 0, snapshot: {} };

/**
 * Assigned again on each render of `Page`, so read it after `act` to see the newest state.
 */
let table: ShownSeats<unknown>;

function Page() {
  table = useSeatedTable({
    gameId: GAME,
    mode: "local",
    // The 2 seats must agree with the slot key in the test, or the table would not find the save
    // placed there.
    kind: () => localTables(GAME, 2, DEVICE_PROFILES[GAME]!.turnModel),
    players: () => [],
    exits: { exit() {}, changeGame() {}, signUp() {} },
  });
  // The hook passes this element to `open` as the container, so the ref must be attached.
  return <div ref={table.board} />;
}

it.each([
  ["invalid", "?"],
  ["outdated", writeCheckpoint({ ...SAVE, version: 99 })],
])("asks before a new game replaces a save that can't be opened: %s", async (status, save) => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // Stored before the first render, because the table opens in an effect as soon as the page
  // mounts.
  localStorage.setItem(localSlotKey(GAME, 2), save);
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Page />));
  await act(() => vi.waitFor(() => expect(table.session?.view.get().status).toBe(status)));
  // No game has ended, so `costs` is true for `newGame` and the step waits as a question instead
  // of restarting the table.
  act(() => table.steps.take("newGame"));
  expect(table.steps.question).toBe("newGame");
  act(() => root.unmount());
});
