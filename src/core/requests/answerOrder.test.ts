import { expect, it } from "vitest";
import { createAnswerOrder } from "./answerOrder";

it("takes slow answers while newer questions wait, but none that a newer answer or a change has overtaken", () => {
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

it("takes no answer to a question that another one has replaced, however late that is answered", () => {
  const order = createAnswerOrder();
  const chess = order.ask();
  const hex = order.askAnew();
  const hexAgain = order.ask();
  expect([chess(true), hex(), hexAgain(true), hex(true)]).toEqual([false, true, true, false]);
});
