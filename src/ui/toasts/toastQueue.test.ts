/*
 * Checks the queue's pure functions without React: which toasts count as the same, how long one is
 * shown, and where an urgent one goes.
 */
import { expect, it } from "vitest";
import { advanceQueue, EMPTY_QUEUE, enqueueToast, shownMs, type ToastItem } from "./toastQueue";

const COPIED: ToastItem = { messageKey: "common.copy.done", icon: "copy", tone: "success" };

// The number is the length of the queue after both. Tone and duration aren't compared, so the
// second case stays at 1.
it.each<[string, ToastItem, number]>([
  ["the same again", COPIED, 1],
  ["the same in another tone", { ...COPIED, tone: "danger", duration: 9 }, 1],
  ["another icon", { ...COPIED, icon: "share" }, 2],
  ["another caption", { ...COPIED, titleKey: "feedback.info" }, 2],
  ["a ready text", { message: "common", icon: "copy" }, 2],
])("contains the same toast only once: %s", (_case, item, count) => {
  expect(enqueueToast(enqueueToast(EMPTY_QUEUE, COPIED), item).items).toHaveLength(count);
});

it("shows the same toast again after the first has closed", () => {
  const gone = advanceQueue(enqueueToast(EMPTY_QUEUE, COPIED));
  // The id is 1 because `advanceQueue` keeps `nextId`, so the repeated toast gets a new React key.
  expect(enqueueToast(gone, COPIED).items).toEqual([{ ...COPIED, id: 1 }]);
});

it.each<[ToastItem, number]>([
  [{}, 3600],
  [{ tone: "success" }, 3600],
  [{ tone: "danger" }, 6000],
  [{ tone: "danger", duration: 900 }, 900],
])("shows %j for %i ms", (item, ms) => {
  expect(shownMs(item)).toBe(ms);
});

it("shortens a long toast if another one is waiting", () => {
  const call = { message: "Your match begins", duration: 20_000 };
  // The smaller of 20000 and the usual 3600 ms counts.
  expect(shownMs(call, true)).toBe(shownMs({ message: "Copied" }));
});

it("shows urgent toasts at once, and the others after them", () => {
  const queue = enqueueToast(enqueueToast(EMPTY_QUEUE, COPIED), { message: "Gone", urgent: true });
  // Ids follow the order of arrival, so 1 before 0 means that the later toast is in front.
  expect(queue.items.map(({ id }) => id)).toEqual([1, 0]);
});
