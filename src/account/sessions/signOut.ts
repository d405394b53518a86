import { type Clock, systemClock } from "@/core/clock";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { endPush } from "@/push/latePush";
import { haptics } from "@/ui/foundations/haptics";
import { sessionsApi } from "./sessionsApi";

/** What signing out touches outside itself. */
export interface SignOutWorld {
  request: typeof apiRequest;
  token: Pick<typeof sessionToken, "get" | "clear">;
  revokeAll: typeof sessionsApi.revokeAll;
  clock: Clock;
  /** Waits for nobody for long. */
  endPush: typeof endPush;
}

const browser: SignOutWorld = {
  request: apiRequest,
  token: sessionToken,
  revokeAll: sessionsApi.revokeAll,
  clock: systemClock,
  endPush,
};

/** How long a player who wants to leave is kept waiting for a server that does not answer. */
const PATIENCE_MS = 4000;
const NO_ANSWER = { ok: false, status: 0 };

/**
 * Ends this session. Without an answer from the server the device forgets it all the same. Answers
 * whether nobody is signed in here any more: meanwhile another session may have begun.
 */
export async function signOut(world: SignOutWorld = browser): Promise<boolean> {
  const { request, token, clock } = world;
  const held = token.get();
  if (held === null) return true;
  const patientUntil = clock.now() + PATIENCE_MS;
  await Promise.all([world.endPush(), leavePresence(request)]);
  if (token.get() !== held) return false;
  // The request goes on for as long as it can; the player doesn't wait for it any longer.
  const logout = request("/auth/logout", { method: "POST", keepalive: true });
  const tooLate = new Promise<typeof NO_ANSWER>((resolve) =>
    clock.after(patientUntil - clock.now(), () => resolve(NO_ANSWER)),
  );
  const { ok, status } = await Promise.race([logout, tooLate]);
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
  endPush,
}: SignOutWorld = browser): Promise<number | null> {
  const held = token.get();
  if (held === null) return null;
  await Promise.all([endPush(), leavePresence(request)]);
  if (token.get() !== held) return null;
  const result = await revokeAll();
  if (!result.ok || token.get() !== held) return null;
  token.clear("revoked");
  haptics.fire("success");
  return result.data?.count ?? 0;
}

/** Friends see the player go at once; that it fails is no reason to stay. */
async function leavePresence(request: SignOutWorld["request"]): Promise<void> {
  await request("/me/presence", { method: "DELETE", timeoutMs: PATIENCE_MS });
}
