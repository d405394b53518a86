import type { Page } from "playwright-core";
import { expect } from "vitest";

/** The boards of others have to load, on a machine that has other work. */
const PATIENT = { timeout: 60_000 };

export const emptyCells = (page: Page) => page.getByRole("button", { name: /^Row .* empty$/ });
export const marksOn = async (page: Page) => 25 - (await emptyCells(page).count());

/** Whoever is on turn plays; both boards then show it. Answers who is next. */
export async function playTurn(players: readonly [Page, Page], marks: number): Promise<Page> {
  const [one, other] = players;
  // Only whoever is on turn has cells that can be pressed.
  const openTo = (page: Page) =>
    page.getByRole("button", { name: /^Row .* empty$/, disabled: false });
  const isOn = async (page: Page) => (await openTo(page).count()) > 0;
  await expect.poll(async () => (await isOn(one)) || (await isOn(other)), PATIENT).toBe(true);
  const [mover, next] = (await isOn(one)) ? [one, other] : [other, one];
  await openTo(mover).first().press("Enter");
  await seeMarks(players, marks);
  return next;
}

export async function seeMarks(players: readonly Page[], marks: number): Promise<void> {
  for (const page of players) await expect.poll(() => marksOn(page), PATIENT).toBe(marks);
}
