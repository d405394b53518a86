import type { JSHandle, Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { DEVICE_PROFILES } from "@/device/profiles";
import type { OnlineTable } from "@/match/online/onlineTable";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { openRandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { actionCount } from "@/runtime/rules/legalActions";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { anyMove } from "@/runtime/rules/testMoves";
import { readSeen, viewFor } from "@/runtime/rules/views";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { FAULTS, type Fault, type Line, openLine } from "./badLine";
import { launchBrowser } from "./browser";
import { call, type Player, phoneOf, signUp } from "./players";

/*
 * Plays matches through faults of the line: afterwards every phone shows what the server knows, and no
 * move counts twice. All faults in games of your choice, with a table of how long each took:
 *
 *   GAMES=chess,hokm npx vitest run --project journeys badLine
 */

launchBrowser();

const url = inject("builtUrl");
const games = process.env.GAMES?.split(",");
const QUICK = ["broken off", "status 503", "connection refused", "events in wrong order"];

const rulesFiles = import.meta.glob<GameRules>("../src/games/*/rules.ts", { import: "default" });
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

interface Phone extends Player {
  id: PlayerId;
  page: Page;
  line: Line;
}

interface Standing {
  state: GameState;
  actors: PlayerId[];
  seq: number;
  isOver: boolean;
}

/** What may stand on a phone only while its line is bad, or when its move never arrived. */
const TROUBLE = /Reconnecting|wasn’t sent|not (been )?confirmed|previous round|on its way/;
const LONGEST_MS = 20_000;

it.each(games ?? ["dicescore"])("%s goes on through every fault of the line", async (gameId) => {
  const rules = await rulesFiles[`../src/games/${gameId}/rules.ts`]!();
  const phones = await openPhones(DEVICE_PROFILES[gameId]!.capacity.min);
  await seat(gameId, phones);
  const standing = () => call<Standing>("GET", `/__platform/match?player=${phones[0]!.publicId}`);
  const took: string[] = [];

  for (const name of games ? Object.keys(FAULTS) : QUICK) {
    const fault = FAULTS[name]!;
    const before = await moveThrough(fault, rules, phones, standing);
    await new Promise((done) => setTimeout(done, fault.ms));
    for (const { line } of phones) line.mend();
    const mendedAt = Date.now();
    const since = () => `${((Date.now() - mendedAt) / 1000).toFixed(1)} s`;
    const all = (look: (phone: Phone) => Promise<string>) =>
      Promise.all(
        phones.map((phone) =>
          expect.poll(() => look(phone), { timeout: LONGEST_MS, message: name }).toBe(""),
        ),
      );
    await all((phone) => differenceOn(phone, rules, standing));
    const agreedAfter = since();
    const isPlayed = (await standing()).state.moveSeq !== before.moveSeq;
    if (isPlayed) await all(troubleOn);
    took.push(`${name}: boards ${agreedAfter}, words ${since()}${isPlayed ? "" : ", not played"}`);
    const { state, isOver } = await standing();
    expect((state.moveSeq as number) - (before.moveSeq as number), name).toBeLessThanOrEqual(1);
    if (isOver) await seat(gameId, phones);
  }
  if (games) console.log([gameId, ...took].join("\n  "));
});

async function openPhones(seats: number): Promise<Phone[]> {
  const names = ["Sara", "Omid", "Mina", "Reza"].slice(0, seats);
  const players = await Promise.all(names.map((name) => signUp(name)));
  return await Promise.all(
    players.map(async (player) => {
      const { id } = await call<{ id: string }>("GET", "/api/user", undefined, player.token);
      const page = await phoneOf(player);
      return { ...player, id: Number(id), page, line: await openLine(page) };
    }),
  );
}

async function seat(gameId: string, phones: readonly Phone[]): Promise<void> {
  const players = phones.map(({ publicId }) => `&player=${publicId}`).join("");
  await call("POST", `/__platform/match?game=${gameId}${players}`);
  await Promise.all(
    phones.map(async ({ page }) => {
      await page.goto(`${url}/g/${gameId}/quick?resume=1`);
      await page.getByTestId("game-shell").waitFor();
    }),
  );
}

/** Plays a legal move by chance, as soon as somebody's table takes one. Answers the state before it. */
async function moveThrough(
  fault: Fault,
  rules: GameRules,
  phones: readonly Phone[],
  standing: () => Promise<Standing>,
): Promise<GameState> {
  for (;;) {
    const { state, actors } = await standing();
    for (const mover of phones.filter(({ id }) => actors.includes(id))) {
      const isEarly = (rules.actionNotBeforeMs?.(state, mover.id) ?? 0) > Date.now();
      const domain = rules.legalActions(state, mover.id);
      if (isEarly || actionCount(domain) === 0 || !(await isReady(mover))) continue;
      const { line } = fault.at ? phones.find((phone) => phone !== mover)! : mover;
      line.breakDown(fault);
      if (await send(mover, anyMove(domain, random))) return state;
      line.mend();
    }
    await new Promise((done) => setTimeout(done, 100));
  }
}

/** The match as the page's own screen holds it: React keeps a screen's values at its elements. */
const tableOn = (page: Page): Promise<JSHandle<OnlineTable>> =>
  page.evaluateHandle(() => {
    interface Fiber {
      return: Fiber | null;
      memoizedProps: { view?: { table?: OnlineTable } } | null;
    }
    const shell = document.querySelector('[data-testid="game-shell"]')!;
    const key = Object.keys(shell).find((name) => name.startsWith("__reactFiber$"))!;
    let fiber: Fiber | null = (shell as unknown as Record<string, Fiber>)[key]!;
    while (fiber && !fiber.memoizedProps?.view?.table) fiber = fiber.return;
    return fiber!.memoizedProps!.view!.table!;
  });

async function isReady({ page }: Phone): Promise<boolean> {
  const table = await tableOn(page);
  return await table.evaluate((shown) => {
    const module = shown.module() as BaseGameModule | null;
    return module !== null && !module.pending && !module.isMoving();
  });
}

async function send({ page }: Phone, move: GameMove): Promise<boolean> {
  const table = await tableOn(page);
  return await table.evaluate(
    (shown, sent) => (shown.module() as BaseGameModule | null)?.send(sent) ?? false,
    move,
  );
}

/** Where a phone shows something else than the server knows; empty when it shows the same. */
async function differenceOn(
  { page, id }: Phone,
  rules: GameRules,
  standing: () => Promise<Standing>,
): Promise<string> {
  const table = await tableOn(page);
  const shown = await table.evaluate((match) => match.view.get().state);
  const { state } = await standing();
  const known = readSeen(rules, JSON.parse(JSON.stringify(viewFor(rules, state, id))));
  const isSame = canonicalJson(shown) === canonicalJson(known);
  return isSame ? "" : `shows move ${shown?.moveSeq}, the server knows ${state.moveSeq}`;
}

async function troubleOn({ page }: Phone): Promise<string> {
  return TROUBLE.exec(await page.locator("body").innerText())?.[0] ?? "";
}
