// @vitest-environment happy-dom
import { expect, it } from "vitest";
import mountPractice from "./practice";
import { PRACTICE_TEXTS } from "./practiceTexts";

it("shows the result for every orientation of the bend, and can be repeated", () => {
  const container = document.body.appendChild(document.createElement("div"));
  mountPractice(container, "en");
  const texts = PRACTICE_TEXTS.en;
  const status = () => container.querySelector('[role="status"]')!.textContent;
  const shown = () => [...container.querySelectorAll("button")].filter(({ hidden }) => !hidden);
  const press = (text: string) =>
    shown()
      .find((button) => button.textContent === text)!
      .click();

  // The exercise starts at rotation 3, where the bend opens left and up.
  expect(status()).toBe(texts.orientations[3]);
  press(texts.place);
  expect(status()).toBe(texts.lost);
  // The reset button must be the only one left and must hold the focus, since the pressed button
  // has just been hidden.
  expect(shown()).toEqual([document.activeElement]);
  press(texts.reset);
  expect(document.activeElement?.textContent).toBe(texts.rotate);
  press(texts.rotate);
  press(texts.place);
  expect(status()).toBe(texts.watered);
  press(texts.reset);
  // An invalid placement needs no reset: two turns lead from 3 to 1, and one more turn leads from
  // there to 2.
  for (const turns of [2, 1]) {
    for (let turn = 0; turn < turns; turn++) press(texts.rotate);
    press(texts.place);
    expect(status()).toBe(texts.invalid);
    expect(shown()).toHaveLength(2);
  }
});
