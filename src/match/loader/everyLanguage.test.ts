// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { deviceLoaders, gameLoaders, soloLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applyLanguage } from "@/i18n/language";
import type { TableModule } from "@/runtime/contract";
import { botTables } from "../device/botPlay";
import { localTables } from "../device/localPlay";
import type { SeatedKind } from "../device/seatedKind";
import type { TableSession } from "../device/tableSession";
import { createDevice, leaveTables } from "../device/testTable";
import { openSoloTable } from "../solo/soloTable";

/*
 * Checks that every game's board follows a language change, including new games. For a single game:
 *
 *   npx vitest run --project unit everyLanguage -t hokm
 */

/** Replaces the engine, so that nothing is rendered. */
vi.mock("@/runtime/engine/boardGame", () => ({
  // With only an empty canvas in place of the drawing, the tests see just the texts that a board
  // puts into the page itself.
  createBoardGame({ parent }: { parent: HTMLElement }) {
    parent.append(document.createElement("canvas"));
    return { events: null, destroy() {} };
  },
}));

afterEach(async () => {
  // Tables go first: one still open would rebuild its board when the language is reset. The next
  // test relies on starting in Persian.
  leaveTables();
  document.body.replaceChildren();
  await applyLanguage("fa");
});

/** Allows for a busy machine. */
const PATIENCE = { timeout: 20_000 };
/**
 * One character of the Unicode block for Arabic script is enough, so mixed texts are found too.
 */
const PERSIAN = /[\u0600-\u06FF]/;
const SPOKEN = ["aria-label", "aria-description", "title", "alt", "placeholder"];

/** All Persian texts on the page, including those for screen readers only. */
function persianTexts(): string[] {
  const parts = [...document.querySelectorAll("body *")];
  const heard = parts.flatMap((part) => SPOKEN.map((name) => part.getAttribute(name) ?? ""));
  // Takes only an element's direct text nodes. Its full `textContent` would repeat the texts of
  // all elements inside it.
  const seen = parts.flatMap((part) => [...part.childNodes].map(textOf));
  return [...heard, ...seen].filter((text) => PERSIAN.test(text));
}

const textOf = (node: Node) => (node.nodeType === Node.TEXT_NODE ? (node.textContent ?? "") : "");

async function expectToFollow(table: TableSession<unknown>): Promise<void> {
  const board = table.module();
  // Without this, a board that shows no text at all would pass the last check.
  expect(persianTexts()).not.toEqual([]);
  await applyLanguage("en");
  // `module()` is null while the board is being replaced. Falling back to the old board keeps the
  // wait going until a new one is ready.
  await vi.waitFor(() => expect(table.module() ?? board).not.toBe(board), PATIENCE);
  expect(persianTexts()).toEqual([]);
}

/**
 * Undefined if there is no board, or if it has no `state`.
 */
const positionOn = (board: TableModule | null) => (board as { state?: unknown } | null)?.state;

// Games without a device loader are left out, because this test needs their rules to run a table.
it.each(Object.keys(gameLoaders).filter((gameId) => deviceLoaders[gameId]))(
  "a table of %s uses the current language",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const { default: entry } = await gameLoaders[gameId]!();
    const { botSeatCounts, localSeatCounts, turnModel } = DEVICE_PROFILES[gameId]!;
    const [shared] = localSeatCounts;
    // Prefers a table shared by local players: counts of [2, 4] open one for 2. If the list is
    // empty, the first bot table is used.
    const kind: SeatedKind<never> | SeatedKind<unknown> = shared
      ? localTables(gameId, shared, turnModel)
      : botTables(gameId, botSeatCounts[0]!, "easy");
    // Must be attached to the page, because `persianTexts` searches only the document's body.
    const container = document.body.appendChild(document.createElement("div"));
    // Seats count from 0, so P1 has seat 0. The Latin names can't be mistaken for untranslated
    // Persian.
    const players = () => [1, 2, 3, 4].map((id) => ({ id, name: `P${id}`, seat: id - 1 }));
    const device = createDevice({ rules, gameId, entry });
    const table = await device.open(kind as SeatedKind<unknown>, { gameId, container, players });
    const position = positionOn(table.module());
    await expectToFollow(table);
    // The new board must show the same position as the old one: changing the language must not
    // cost the player the game.
    expect(positionOn(table.module())).toEqual(position);
  },
);

it.each(Object.keys(soloLoaders))("a run of %s uses the current language", async (gameId) => {
  await soloLoaders[gameId]!();
  const table = openSoloTable({
    gameId,
    container: document.body.appendChild(document.createElement("div")),
    date: null,
    fresh: true,
    onExit() {},
    onRematch() {},
    onDialog() {},
  });
  // This table doesn't use the manual clock of `createDevice`, so the test waits in real time.
  await vi.waitFor(() => expect(table.view.get().status).toBe("ready"), PATIENCE);
  await expectToFollow(table);
  // `leaveTables` doesn't know this table, so the test leaves it itself.
  table.leave();
});
