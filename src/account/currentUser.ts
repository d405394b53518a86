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

/** What a read of the current user came to. */
export interface UserRead {
  me: CurrentUser | null;
  /** The HTTP status; 401 when nobody is signed in any more. */
  status: number;
  /** Seconds that the server asks to wait. */
  retryAfter?: number;
}

/** What the store touches outside itself. */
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
 * `peekMe`: the signed-in user when already known. `ensureMe`: the same, read when it is not.
 * `reloadMe`: reads again; `afterChange` when the record was just changed. `freshMe`: reads again
 * when what is held has become old. `endedSessionPublicId`: whose session the server has just
 * ended. `subscribeMe` hears of every change, also of session.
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
      listeners.tell();
      return { status: 401 };
    }
    const isNews = afterChange ? reads.askAnew() : reads.ask();
    const result: ApiResult = await (afterChange ? getFresh(USER_PATH) : getCached(USER_PATH));
    const user = result.ok ? readCurrentUser(result.data) : null;
    if (user && isNews(true) && owner === token.get()) {
      if (user.nameChosen) markRegistered(owner);
      lastSignedIn = { tokenId: tokenId(owner), publicId: user.publicId };
      held = { user, token: owner, at: now() };
      listeners.tell();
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
    /** Answers the HTTP status. */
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

/** The user in the server's answer; null when it is none, such as a hotspot's sign-in page. */
function readCurrentUser(data: unknown): CurrentUser | null {
  if (!isUser(data)) return null;
  const user = data as CurrentUser;
  return { ...user, name: user.name || (user.username ?? "") };
}
