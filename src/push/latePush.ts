import { lateModule } from "@/core/defer/lateModule";
import type { OfferContext } from "./pushOffers";

/** Push messages never delay a screen. */
export const latePush = lateModule(async () => (await import("./push")).push);

/**
 * Offers push messages to this session's player, who has just done something that others answer later,
 * or saved a game. Most often there is nothing to offer.
 */
export function offerPush(bearer: string | null, context?: OfferContext): void {
  if (bearer !== null) latePush.use((push) => push.offer(bearer, context));
}

/** How long somebody who leaves waits for it. */
const PATIENCE_MS = 1500;

/** Ends them with the session: nothing of this player comes to this device any more. */
export async function endPush(): Promise<void> {
  const ended = latePush.fetch().then((push) => push.disable());
  await Promise.race([ended, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))]);
}
