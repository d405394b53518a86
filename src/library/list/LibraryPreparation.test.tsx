// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it } from "vitest";
import { type LibraryProgress, setLibraryProgress } from "@/core/update/libraryProgress";
import { LibraryPreparation } from "./LibraryPreparation";

// Tells React that this environment supports `act`; without the flag, it logs a warning.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

// A total of 0 with full storage gives the text without a bar, while 1 of 3 gives both. In the
// "waiting" case nothing is rendered, so the missing paragraph is compared as "".
it.each<[LibraryProgress, bars: number, line: string]>([
  [{ phase: "waiting", done: 0, total: 0 }, 0, ""],
  [{ phase: "full", done: 0, total: 0 }, 0, "gamesPage.preparation.full"],
  [{ phase: "full", done: 1, total: 3 }, 1, "gamesPage.preparation.full"],
  [{ phase: "preparing", done: 1, total: 3 }, 1, "gamesPage.preparation.hint"],
])("at %j, it shows %i bars and %s", async (progress, bars, line) => {
  // Set before rendering, so the first render already sees this progress.
  setLibraryProgress(progress);
  const place = document.createElement("div");
  await act(async () => createRoot(place).render(<LibraryPreparation />));
  expect(place.querySelectorAll('[role="progressbar"]')).toHaveLength(bars);
  expect(place.querySelector("p:last-child")?.textContent ?? "").toBe(line);
});
