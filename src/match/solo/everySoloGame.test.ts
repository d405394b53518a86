// @vitest-environment happy-dom
import { describe, expect, it } from "vitest";
import { soloLoaders } from "@/catalog/loaders";
import type { GameMove } from "@/runtime/rules/state";

/* Runs for every single-player game, including new ones. */

const NONSENSE = [undefined, null, -1, 1.5, 1e9, "", "constructor", [], [null], {}];

describe.each(Object.keys(soloLoaders))("%s", (gameId) => {
  it("starts, ignores invalid moves, and restores its save or refuses a damaged one", async () => {
    const { default: game } = await soloLoaders[gameId]!();
    const session = game.createSession()!;
    const { client } = game;
    expect([game.gameId, client.gameId]).toEqual([gameId, gameId]);

    for (const type of NONSENSE) session.dispatch({ type } as GameMove);
    for (const move of game.begin ?? []) session.dispatch(move);
    const before = jsonOf(session.snapshot());
    for (let step = 0; step < 240; step++) session.advance?.(1 / 120);
    const saved = jsonOf(session.snapshot()) as object;
    expect(jsonOf(game.createSession(saved)?.snapshot())).toEqual(saved);
    if (session.advance) expect(saved, "no run moves after `begin`").not.toEqual(before);

    for (const snapshot of [null, [], {}, "run", 7])
      expect(game.createSession(snapshot)).toBeNull();
    for (const field of Object.keys(saved)) {
      for (const value of NONSENSE) {
        // A save that is accepted must also be playable, showable and savable.
        const opened = game.createSession(jsonOf({ ...saved, [field]: value }));
        opened?.advance?.(0.05);
        expect(() => jsonOf([opened?.state(), opened?.snapshot()])).not.toThrow();
      }
    }
  });
});

function jsonOf(value: unknown): unknown {
  return JSON.parse(JSON.stringify(value));
}
