import { apiRequest } from "@/core/request";
import { sessionToken } from "@/core/sessionToken";
import { haptics } from "@/ui/foundations/haptics";
import { sessionsApi } from "./sessionsApi";

/** What signing out touches outside itself. */
export interface SignOutWorld {
  request: typeof apiRequest;
  token: Pick<typeof sessionToken, "get" | "clear">;
  revokeAll: typeof sessionsApi.revokeAll;
}

const browser: SignOutWorld = {
  request: apiRequest,
  token: sessionToken,
  revokeAll: sessionsApi.revokeAll,
};

/**
 * Ends this session. Without an answer from the server the device forgets it all the same. Answers
 * whether nobody is signed in here any more: meanwhile another session may have begun.
 */
export async function signOut({ request, token }: SignOutWorld = browser): Promise<boolean> {
  const held = token.get();
  if (held === null) return true;
  await leavePresence(request);
  if (token.get() !== held) return false;
  const { ok, status } = await request("/auth/logout", { method: "POST" });
  if (token.get() === held) {
    token.clear(ok || status === 401 ? "revoked" : "local");
    haptics.fire("success");
  }
  return token.get() === null;
}

/** Ends every session of the player; answers how many there were, or null when it did not work. */
export async function signOutEverywhere({
  request,
  token,
  revokeAll,
}: SignOutWorld = browser): Promise<number | null> {
  const held = token.get();
  if (held === null) return null;
  await leavePresence(request);
  if (token.get() !== held) return null;
  const result = await revokeAll();
  if (!result.ok || token.get() !== held) return null;
  token.clear("revoked");
  haptics.fire("success");
  return result.data?.count ?? 0;
}

/** Friends see the player go at once; that it fails is no reason to stay. */
async function leavePresence(request: SignOutWorld["request"]): Promise<void> {
  await request("/me/presence", { method: "DELETE" });
}
