/*
 * Checks regularly who is online and gives each caller its own memory of the people it has met, so
 * two habits can approach the same person.
 */
import { type Account, createAccounts } from "../accounts";
import type { Platform } from "../routeGroup";
import type { Regular } from "./regulars";

const LOOK_AROUND_MS = 4000;

/** Calls `approach` once for each person online who fits, after a delay. */
export function approachNewcomers(
  self: Regular,
  platform: Platform,
  {
    fits,
    after,
    approach,
  }: {
    fits: (one: Account) => boolean;
    after: number;
    approach: (one: Account) => void;
  },
): void {
  const accounts = platform.part(createAccounts);
  const met = new Set<Account>();
  self.every(LOOK_AROUND_MS, () => {
    const newcomer = [...accounts.byPublicId.values()].find(
      (one) => one.online && one.nameChosen && !one.automatic && !met.has(one) && fits(one),
    );
    if (!newcomer) return;
    // Remembered before the delay. With 8 seconds to wait and a round every 4, the same person
    // would be picked again.
    met.add(newcomer);
    self.after(after, () => approach(newcomer));
  });
}
