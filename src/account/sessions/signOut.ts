import { type Clock, systemClock } from "@/core/clock";
import { apiRequest, NO_ANSWER } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { endPush, resumePush } from "@/push/latePush";
import { haptics } from "@/ui/foundations/haptics";
import { sessionsApi } from "./sessionsApi";

/** Dependencies, so that tests can replace them. */
export interface SignOutWorld {
  request: typeof apiRequest;
  token: Pick<typeof sessionToken, "get" | "clear">;
  revokeAll: typeof sessionsApi.revokeAll;
  clock: Clock;
  /** Has a short timeout. */
  endPush: typeof endPush;
  resumePush: typeof resumePush;
}

const browser: SignOutWorld = {
  request: apiRequest,
  token: sessionToken,
  revokeAll: sessionsApi.revokeAll,
  clock: systemClock,
  endPush,
  resumePush,
};

/** Maximum time to wait for the server. */
const PATIENCE_MS = 4000;

/**
 * Ends the session on this device, even if the server doesn't answer. Returns false if another
 * session has started meanwhile.
 */
export async function signOut(world: SignOutWorld = browser): Promise<boolean> {
  const { request, token, clock } = world;
  const held = token.get();
  if (held === null) return true;
  const patientUntil = clock.now() + PATIENCE_MS;
  await Promise.all([world.endPush(), leavePresence(request)]);
  if (token.get() !== held) return false;
  // `keepalive` lets the request continue after the timeout.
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

/** Ends all sessions of the player. Returns their number, or null on failure. */
export async function signOutEverywhere({
  request,
  token,
  revokeAll,
  endPush,
  resumePush,
}: SignOutWorld = browser): Promise<number | null> {
  const held = token.get();
  if (held === null) return null;
  await Promise.all([endPush(), leavePresence(request)]);
  if (token.get() !== held) return null;
  const result = await revokeAll();
  if (token.get() !== held) return null;
  if (!result.ok) {
    resumePush();
    return null;
  }
  token.clear("revoked");
  haptics.fire("success");
  return result.data?.count ?? 0;
}

/** Updates the online status for friends. Errors are ignored. */
async function leavePresence(request: SignOutWorld["request"]): Promise<void> {
  await request("/me/presence", { method: "DELETE", timeoutMs: PATIENCE_MS });
}
