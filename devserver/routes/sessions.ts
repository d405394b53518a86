/*
 * Lists a player's sessions and ends one of them, all but the current one, or all including the
 * current one. The three calls that end sessions share one function and differ only in the test
 * that they pass to it.
 */
import { createAccounts, type Session, sessionsOf } from "../accounts";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/** The devices on which a player is signed in. */
export default function sessions(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);

  function end(call: Call, chosen: (session: Session) => boolean) {
    // Only the caller's own sessions are searched. The filtered list is a separate array, so
    // ending sessions can't disturb the loop over it.
    const ended = sessionsOf(accounts, signedIn(call).account).filter(chosen);
    for (const session of ended) platform.endSession(session);
    return { count: ended.length };
  }

  return {
    calls: {
      "GET /me/sessions": (call) => {
        const current = signedIn(call);
        const all = sessionsOf(accounts, current.account);
        return { sessions: all.map((session) => rowOf(session, current)) };
      },
      "DELETE /me/sessions/:id": (call) => {
        // The id of another player's session matches nothing, so it gets the same 404 as an id
        // that doesn't exist.
        const answer = end(call, ({ id }) => id === call.params.id);
        return answer.count ? answer : refuse(404, { message: "sessions.errors.notFound" });
      },
      "POST /me/sessions/revoke-others": (call) => end(call, (other) => other !== call.session),
      "DELETE /me/sessions": (call) => end(call, () => true),
    },
  };
}

/**
 * The session's identity, not its device, decides which row is current, since two sessions can
 * have the same platform and label.
 */
function rowOf(session: Session, current: Session) {
  return {
    id: session.id,
    platform: session.device.platform,
    platformKey: `sessions.platform.${session.device.platform}`,
    label: session.device.label,
    lastUsedAt: session.lastUsedAt,
    createdAt: session.createdAt,
    current: session === current,
  };
}
