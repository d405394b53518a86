import { fields, isText } from "@/core/checks";
import { systemClock } from "@/core/clock";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { getCached, getFresh, type ReadCache } from "@/core/requests/readCache";
import type { ReadOutcome } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { createListeners } from "@/core/store";
import type { CurrentUser } from "@/domain/people";

export interface UserRead {
  me: CurrentUser | null;
  /** HTTP status; 401 if the session has ended. */
  status: number;
  /** Seconds to wait, if the server asks for it. */
  retryAfter?: number;
}

/** Dependencies, so that tests can replace them. */
export interface UserWorld extends Pick<ReadCache, "getCached" | "getFresh"> {
  token: Pick<typeof sessionToken, "get" | "subscribe" | "endedSession">;
  markRegistered(token: string): void;
  now(): number;
}

const store = createUserStore({
  getCached,
  getFresh,
  token: sessionToken,
  markRegistered: registration.mark,
  now: systemClock.now,
});

/**
 * `peekMe` returns the signed-in user if known. `ensureMe` loads it if not. `reloadMe` reloads it;
 * pass `afterChange` after changing the account. `freshMe` reloads if the data is old.
 * `endedSessionPublicId` is the player whose session the server has just ended. `subscribeMe`
 * reports every change, also of the session.
 */
export const { peekMe, ensureMe, reloadMe, freshMe, endedSessionPublicId, subscribeMe } = store;

const USER_PATH = "/user";
const FRESH_MS = 30_000;

export function createUserStore({ getCached, getFresh, token, markRegistered, now }: UserWorld) {
  let held: { user: CurrentUser; token: string; at: number } | null = null;
  let lastSignedIn: { tokenId: string | null; publicId: string } | null = null;
  const reads = createAnswerOrder();
  const listeners = createListeners();

  const peekMe = () => (held && held.token === token.get() ? held.user : null);

  async function read(afterChange: boolean): Promise<Omit<UserRead, "me">> {
    const owner = token.get();
    if (owner === null) {
      held = null;
      listeners.notify();
      return { status: 401 };
    }
    const isUsable = afterChange ? reads.beginNew() : reads.begin();
    const result: ApiResult = await (afterChange ? getFresh(USER_PATH) : getCached(USER_PATH));
    const user = result.ok ? readCurrentUser(result.data) : null;
    if (user && isUsable(true) && owner === token.get()) {
      if (user.nameChosen) markRegistered(owner);
      lastSignedIn = { tokenId: tokenId(owner), publicId: user.publicId };
      held = { user, token: owner, at: now() };
      listeners.notify();
    }
    const { status, retryAfter } = result;
    return { status, ...(retryAfter !== undefined && { retryAfter }) };
  }

  return {
    peekMe,
    async ensureMe(): Promise<UserRead> {
      const known = peekMe();
      if (known) return { me: known, status: 200 };
      const owner = token.get();
      const answer = await read(false);
      return { me: owner === token.get() ? peekMe() : null, ...answer };
    },
    /** Returns the HTTP status. */
    reloadMe: async ({ afterChange = false } = {}) => (await read(afterChange)).status,
    async freshMe(): Promise<ReadOutcome<CurrentUser>> {
      const known = peekMe();
      if (known && now() - held!.at < FRESH_MS) return { ok: true, value: known };
      const answer = await read(false);
      const me = peekMe();
      if (answer.status !== 200) return { ok: false, ...answer };
      return me ? { ok: true, value: me } : { ok: false, status: 0 };
    },
    endedSessionPublicId(): string | null {
      const ended = token.endedSession();
      return ended !== null && lastSignedIn?.tokenId === ended ? lastSignedIn.publicId : null;
    },
    subscribeMe(listener: () => void): () => void {
      const stops = [listeners.add(listener), token.subscribe(listener)];
      return () => {
        for (const stop of stops) stop();
      };
    },
  };
}

const isUser = fields({ publicId: isText });

/** Returns null if the answer isn't a user, for example a Wi-Fi login page. */
function readCurrentUser(data: unknown): CurrentUser | null {
  if (!isUser(data)) return null;
  const user = data as CurrentUser;
  return { ...user, name: user.name || (user.username ?? "") };
}
