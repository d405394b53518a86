/*
 * Checks when stores notify: `patchStore` compares field by field, and `notify` copes with
 * listeners that change the list while it runs.
 */
import { expect, it } from "vitest";
import { createStore, patchStore } from "./store";

it("notifies only if a field of the record has changed", () => {
  const seats: string[] = [];
  const store = createStore({ seats, busy: false, best: Number.NaN });
  const values: object[] = [];
  store.subscribe((value) => values.push(value));

  // `Object.is` treats NaN as equal to itself; with `===` this patch would notify.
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

it("notifies each listener once, even if listeners unsubscribe and subscribe meanwhile", () => {
  const store = createStore(0);
  const heard: string[] = [];
  let stop = () => {};
  const follow = () => {
    stop = store.subscribe((value) => {
      heard.push(`follower ${value}`);
      // Stops the loop that would arise if new listeners were called in the same round.
      if (heard.length > 9) return;
      stop();
      follow();
      stopOther();
    });
  };
  follow();
  // Comes second in the copied list, so the follower removes it before its turn and it hears
  // nothing.
  const stopOther = store.subscribe((value) => heard.push(`other ${value}`));
  store.set(1);
  store.set(2);
  expect(heard).toEqual(["follower 1", "follower 2"]);
});
