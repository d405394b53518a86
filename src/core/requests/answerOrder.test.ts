/*
 * Calls the usability checks of overlapping requests out of order, as slow responses would arrive.
 */
import { expect, it } from "vitest";
import { createAnswerOrder } from "./answerOrder";

it("accepts slow responses, unless a later request was answered or a change has outdated them", () => {
  const order = createAnswerOrder();
  const [first, second, third, fourth] = [
    order.begin(),
    order.begin(),
    order.begin(),
    order.begin(),
  ];
  // Elements are evaluated left to right: the third's success refuses the second, while the fourth
  // stays usable though it failed.
  expect([first(true), third(true), second(true), fourth(false)]).toEqual([
    true,
    true,
    false,
    true,
  ]);
  const before = order.begin();
  order.outdateAll();
  expect([before(true), order.begin()(true)]).toEqual([false, true]);
});

it("ignores responses to a request that another one has replaced", () => {
  const order = createAnswerOrder();
  const chess = order.begin();
  const hex = order.beginNew();
  const hexAgain = order.begin();
  // `hexAgain(true)` outdates `hex`, which was usable until then.
  expect([chess(true), hex(), hexAgain(true), hex(true)]).toEqual([false, true, true, false]);
});
