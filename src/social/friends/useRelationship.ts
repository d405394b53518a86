import { useEffect, useEffectEvent, useMemo } from "react";
import { useUserChannel } from "@/account/useMe";
import { lateModule } from "@/core/defer/lateModule";
import { fieldsOf } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import type { RelationshipStatus } from "@/domain/people";
import { type FriendAction, friendsApi, onFriendsChanged } from "./friends";
import { keepRelationship, type Relationship } from "./relationship";

const inviterCode = lateModule(() => import("@/account/acquisition/inviterCode"));

const POLL_MS = 8_000;
const CHECK_MS = 15_000;

export interface RelationshipState extends Relationship {
  /**
   * Runs an action, unless another one is running. Returns null on success, the text key of an
   * error, or undefined if nothing was sent.
   */
  act(action: FriendAction): Promise<string | null | undefined>;
}

/**
 * The relationship between the signed-in player and another one, updated live. Pass `known` if other
 * data already contains it; otherwise it is loaded first. Guests have no relationships.
 *
 *     const { status, act } = useRelationship(publicId);
 *     const errorKey = await act(befriending(status));
 */
export function useRelationship(
  publicId: string,
  known: RelationshipStatus | null = null,
): RelationshipState {
  const token = useSessionToken();
  // biome-ignore lint/correctness/useExhaustiveDependencies: starts again for another session.
  const keeper = useMemo(
    () => keepRelationship(publicId, known, friendsApi),
    [publicId, known, token],
  );
  const relationship = useStore(keeper);
  const followed = token !== null && relationship.status !== "self" && !relationship.gone;
  const refresh = () => void keeper.refresh();

  useEffect(() => {
    if (token === null) return;
    if (keeper.get().status === null) void keeper.refresh();
    return onFriendsChanged(() => void keeper.refresh());
  }, [keeper, token]);

  const hearOf = useEffectEvent((player: unknown) => {
    if (fieldsOf(player).publicId === publicId) refresh();
  });
  useUserChannel(
    followed,
    (channel) => {
      for (const event of [".friend.request", ".friend.accepted"]) {
        channel.listen(event, (news) => hearOf(fieldsOf(news).user));
      }
      channel.listen(".friend.removed", hearOf);
    },
    refresh,
    POLL_MS,
    CHECK_MS,
  );

  return {
    ...relationship,
    async act(action) {
      const errorKey = await keeper.act(action);
      if (errorKey === null && FRIENDLY.includes(action)) {
        // The home screen then no longer suggests this friend.
        inviterCode.use((code) => code.dropInviterCodeIf(sessionToken.get(), publicId));
      }
      return errorKey;
    },
  };
}

const FRIENDLY: readonly FriendAction[] = ["request", "accept"];

/** Returns the action that makes two players friends. */
export function befriending(status: RelationshipStatus | null): FriendAction {
  return status === "pending_in" ? "accept" : "request";
}
