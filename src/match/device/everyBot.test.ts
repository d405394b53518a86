/*
 * Checks that each bot decides the same through its worker as when called directly. A
 * `MessageChannel` stands in for the thread: the runner gets one port as its `Worker`, and the
 * game's worker module finds the other as `self`.
 */
import { expect, it, vi } from "vitest";
import { botLoaders, deviceLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { createBotRunner } from "@/runtime/bots/runner";
import type { BotRequest } from "@/runtime/bots/strategy";
import { viewFor } from "@/runtime/rules/views";
import { openRandomGame } from "./testRandomGame";

const workerFiles = import.meta.glob("../../games/*/worker.ts");

const games = await Promise.all(
  Object.entries(botLoaders).map(async ([gameId, load]) => ({
    gameId,
    bot: (await load()).default,
    rules: (await deviceLoaders[gameId]!()).default,
  })),
);

it.each(games)(
  "the bot of $gameId decides the same in its worker and on the page",
  async (game) => {
    const { gameId, bot, rules } = game;
    const { port1, port2 } = new MessageChannel();
    const spawned: string[] = [];
    // A `function`, because an arrow function can't be called with `new`. The returned port
    // replaces the new object.
    vi.stubGlobal("Worker", function spawn(file: URL) {
      spawned.push(file.pathname);
      port1.start();
      return Object.assign(port1, { terminate: () => port1.close() });
    });
    vi.stubGlobal("self", port2);
    await workerFiles[`../../games/${gameId}/worker.ts`]!();
    // Started only after the worker module has loaded, so that requests wait in the port until
    // then.
    port2.start();

    const { table, step } = openRandomGame(rules, DEVICE_PROFILES[gameId]!.botSeatCounts[0]!, 1);
    while (table.current().actors.length === 0) step();
    const [playerId] = table.current().actors;
    const { state } = table.snapshot();
    const request: BotRequest = {
      gameId,
      matchId: "test",
      seq: table.seq,
      askedAt: 0,
      playerId: playerId!,
      seat: playerId! - 1,
      state: viewFor(rules, state, playerId!),
      level: "expert",
      budgetMs: 30_000,
      nodeBudget: 500,
      seed: 7,
    };
    const troubles: string[] = [];
    const runner = createBotRunner(bot, ({ reason }) => troubles.push(reason));
    const inWorker = await runner.decide(request);
    runner.dispose();
    // Equal decisions alone wouldn't prove that the worker was used, so the spawned file and the
    // reported troubles are checked too.
    expect(spawned).toEqual([expect.stringMatching(`/games/${gameId}/worker\\.ts`)]);
    expect(troubles).toEqual([]);
    expect(inWorker).toMatchObject({ status: "move" });
    expect(inWorker).toEqual((await bot.decide())(request));
  },
);
