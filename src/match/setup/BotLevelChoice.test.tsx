// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { BotLevelChoice, type BotLevelStart } from "./BotLevelChoice";
import type { ResumableBotGame } from "./resumableBotGame";

let root: Root;
let onStart: ReturnType<typeof vi.fn<(start: BotLevelStart) => void>>;

// The tests find buttons by their English words, so texts and language must be ready before
// anything is drawn.
beforeEach(async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await loadTexts("play", "match");
  await applyLanguage("en");
  // The container must be in the document: `button` searches there, and a detached element can't
  // take the focus.
  const place = document.body.appendChild(document.createElement("div"));
  root = createRoot(place);
  onStart = vi.fn();
});
// Empties the container, so that `button` doesn't find the buttons of an earlier test. The empty
// div itself stays in the body.
afterEach(() => act(() => root.unmount()));

/**
 * The number of seats is fixed at 2, and choosing another has no effect here.
 */
function show(seatCounts: number[], saved: ResumableBotGame | null, remembered?: "expert") {
  const props = { seatCounts, saved, remembered, onStart, seats: 2, onSeatsChange: () => {} };
  return act(() => root.render(<BotLevelChoice {...props} />));
}

/**
 * Matches part of the text and takes the first hit in document order, so `text` must be specific
 * enough for the view on screen.
 */
const button = (text: string) =>
  [...document.querySelectorAll("button")].find((each) => each.textContent?.includes(text))!;
const press = (text: string) => act(() => button(text).click());

it("starts immediately at the usual level if there is no saved game", async () => {
  await show([2], null);
  expect(button("Medium").textContent).toContain("Default");
  // With a single seat count there is nothing to choose, so that question is absent.
  expect(document.body.textContent).not.toContain("How many bots");
  await press("Start game");
  expect(onStart).toHaveBeenCalledWith({ kind: "new", level: "medium", seats: 2 });
});

it("asks before it replaces a saved game, and names that game", async () => {
  const saved = { level: "easy", key: "k".repeat(36), seq: 4 } as const;
  await show([2, 3], saved, "expert");
  expect(button("Expert").textContent).toContain("Last choice");
  await press("New game (Expert bot)");
  // The first press opens the confirmation and reports nothing yet.
  expect(onStart).not.toHaveBeenCalled();
  expect(document.activeElement).toBe(button("Back"));
  await press("Back");
  expect(document.activeElement).toBe(button("New game (Expert bot)"));

  await press("New game (Expert bot)");
  // This short text would also match the start button of the level list, but the confirmation has
  // replaced that list by now.
  await press("New game");
  // The saved level "easy" is left out: the new game takes the chosen level, and the position only
  // tells which save to replace.
  const startOver = { key: saved.key, seq: 4 };
  expect(onStart).toHaveBeenCalledWith({ kind: "new", level: "expert", seats: 2, startOver });
});

it("continues the saved game", async () => {
  await show([2], { level: "easy", key: "k", seq: 4 });
  await press("Continue (Easy bot)");
  // Continuing reports neither level nor position, just the seats.
  expect(onStart).toHaveBeenCalledWith({ kind: "continue", seats: 2 });
});
