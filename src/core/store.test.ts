import { expect, it } from "vitest";
import { createStore, patchStore } from "./store";

it("notifies only if a field of the record has changed", () => {
  const seats: string[] = [];
  const store = createStore({ seats, busy: false, best: Number.NaN });
  const values: object[] = [];
  store.subscribe((value) => values.push(value));

  patchStore(store, { seats, busy: false, best: Number.NaN });
  patchStore(store, {});
  expect(values).toEqual([]);

  patchStore(store, { seats, busy: true });
  patchStore(store, { seats: [] });
  expect(values).toEqual([
    { seats, busy: true, best: Number.NaN },
    { seats: [], busy: true, best: Number.NaN },
  ]);
});
