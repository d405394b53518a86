import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, type Store } from "@/core/store";
import type { Alliance, AllianceMember } from "@/domain/alliances";
import {
  type AlliancePending,
  allianceApi,
  allianceErrorKey,
  type MyAlliance,
} from "./allianceApi";
import { hasAlliancePermission } from "./roles";

/** How an action ended: null when it is done, else the text key of why not; undefined: nothing to tell. */
export type AllianceVerdict = string | null | undefined;

/** What is known of the signed-in player's alliance. */
export interface MyAllianceState extends MyAlliance {
  /** The session that it was read for. */
  token: string | null;
  loaded: boolean;
  /** The last read failed; what was read before stays. */
  failed: boolean;
  /** Null until somebody wants them and they have come. */
  members: readonly AllianceMember[] | null;
  membersFailed: boolean;
  /** What waits for an answer, for those who may see it. */
  pending: AlliancePending | null;
  pendingFailed: boolean;
}

/** All screens show it from here: it is asked for once, and they never disagree. */
export interface MyAllianceStore extends Pick<Store<MyAllianceState>, "get" | "subscribe"> {
  /** Reads again; answers whether the alliance came, with its members where they are wanted. */
  refresh(): Promise<boolean>;
  /** Members are read from now on, until the answered function is called. */
  wantMembers(): () => void;
  /** Runs a write and reads what it changed. */
  act(operation: () => Promise<ApiResult>): Promise<AllianceVerdict>;
}

export const NO_ALLIANCE: MyAllianceState = {
  token: null,
  loaded: false,
  failed: false,
  alliance: null,
  invitations: [],
  applications: [],
  members: null,
  membersFailed: false,
  pending: null,
  pendingFailed: false,
};

export const myAlliance = createMyAlliance(allianceApi, sessionToken);

export function createMyAlliance(
  api: Pick<typeof allianceApi, "mine" | "members" | "pending">,
  session: Pick<typeof sessionToken, "get" | "subscribe">,
): MyAllianceStore {
  const store = createStore(NO_ALLIANCE);
  const reads = createAnswerOrder();
  let wanting = 0;
  /** Counts how often the player's alliance, role or permissions have changed. */
  let epoch = 0;

  session.subscribe(() => store.set(NO_ALLIANCE));

  const stateOf = (token: string | null) => {
    const held = store.get();
    return held.token === token ? held : { ...NO_ALLIANCE, token };
  };

  function receive(token: string, answer: MyAlliance): void {
    const before = stateOf(token);
    if (identityOf(before.alliance) !== identityOf(answer.alliance)) epoch += 1;
    const isSame = before.alliance?.id === answer.alliance?.id;
    store.set({
      ...(isSame ? before : { ...NO_ALLIANCE, token }),
      alliance: answer.alliance ?? null,
      invitations: answer.invitations ?? [],
      applications: answer.applications ?? [],
      ...(!maySeePending(answer.alliance) && { pending: null, pendingFailed: false }),
      loaded: true,
      failed: false,
    });
  }

  async function refresh(): Promise<boolean> {
    const token = session.get();
    if (token === null) return false;
    const isNews = reads.ask();
    const isCurrent = (ok: boolean) => isNews(ok) && token === session.get();
    const { ok, data } = await api.mine();
    const answered = ok && data !== null;
    if (!isCurrent(answered)) return false;
    if (!answered) {
      store.set({ ...stateOf(token), failed: true });
      return false;
    }
    receive(token, data);
    const { alliance } = data;
    if (!alliance) return true;
    // Lists of what waits tell of their own failure.
    const [hasMembers] = await Promise.all([
      wanting === 0 || readMembers(alliance.id, isCurrent),
      maySeePending(alliance) && readPending(alliance.id, isCurrent),
    ]);
    return hasMembers;
  }

  async function readMembers(id: string, isCurrent: (ok: boolean) => boolean): Promise<boolean> {
    const { ok, data } = await api.members(id);
    const members = (ok && data?.members) || null;
    if (!isCurrent(members !== null)) return false;
    const held = store.get();
    store.set({
      ...held,
      members: members ?? held.members ?? [],
      membersFailed: members === null,
    });
    return members !== null;
  }

  async function readPending(id: string, isCurrent: (ok: boolean) => boolean): Promise<void> {
    const { ok, data } = await api.pending(id);
    if (!isCurrent(ok)) return;
    store.set({ ...store.get(), pending: ok ? data : null, pendingFailed: !ok });
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    refresh,
    wantMembers() {
      wanting += 1;
      return () => {
        wanting -= 1;
      };
    },
    async act(operation) {
      const token = session.get();
      if (token === null) return undefined;
      const began = { epoch, id: stateOf(token).alliance?.id };
      const { ok, data } = await operation();
      if (token !== session.get()) return undefined;
      // What was read until now does not know of it.
      reads.renew();
      const read = refresh();
      if (!ok) return epoch === began.epoch ? allianceErrorKey(data) : undefined;
      // The server has said that it is done, even if nothing can be read just now.
      await read;
      const isSame = token === session.get() && stateOf(token).alliance?.id === began.id;
      return isSame ? null : undefined;
    },
  };
}

/** What badges say of it. */
export interface AllianceCounts {
  /** Those that the player may decide about. */
  allianceApplications: number;
  inAlliance: boolean;
}

export function allianceCounts({ alliance, pending, failed }: MyAllianceState): AllianceCounts {
  const mayDecide = hasAlliancePermission(alliance, "review_requests");
  return {
    allianceApplications: !failed && mayDecide ? (pending?.requests.length ?? 0) : 0,
    inAlliance: !failed && alliance !== null,
  };
}

/** Whoever decides about applications sees them, and whoever runs the alliance. */
function maySeePending(alliance: Alliance | null): boolean {
  return (
    hasAlliancePermission(alliance, "view_admin") ||
    hasAlliancePermission(alliance, "review_requests")
  );
}

function identityOf(alliance: Alliance | null): string | null {
  return alliance && JSON.stringify([alliance.id, alliance.viewer]);
}
