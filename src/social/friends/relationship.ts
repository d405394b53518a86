import { oneOf } from "@/core/checks";
import { fieldsOf, or } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import { type PlayerCard, type RelationshipStatus, readPlayer } from "@/domain/people";
import { type FriendAction, friendsErrorKey } from "./friends";

/** The relationship between the signed-in player and another one. */
export interface Relationship {
  /** Null until loaded. */
  status: RelationshipStatus | null;
  /** Null until loaded. */
  player: PlayerCard | null;
  /** There is no player with this id any more. */
  gone: boolean;
  /** An action is running. */
  busy: boolean;
}

export interface RelationshipKeeper extends Pick<Store<Relationship>, "get" | "subscribe"> {
  refresh(): Promise<void>;
  /**
   * Runs an action, unless another one is running. Returns null on success, the text key of an
   * error, or undefined if nothing was sent.
   */
  act(action: FriendAction): Promise<string | null | undefined>;
}

type Calls = Record<FriendAction | "relationship", (publicId: string) => Promise<ApiResult>>;

/** Keeps a relationship up to date. Outdated answers are ignored. */
export function keepRelationship(
  publicId: string,
  known: RelationshipStatus | null,
  calls: Calls,
): RelationshipKeeper {
  const held = createStore<Relationship>({ status: known, player: null, gone: false, busy: false });
  const reads = createAnswerOrder();
  return {
    ...held,
    async refresh() {
      if (held.get().busy) return;
      const isUsable = reads.begin();
      const { ok, status, data } = await calls.relationship(publicId);
      if (!isUsable(ok)) return;
      if (ok) patchStore(held, { ...readRelationship(data, held.get()), gone: false });
      else if (status === 404) patchStore(held, { gone: true });
    },
    async act(action) {
      if (held.get().busy) return undefined;
      patchStore(held, { busy: true });
      // Discards running reads, which may contain the earlier relationship.
      reads.outdateAll();
      const { ok, data } = await calls[action](publicId);
      patchStore(held, { ...(ok && readRelationship(data, held.get())), busy: false });
      return ok ? null : friendsErrorKey(data);
    },
  };
}

export const readStatus = or(
  oneOf("self", "none", "pending_in", "pending_out", "friends", "blocked"),
  null,
);

function readRelationship(
  data: unknown,
  { status, player }: Relationship,
): Pick<Relationship, "status" | "player"> {
  const received = fieldsOf(data);
  return {
    status: readStatus(received.status) ?? status,
    player: readPlayer(received.user) ?? player,
  };
}
