// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type RpsState } from "../rules";
import type { Throw } from "../throws";
import { decidingRound } from "./match";
import { RpsModule } from "./table";

/**
 * A fixed seed keeps the states the same from run to run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);
const choose = (state: RpsState, player: number, choice: Throw) =>
  rules.applyMove(state, player, { type: "choose", choice }, random);

it("a player can throw once, and the throw is marked until both are visible", async () => {
  const { table, deliver, hostCalls } = await mountWithoutEngine(new RpsModule());
  deliver(fresh);
  // The second click comes before any answer to the first, so it checks that a throw on its way
  // blocks another one.
  for (const choice of ["rock", "paper"]) table.els[choice]!.click();
  const open = choose(fresh, 1, "rock");
  deliver(rules.forPlayer!(open, 1));
  // Not `disabled`, which would take the keyboard focus away.
  const rock = table.els.rock as HTMLButtonElement;
  expect([rock.getAttribute("aria-disabled"), rock.disabled]).toEqual(["true", false]);
  table.els.paper!.click();
  expect(hostCalls.filter(([what]) => what === "intent")).toHaveLength(1);
  expect(table.els.rock!.getAttribute("aria-pressed")).toBe("true");
  expect(table.picker(table.state!)).toBeNull();

  // This state ends the round. The dock must show that both throws are in without giving away the
  // result.
  deliver(rules.forPlayer!(choose(open, 2, "scissors"), 1));
  expect(table.isRevealing).toBe(true);
  // The score must not change before the throws are revealed.
  expect(table.els.dots!.querySelector(".rps-dot--win")).toBeNull();
  expect(table.els.rpsHint!.textContent).toBe("ui.bothIn");
});

it("a throw that the server refuses isn't marked any more", async () => {
  const { table, deliver, answers } = await mountWithoutEngine(new RpsModule());
  deliver(fresh);
  const isMarked = () => table.els.rock!.getAttribute("aria-pressed") === "true";
  table.els.rock!.click();
  // The mark appears as soon as the player clicks, before the server has answered, so a refusal
  // has something to take back.
  await vi.waitUntil(isMarked);
  answers[0]!.resolve("refused");
  await vi.waitFor(() => expect(table.pending).toBe(false));
  expect(isMarked()).toBe(false);
});

it("reveals the throws even if the state with the rival's never arrived", async () => {
  const { table, deliver, scene } = await mountWithoutEngine(new RpsModule());
  deliver(fresh);
  // Both throws arrive in one state: the list of rounds grows from 0 to 1, with no state in
  // between where just one player has thrown.
  deliver(choose(choose(fresh, 2, "scissors"), 1, "rock"));
  expect(table.isRevealing).toBe(true);
  // The second argument of `applyState` is `animate`. Without it, the throws would open with no
  // shake.
  expect(scene.applyState!.mock.lastCall![1]).toBe(true);
});

it("keeps the result of a round visible when the rival throws for the next one", async () => {
  const { table, deliver, scene } = await mountWithoutEngine(new RpsModule());
  // The scene counts as settled at once, so the verdict doesn't wait for an animation.
  scene.whenSettled = vi.fn(async () => true);
  deliver(fresh);
  const first = choose(fresh, 1, "rock");
  deliver(first);
  const resolved = choose(first, 2, "scissors");
  deliver(resolved);
  // The rival's throw for round 2 arrives while round 1 is still on show. It must not end the
  // reveal, but the hint has to mention it afterwards.
  deliver(rules.forPlayer!(choose(resolved, 2, "paper"), 1));
  expect(table.isRevealing).toBe(true);
  await vi.waitFor(() => expect(table.els.fx!.textContent).toBe("ui.roundWin"));
  await vi.waitFor(() => expect(table.picker(table.state!)).toBe(1));
  expect(table.els.fx!.textContent).toBe("");
  expect(table.els.rpsHint!.textContent).toBe("ui.theyPicked");
});

it("announces the round after which the leader can't be overtaken", () => {
  // Plays one round for each character: "1" is rock against scissors, "2" is paper against
  // scissors, and "-" is paper against paper.
  const play = (winners: string) =>
    [...winners].reduce((state, winner) => {
      const open = choose(state, 1, winner === "1" ? "rock" : "paper");
      return choose(open, 2, winner === "2" ? "scissors" : winner === "1" ? "scissors" : "paper");
    }, fresh);
  // These results fit a match of five rounds. After "11-" the leader is 2 ahead with 2 rounds
  // left, so a draw is still possible; after "111" a lead of 3 can't be caught.
  expect(
    ["11", "111", "11-", "1212-", "12121"].map((rounds) => decidingRound(play(rounds))),
  ).toEqual([null, 3, null, null, 5]);
  // A tie can decide a match too: the lead is still 2, but only 1 round is left.
  expect(decidingRound(play("11--"))).toBe(4);
});
