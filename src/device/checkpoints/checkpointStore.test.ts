import { describe, expect, it, vi } from "vitest";
import { fewestOfCompleted, highestScore } from "./bestScore";
import { onExplorationChange } from "./changes";
import { MAX_CHECKPOINT_CHARACTERS } from "./checkpoint";
import { type CheckpointCodec, openCheckpointStore } from "./checkpointStore";
import type { CheckpointStorage } from "./progressStorage";
import { normalizeCheckpoint, readCheckpoint } from "./readers";

interface Run {
  score: number;
  done: boolean;
  note?: string;
}
const KEY = "tarnivo.solo.codepegs";
const codec: CheckpointCodec<Run> = {
  gameId: "codepegs",
  version: 1,
  key: KEY,
  create: (...saved) => (saved.length ? (saved[0] as Run | null) : { score: 0, done: false }),
  snapshot: (run) => run,
  nextBest: highestScore(({ score }) => score),
  completed: ({ done }) => done,
  canResume: ({ done }) => !done,
};
const fewest: CheckpointCodec<Run> = {
  ...codec,
  nextBest: fewestOfCompleted(
    ({ score }) => score,
    ({ done }) => done,
  ),
};

function slot(text: string | null = null) {
  let owner: string | null = null;
  const storage: CheckpointStorage = {
    getItem: () => text,
    setItem: (_, next) => {
      text = next;
    },
    scope: () => owner,
  };
  return {
    storage,
    record: () => JSON.parse(text!),
    signIn: () => {
      owner = "abc123";
    },
  };
}
const opened = (storage: CheckpointStorage, by = codec) =>
  openCheckpointStore(by, storage, () => 1000);

describe("a checkpoint store", () => {
  it("restores a save, whose fields have the order that other devices expect", () => {
    const { storage, record } = slot();
    const first = opened(storage);
    expect(first.restore()).toEqual({ score: 0, done: false });
    expect(first.restored).toBe("fresh");
    expect(first.save({ score: 7, done: false })).toBe("saved");
    expect(JSON.stringify(record())).toBe(
      '{"format":1,"game":"codepegs","version":1,"revision":1,"best":7,' +
        '"snapshot":{"score":7,"done":false},"exploration":{"format":1,"explored":true,' +
        '"completions":0,"completed":false,"activity":{"savedAt":1000,"resumable":true}}}',
    );
    const again = opened(storage);
    expect(again.restore()).toEqual({ score: 7, done: false });
    expect(again).toMatchObject({ restored: "restored", best: 7, revision: 1 });
  });

  it("doesn't overwrite the save of another writer", () => {
    const { storage, record, signIn } = slot();
    const [mine, theirs] = [opened(storage), opened(storage)];
    mine.restore();
    theirs.restore();
    expect(theirs.save({ score: 5, done: false })).toBe("saved");
    const kept = record();
    expect(mine.save({ score: 9, done: true })).toBe("conflict");
    expect(record()).toEqual(kept);
    signIn();
    expect(theirs.save({ score: 6, done: false })).toBe("conflict");
    expect(record()).toEqual(kept);
  });

  it("keeps the best score and counts of an outdated save, which a new run replaces", () => {
    const { storage, record } = slot();
    opened(storage, fewest).save({ score: 12, done: true });
    const next = opened(storage, { ...fewest, version: 2 });
    expect(next.restore()).toBeNull();
    expect(next.restored).toBe("outdated");
    next.fresh();
    expect(record()).toMatchObject({
      version: 2,
      revision: 2,
      best: 12,
      bestSet: true,
      exploration: { completions: 1, completed: false, activity: { resumable: false } },
    });
  });

  it("for `lower`, only completed runs count", () => {
    const store = opened(slot().storage, fewest);
    const bestSaving = (score: number, done: boolean) => {
      store.save({ score, done });
      return [store.best, store.bestSet, store.improved];
    };
    expect(bestSaving(3, false)).toEqual([0, false, false]);
    expect(bestSaving(10, true)).toEqual([10, true, true]);
    expect(bestSaving(14, true)).toEqual([10, true, false]);
    expect(bestSaving(8, true)).toEqual([8, true, true]);
  });

  it("counts a completion once, and notifies the library", () => {
    const { storage, record } = slot();
    const heard = vi.fn();
    const stop = onExplorationChange(heard);
    const store = opened(storage);
    store.restore();
    store.save({ score: 1, done: true });
    store.save({ score: 1, done: true });
    expect(record().exploration.completions).toBe(1);
    expect(heard.mock.calls).toEqual([[KEY]]);
    store.fresh();
    store.save({ score: 1, done: true });
    expect(record().exploration.completions).toBe(2);
    stop();
  });

  it("copies the game's lasting progress into a new run", () => {
    const { storage } = slot();
    opened(storage).save({ score: 4, done: true });
    const reset = (run: Run): Run => ({ score: 0, done: false, note: `after ${run.score}` });
    expect(opened(storage, { ...codec, reset }).fresh()).toMatchObject({ note: "after 4" });
  });

  it("refuses saves above the size limit", () => {
    const { storage, record } = slot();
    const store = opened(storage);
    store.save({ score: 0, done: false, note: "" });
    const room = MAX_CHECKPOINT_CHARACTERS - JSON.stringify(record()).length;
    expect(store.save({ score: 0, done: false, note: "x".repeat(room + 1) })).toBe("unavailable");
    expect(store.save({ score: 0, done: false, note: "x".repeat(room) })).toBe("saved");
    expect(opened(storage).restore()?.note).toHaveLength(room);
    expect(readCheckpoint(slot(`${JSON.stringify(record())} `).storage, KEY, "codepegs")).toBe(
      "unavailable",
    );
  });

  it("continues in memory if storage throws", () => {
    const forbidden = () => {
      throw new Error("forbidden");
    };
    const store = opened({ getItem: forbidden, setItem: forbidden });
    expect(store.restore()).toEqual({ score: 0, done: false });
    expect(store.save({ score: 5, done: false })).toBe("unavailable");
    expect(store.best).toBe(5);
  });
});

describe("a saved text", () => {
  const whole = {
    format: 1,
    game: "hex",
    version: 1,
    revision: 0,
    best: 0,
    snapshot: { seq: 3, reportSession: "17" },
    exploration: { format: 1, explored: true, completions: 0, completed: false },
  };
  const text = JSON.stringify(whole);

  it("is synced without the session that would report it", () => {
    const sent = JSON.parse(normalizeCheckpoint(text, "tarnivo.bot.hex.2", "hex"));
    expect(sent).toEqual({ ...whole, snapshot: { seq: 3, reportSession: null } });
    expect(normalizeCheckpoint(text, "tarnivo.solo.hex", "hex")).toBe(text);
  });

  it.each<[string, object]>([
    ["of another game", { game: "chess" }],
    ["without a snapshot", { snapshot: undefined }],
    ["of version 0", { version: 0 }],
    ["with a negative best", { best: -1 }],
    ["with half a count", { exploration: { format: 1, explored: true, completions: 1 } }],
    [
      "saved before time began",
      { exploration: { format: 1, explored: true, activity: { savedAt: 0, resumable: true } } },
    ],
  ])("%s is refused", (_, changes) => {
    const damaged = JSON.stringify({ ...whole, ...changes });
    expect(() => normalizeCheckpoint(damaged, "tarnivo.bot.hex.2", "hex")).toThrow(
      "Invalid checkpoint",
    );
    expect(readCheckpoint(slot(damaged).storage, "tarnivo.bot.hex.2", "hex")).toBe("unavailable");
  });
});
