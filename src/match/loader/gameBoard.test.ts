// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadGameTexts } from "@/i18n/texts";
import type { GameHost, GamePackage, TableModule } from "@/runtime/contract";
import { createGameBoard, type GameBoard } from "./gameBoard";
import type { MountRequest } from "./mountGameModule";

let board: GameBoard;

afterEach(async () => {
  // Leaving ends the board's language subscription, so the reset below can't rebuild it.
  board.leave();
  await applyLanguage("fa");
});

/** A board, and a log of its callbacks. */
function setBoard() {
  const events: string[] = [];
  const module = { unmount: () => events.push("goes") } as unknown as TableModule;
  // An object, so that a test can cut the line after the first mount and make only later mounts
  // fail.
  const line = { isCut: false };
  board = createGameBoard(
    {
      gameId: "tictactoe",
      boundary: "device-bot",
      disposed: () => false,
      host: () => ({}) as never,
      onReady: () => events.push("stands"),
      onRebuilt: () => events.push("is back"),
      onLost: () => events.push("lost"),
    },
    async (request: MountRequest) => {
      if (line.isCut) return { ok: false, reason: "failed" };
      const entry = {} as GamePackage;
      const host = request.host(entry) as GameHost;
      // Has to come before the result: `createGameBoard` takes the standing module from this
      // callback, not from the answer.
      request.onModule(module);
      return { ok: true, entry, module, host };
    },
  );
  return { events, line };
}

it("is mounted again in another language", async () => {
  const { events } = setBoard();
  await board.mount();
  await applyLanguage("en");
  await vi.waitFor(() => expect(events.at(-1)).toBe("is back"));
  // The old board goes before the new one stands, and `onRebuilt` follows the second `onReady`.
  expect(events).toEqual(["stands", "goes", "stands", "is back"]);
});

it("reports if no board can be mounted again", async () => {
  const { events, line } = setBoard();
  await board.mount();
  line.isCut = true;
  await applyLanguage("en");
  await vi.waitFor(() => expect(events.at(-1)).toBe("lost"));
  // The old module was cleared before the failed mount, so callers don't get an unmounted board.
  expect(board.module()).toBeNull();
});

it("stays unchanged until all texts of the new language have loaded", async () => {
  const { events } = setBoard();
  await board.mount();
  let isCut = true;
  await loadGameTexts("far", {
    fa: { away: "دور" },
    // Fails as long as `isCut` is true, which leaves the English texts incomplete.
    en: async () => (isCut ? Promise.reject(new Error("cut")) : {}),
  });
  await applyLanguage("en");
  expect(events).toEqual(["stands"]);
  isCut = false;
  // The test asks for nothing more: the missing texts have to arrive by a later attempt, and the
  // board then follows.
  await vi.waitFor(() => expect(events.at(-1)).toBe("is back"));
});
