/*
 * Plays random games with each seat count and passes the views of every state through JSON and
 * then `readSeen`, as a check that real states are accepted unchanged and malformed ones refused.
 */
import { expect, it } from "vitest";
import { deviceLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { publicView, readSeen, viewFor } from "@/runtime/rules/views";
import { openRandomGame } from "./testRandomGame";

const MAX_STEPS = 300;

/** Online games show only states that `readSeen` accepts, so it must accept every real one. */
it.each(Object.keys(deviceLoaders))(
  "%s accepts every state that the server can send",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    for (const seats of DEVICE_PROFILES[gameId]!.botSeatCounts) {
      const { table, step } = openRandomGame(rules, seats, seats);
      for (let steps = 0; steps < MAX_STEPS; steps++) {
        // Checks the state before the finish test and the next step, so the first and the final
        // state are covered too.
        const { state } = table.snapshot();
        const views = [...state.players.map((player) => viewFor(rules, state, player))];
        for (const view of [...views, publicView(rules, state)]) {
          // The JSON round trip drops undefined fields, so the comparison uses what would really
          // arrive.
          const sent = JSON.parse(JSON.stringify(view));
          const read = readSeen(rules, sent);
          expect(read && canonicalJson(read), `${seats} seats, step ${steps}`).toBe(
            canonicalJson(sent),
          );
          // Checks only for acceptance, not for equal content.
          expect(readSeen(rules, asLists(sent)), `${seats} seats, step ${steps}`).not.toBeNull();
        }
        if (table.isFinished()) break;
        step();
      }
    }
    for (const odd of [null, "state", [], {}, { players: [1, 2], phase: "finished" }]) {
      expect(readSeen(rules, odd)).toBeNull();
    }
  },
);

/** Some servers encode an empty record as an empty list. */
function asLists(value: unknown): unknown {
  // Works from the inside out: { a: {}, b: [1] } becomes { a: [], b: [1] }. The outer object keeps
  // its entries and so stays an object.
  if (typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map(asLists);
  const entries = Object.entries(value).map(([name, entry]) => [name, asLists(entry)]);
  return entries.length > 0 ? Object.fromEntries(entries) : [];
}
