// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { renderCardBack, renderCardFace } from "./cards";

const faceOf = (code: string, card = document.createElement("button")) => {
  renderCardFace(card, code);
  return card;
};

it("draws nothing for an invalid card", () => {
  const card = faceOf("S15", faceOf("H10"));
  expect(card.childElementCount).toBe(0);
  expect(card.dataset).toEqual({ cardFace: "S15" });
});

it("replaces a drawing by the next one", () => {
  const card = faceOf("S14", faceOf("H10"));
  expect(card.querySelectorAll("svg")).toHaveLength(1);
  expect(card.querySelector("text")?.textContent).toBe("A");
  expect(card.dataset.red).toBe("false");
  renderCardBack(card);
  renderCardBack(card);
  expect(card.querySelectorAll("svg")).toHaveLength(1);
  expect(card.textContent).toBe("");
  expect(card.dataset).toEqual({});
});

it("shows the suit of a court card if its picture can't be loaded", () => {
  const card = faceOf("D12");
  const head = card.querySelector("image")!;
  head.dispatchEvent(new Event("error"));
  head.dispatchEvent(new Event("error"));
  expect(card.querySelector("image")).toBeNull();
  expect(card.querySelectorAll("[data-emblem='D']")).toHaveLength(1);
});
