import type { Page } from "playwright-core";
import { expect } from "vitest";

export const emptyCells = (page: Page) => page.getByRole("button", { name: /^Row .* empty$/ });

/** The number of marks on the board, or null while there is no board. */
export async function marksOn(page: Page): Promise<number | null> {
  const cells = page.getByRole("button", { name: /^Row \d, column \d:/ });
  const names = await cells.evaluateAll((all) => all.map(({ ariaLabel }) => ariaLabel));
  return names.length === 0 ? null : names.filter((name) => !name?.endsWith("empty")).length;
}

/**
 * Plays a move for the player whose turn it is, and waits until both boards show it. Returns the
 * other player's page.
 */
export async function playTurn(players: readonly [Page, Page], marks: number): Promise<Page> {
  const [one, other] = players;
  // Cells are only enabled for the player whose turn it is.
  const openTo = (page: Page) =>
    page.getByRole("button", { name: /^Row .* empty$/, disabled: false });
  const isOn = async (page: Page) => (await openTo(page).count()) > 0;
  await expect.poll(async () => (await isOn(one)) || (await isOn(other))).toBe(true);
  const [mover, next] = (await isOn(one)) ? [one, other] : [other, one];
  await openTo(mover).first().press("Enter");
  await seeMarks(players, marks);
  return next;
}

export async function seeMarks(players: readonly Page[], marks: number): Promise<void> {
  for (const page of players) await expect.poll(() => marksOn(page)).toBe(marks);
}
