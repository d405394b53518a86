/*
 * Runs the bot worker's serving code inside the test, over two event targets that act as the two
 * ends of a worker's message channel. One table makes a request, cancels it and repeats it. After
 * that table is disposed of, a second one must get its move without another spawn, so the count of
 * spawns proves the reuse.
 */
import { expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { SeatOffer } from "@/device/botSeats";
import { type BotWorker, defineBot } from "@/runtime/bots/entry";
import type { BotStrategy } from "@/runtime/bots/strategy";
import { serveBotWorker } from "@/runtime/bots/worker";
import type { GameState } from "@/runtime/rules/state";
import { createLastingBots } from "./lastingWorker";

const strategy: BotStrategy = {
  gameId: "hex",
  readState: (raw) => raw,
  actions: () => [{ type: "place" }],
  choose: (_, [action]) => action!,
};

it("keeps the worker for a rematch, even if a request was cancelled before", async () => {
  const clock = createManualClock();
  const spawn = vi.fn((): BotWorker => {
    const [page, inside] = [new EventTarget(), new EventTarget()];
    const channelTo = (side: EventTarget) => (data: unknown) =>
      void side.dispatchEvent(new MessageEvent("message", { data }));
    const listen = (side: EventTarget) => side.addEventListener.bind(side) as never;
    const scope = { addEventListener: listen(inside), postMessage: channelTo(page) };
    serveBotWorker(strategy, scope, clock);
    return { addEventListener: listen(page), postMessage: channelTo(inside), terminate() {} };
  });
  const submit = vi.fn(async () => "accepted");
  const open = () =>
    createLastingBots({
      gameId: "hex",
      matchId: "m",
      seats: [2],
      players: [1, 2],
      pacing: { handoverMs: 0, multiActionTurns: false, independentSeats: false },
      loadSource: async () => defineBot("hex", spawn, async () => strategy),
      submit,
      clock,
    });
  const state = { phase: "move" } as GameState;
  const offer: SeatOffer = { seq: 1, turn: 2, actors: [2], views: { 2: state }, actor: 1 };

  const bots = open();
  bots.offer(offer);
  // The source loads asynchronously, so without this wait the cancel could come before there is a
  // worker.
  await vi.waitUntil(() => spawn.mock.calls.length > 0);
  bots.cancel();
  bots.offer(offer);
  await clock.advance(10_000);
  expect(submit).toHaveBeenCalledTimes(1);
  bots.dispose();

  // The idle worker's limit of five seconds runs on the system clock, so the ten seconds on the
  // manual clock don't end it.
  open().offer(offer);
  await clock.advance(10_000);
  expect(submit).toHaveBeenCalledTimes(2);
  expect(spawn).toHaveBeenCalledTimes(1);
});
