/*
 * Feeds `resumableBotGame` a stored record through a fake storage with a single entry, and changes
 * parts of that record to see which saved games are refused.
 */
import { expect, it } from "vitest";
import { resumableBotGame } from "./resumableBotGame";

const snapshot = { key: "k".repeat(36), seq: 3, level: "expert" };

function resumable(changes: object, isResumable = true) {
  const exploration = {
    format: 1,
    explored: true,
    activity: { savedAt: 1, resumable: isResumable },
  };
  const saved = { ...snapshot, ...changes };
  const record = { format: 1, game: "hex", version: 1, revision: 1, best: 0, exploration };
  // JSON drops fields that are undefined, so `level: undefined` saves a game without a level,
  // unlike null, which stays and is refused.
  const text = JSON.stringify({ ...record, snapshot: saved });
  return resumableBotGame("hex", 2, {
    // Answers for one slot, so the tests also fail if the key is built differently.
    getItem: (key) => (key === "tarnivo.bot.hex.2" ? text : null),
  });
}

it("finds the saved game with its level; without one, the level is medium", () => {
  expect(resumable({})).toEqual(snapshot);
  expect(resumable({ level: undefined })).toMatchObject({ level: "medium" });
});

it.each([
  ["a short key", { key: "k".repeat(35) }],
  ["a negative position", { seq: -1 }],
  ["half a position", { seq: 1.5 }],
  ["a position past counting", { seq: 2 ** 53 }],
  ["a position in words", { seq: "3" }],
  ["no position", { seq: undefined }],
  ["a foreign level", { level: "hard" }],
  ["an empty level", { level: null }],
])("doesn't resume a game with %s", (_name, changes) => {
  expect(resumable(changes)).toBeNull();
});

it("doesn't resume a finished game", () => {
  expect(resumable({}, false)).toBeNull();
});
