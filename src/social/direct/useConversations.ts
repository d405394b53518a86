/*
 * Keeps the conversation list current by fetching it whole each time. Mounting, friend changes,
 * direct-message events and the channel hook's poll callback all lead to the same `reload`, and an
 * answer order decides which of several overlapping responses may be applied.
 */
import { useCallback, useEffect, useState } from "react";
import { useUserChannel } from "@/account/useMe";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ChatMessage } from "../chat/chatMessages";
import { onFriendsChanged } from "../friends/friends";
import { type DirectConversation, dmApi } from "./directMessages";

const POLL_MS = 8_000;
const CHECK_MS = 15_000;

interface ConversationsState {
  conversations: readonly DirectConversation[];
  loading: boolean;
  failed: boolean;
}

/** The player's conversations, newest first, updated live. */
export function useConversations(): ConversationsState & { reload(): void } {
  const [state, setState] = useState<ConversationsState>({
    conversations: [],
    loading: true,
    failed: false,
  });
  const [order] = useState(createAnswerOrder);
  const reload = useCallback(async () => {
    const isUsable = order.begin();
    const { ok, data } = await dmApi.conversations();
    if (!isUsable(ok)) return;
    // A failed request keeps the list that is already there, and counts as `failed` only if that
    // list is empty.
    setState(({ conversations }) => ({
      conversations: ok ? (data?.conversations ?? []) : conversations,
      loading: false,
      failed: !ok && conversations.length === 0,
    }));
  }, [order]);

  useEffect(() => {
    void reload();
    return onFriendsChanged(() => void reload());
  }, [reload]);
  useUserChannel(
    true,
    (channel) => {
      // An event only triggers a new fetch, so unread counts and order come from the server.
      // Events of other channels are ignored.
      const hear = ({ channel: from }: Pick<ChatMessage, "channel">) => {
        if (from?.startsWith("dm.")) void reload();
      };
      channel.listen(".chat.message", hear).listen(".chat.removed", hear);
    },
    () => void reload(),
    POLL_MS,
    CHECK_MS,
  );
  return { ...state, reload: () => void reload() };
}
