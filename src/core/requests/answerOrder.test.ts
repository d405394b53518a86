import { expect, it } from "vitest";
import { createAnswerOrder } from "./answerOrder";

it("accepts slow responses, unless a later request was answered or a change has outdated them", () => {
  const order = createAnswerOrder();
  const [first, second, third, fourth] = [order.ask(), order.ask(), order.ask(), order.ask()];
  expect([first(true), third(true), second(true), fourth(false)]).toEqual([
    true,
    true,
    false,
    true,
  ]);
  const before = order.ask();
  order.renew();
  expect([before(true), order.ask()(true)]).toEqual([false, true]);
});

it("ignores responses to a request that another one has replaced", () => {
  const order = createAnswerOrder();
  const chess = order.ask();
  const hex = order.askAnew();
  const hexAgain = order.ask();
  expect([chess(true), hex(), hexAgain(true), hex(true)]).toEqual([false, true, true, false]);
});
