import { lateModule } from "@/core/defer/lateModule";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";

/** How results are told; needed at the end of a game. */
export const reports = lateModule(() => import("./reportResult"));

/** The session that a table's result may be told under; none where nobody has signed up. */
export function reportableToken(): string | null {
  const token = sessionToken.get();
  return registration.isRegistered(token) ? token : null;
}
