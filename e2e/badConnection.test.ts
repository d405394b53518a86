import type { JSHandle, Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { DEVICE_PROFILES } from "@/device/profiles";
import type { OnlineTable } from "@/match/online/onlineTable";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { openRandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { actionCount } from "@/runtime/rules/legalActions";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { anyMove } from "@/runtime/rules/testMoves";
import { readSeen, viewFor } from "@/runtime/rules/views";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type Connection, FAULTS, type Fault, simulateConnection } from "./badConnection";
import { launchBrowser } from "./browser";
import { call, type Player, phoneOf, runningMatch, signUp } from "./players";
import { emptyCells } from "./tictactoe";

/*
 * Plays matches over a bad connection. Afterwards every phone must show the server's state, and no move
 * may count twice. To run all faults in games of your choice and see how long each recovery takes:
 *
 *   GAMES=chess,hokm npx vitest run --project journeys badConnection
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
  connection: Connection;
}

interface Standing {
  state: GameState;
  actors: PlayerId[];
  seq: number;
  isOver: boolean;
}

interface Match {
  rules: GameRules;
  phones: readonly Phone[];
  standing(): Promise<Standing>;
  /** Starts another match when this one is over. */
  seatAgain(): Promise<void>;
}

/** Messages that may only be visible while the connection is bad, or if the move never arrived. */
const TROUBLE = /Reconnecting|wasn’t sent|not (been )?confirmed|previous round|on its way/;
const MAX_MS = 20_000;

it("matches continue after every kind of connection failure", async () => {
  const faults = games ? Object.keys(FAULTS) : QUICK;
  const runs = (games ?? ["dicescore"]).map((gameId) => playThrough(gameId, faults));
  const problems = (await Promise.all(runs)).flat();
  expect(problems).toEqual([]);
});

it("a player who was offline still receives a rematch offer", async () => {
  const phones = await openPhones(2);
  const [sara, omid] = phones as [Phone, Phone];
  await seat("tictactoe", phones);
  const matchId = await runningMatch(sara);
  const resigns = { move: { type: RESIGN_INTENT }, seq: 1 };
  await call("POST", `/api/matches/${matchId}/moves`, resigns, sara.token);
  const rematch = omid.page.getByRole("button", { name: "Rematch" });
  await rematch.waitFor();
  await sara.page.getByRole("button", { name: "Rematch" }).waitFor();
  sara.connection.startFault(FAULTS["channel cut"]!);
  await rematch.tap();
  await sara.page.getByRole("button", { name: /^Accept and play/ }).tap();
  await sara.connection.endFault();
  for (const { page } of phones) await emptyCells(page).first().waitFor();
});

/**
 * Returns the problems found. With chosen games, also prints how long the recovery from each fault
 * took.
 */
async function playThrough(gameId: string, faults: readonly string[]): Promise<string[]> {
  const rules = await rulesFiles[`../src/games/${gameId}/rules.ts`]!();
  const phones = await openPhones(DEVICE_PROFILES[gameId]!.capacity.min);
  await seat(gameId, phones);
  const standing = () => call<Standing>("GET", `/__platform/match?player=${phones[0]!.publicId}`);
  const match = { rules, phones, standing, seatAgain: () => seat(gameId, phones) };
  const results: string[] = [];
  const problems: string[] = [];

  for (const name of faults) {
    const fault = FAULTS[name]!;
    const before = await moveThrough(fault, match);
    await wait(fault.ms);
    await Promise.all(phones.map(({ connection }) => connection.endFault()));
    await pollUntilEmpty(phones, waitingOn);
    const boards = await pollUntilEmpty(phones, (phone) => differenceOn(phone, rules, standing));
    const { state } = await standing();
    const moves = (state.moveSeq as number) - (before.moveSeq as number);
    const words = moves > 0 ? await pollUntilEmpty(phones, troubleOn) : { took: "-", left: "" };
    results.push(
      `${name}: boards ${boards.took}, words ${words.took}${moves ? "" : ", not played"}`,
    );
    const left = [boards.left, words.left, moves > 1 && `one move counted ${moves} times`];
    problems.push(...left.filter(Boolean).map((problem) => `${gameId}, ${name}: ${problem}`));
  }
  if (games) console.log([gameId, ...results].join("\n  "));
  return problems;
}

/**
 * Polls all phones until `look` returns nothing. Returns how long that took, and what is left after
 * the time limit.
 */
async function pollUntilEmpty(phones: readonly Phone[], look: (phone: Phone) => Promise<string>) {
  const began = Date.now();
  for (;;) {
    const left = (await Promise.all(phones.map(look))).filter(Boolean).join(", ");
    const ms = Date.now() - began;
    if (!left || ms > MAX_MS) return { took: `${(ms / 1000).toFixed(1)} s`, left };
    await wait(100);
  }
}

const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

async function openPhones(seats: number): Promise<Phone[]> {
  const names = ["Sara", "Omid", "Mina", "Reza"].slice(0, seats);
  const players = await Promise.all(names.map((name) => signUp(name)));
  return await Promise.all(
    players.map(async (player) => {
      const { id } = await call<{ id: string }>("GET", "/api/user", undefined, player.token);
      const page = await phoneOf(player);
      return { ...player, id: Number(id), page, connection: await simulateConnection(page) };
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

/** Plays a random legal move as soon as a table accepts one. Returns the state before it. */
async function moveThrough(
  fault: Fault,
  { rules, phones, standing, seatAgain }: Match,
): Promise<GameState> {
  for (;;) {
    const { state, actors, isOver } = await standing();
    if (isOver) await seatAgain();
    for (const mover of phones.filter(({ id }) => actors.includes(id))) {
      const isEarly = (rules.actionNotBeforeMs?.(state, mover.id) ?? 0) > Date.now();
      const domain = rules.legalActions(state, mover.id);
      if (isEarly || actionCount(domain) === 0 || !(await isReady(mover))) continue;
      const { connection } = fault.at ? phones.find((phone) => phone !== mover)! : mover;
      connection.startFault(fault);
      if (await send(mover, anyMove(domain, random))) return state;
      await connection.endFault();
    }
    await wait(100);
  }
}

/** Finds the screen's match object in the props that React stores on its elements. */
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

/** A move without a response yet may still arrive. */
async function waitingOn({ page }: Phone): Promise<string> {
  const table = await tableOn(page);
  const isPending = await table.evaluate(
    (shown) => (shown.module() as BaseGameModule | null)?.pending,
  );
  return isPending ? "a move is on its way" : "";
}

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

/** Compares a phone's position with the server's; empty if they are equal. */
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

/** Ignores texts for screen readers, which stay in the page after they have been read out. */
async function troubleOn({ page }: Phone): Promise<string> {
  const seen = await page.locator("body").evaluate((body) => {
    const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
    const found: string[] = [];
    while (texts.nextNode()) {
      const { parentElement, textContent } = texts.currentNode;
      const isSeen = parentElement?.checkVisibility() && !parentElement.closest(".sr-only");
      if (isSeen && textContent) found.push(textContent);
    }
    return found.join("\n");
  });
  return TROUBLE.exec(seen)?.[0] ?? "";
}
