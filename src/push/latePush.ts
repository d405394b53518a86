import { lateModule } from "@/core/defer/lateModule";
import { sessionToken } from "@/core/session/sessionToken";
import type { OfferContext } from "./pushOffers";

/** Loaded late, so that push messages never delay a screen. */
export const latePush = lateModule(async () => (await import("./push")).push);

/**
 * Offers to turn on push messages after the player has done something that others will answer
 * later, or has pinned a game. Usually shows nothing, because the player has decided already.
 */
export function offerPush(bearer: string | null, context?: OfferContext): void {
  if (bearer !== null) latePush.use((push) => push.offer(bearer, context));
}

/** Turns push messages on again if the player couldn't be signed out. */
export function resumePush(): void {
  latePush.use((push) => push.resume());
}

/** How long signing out waits for push messages to be turned off. */
const PATIENCE_MS = 1500;

/**
 * Turns push messages off before signing out, so that none for this player arrive here any more.
 */
export async function endPush(): Promise<void> {
  const bearer = sessionToken.get();
  // On a slow connection the code may load only after somebody else has signed in.
  const ended = latePush
    .fetch()
    .then((push) => (sessionToken.get() === bearer ? push.disable() : undefined));
  await Promise.race([ended, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))]);
}
