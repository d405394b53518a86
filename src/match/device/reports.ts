import { lateModule } from "@/core/defer/lateModule";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";

/** Needed only at the end of a game. */
export const reports = lateModule(() => import("./reportResult"));

/** The session token under which results may be reported; null for guests. */
export function reportableToken(): string | null {
  const token = sessionToken.get();
  return registration.isRegistered(token) ? token : null;
}
