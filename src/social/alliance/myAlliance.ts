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

/**
 * Result of an action: null on success, otherwise the text key of the error. Undefined: nothing to
 * report.
 */
export type AllianceVerdict = string | null | undefined;

export interface MyAllianceState extends MyAlliance {
  /** The session to which the data belongs. */
  token: string | null;
  loaded: boolean;
  /** The last request failed; earlier data is kept. */
  failed: boolean;
  /** Null until requested and loaded. */
  members: readonly AllianceMember[] | null;
  membersFailed: boolean;
  /** The alliance was read again without its members. */
  membersOutdated: boolean;
  /** Pending invitations and applications, for members who can see them. */
  pending: AlliancePending | null;
  pendingFailed: boolean;
}

/** Shared by all screens, so that data is loaded once and is the same everywhere. */
export interface MyAllianceStore extends Pick<Store<MyAllianceState>, "get" | "subscribe"> {
  /** Reloads. Returns whether the alliance was loaded, and its members if they are wanted. */
  refresh(): Promise<boolean>;
  /** Loads the members from now on, until the returned function is called. */
  wantMembers(): () => void;
  /** Runs a request that changes the alliance, and reloads what it changed. */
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
  membersOutdated: false,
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
  /** Incremented when the player's alliance, role or permissions change. */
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
      membersOutdated: wanting === 0,
      ...(!maySeePending(answer.alliance) && { pending: null, pendingFailed: false }),
      loaded: true,
      failed: false,
    });
  }

  async function refresh(): Promise<boolean> {
    const token = session.get();
    if (token === null) return false;
    const isUsable = reads.begin();
    const isCurrent = (ok: boolean) => isUsable(ok) && token === session.get();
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
    // Errors of the pending lists are reported separately.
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
      // Discards running reads, which don't include the change.
      reads.outdateAll();
      const read = refresh();
      if (!ok) return epoch === began.epoch ? allianceErrorKey(data) : undefined;
      // The change has succeeded, even if reloading fails.
      await read;
      const isSame = token === session.get() && stateOf(token).alliance?.id === began.id;
      return isSame ? null : undefined;
    },
  };
}

/** Numbers for badges. */
export interface AllianceCounts {
  /** Applications that the player can decide on. */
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

/** Members who decide on applications or manage the alliance. */
function maySeePending(alliance: Alliance | null): boolean {
  return (
    hasAlliancePermission(alliance, "view_admin") ||
    hasAlliancePermission(alliance, "review_requests")
  );
}

function identityOf(alliance: Alliance | null): string | null {
  return alliance && JSON.stringify([alliance.id, alliance.viewer]);
}
