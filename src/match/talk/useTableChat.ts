/*
 * Ties one table chat to a component: an effect opens it, its store supplies the returned view,
 * and the cleanup leaves it when the match, the player or the lease changes. Until the effect has
 * run, `NO_CHAT` supplies the loading view and the actions do nothing. Messages from the player's
 * own channel are passed into the same chat, which skips ids it has already taken.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useUserChannel } from "@/account/useMe";
import { isRecord } from "@/core/isRecord";
import type { ChannelLease } from "@/core/realtime/lease";
import { useLiveFallback } from "@/core/realtime/useLiveFallback";
import type { ApiResult } from "@/core/requests/request";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { safeLocaleKey } from "@/i18n/texts";
import { readLine } from "@/social/chat/chatMessages";
import { onFriendsChanged } from "@/social/friends/friends";
import { useToast } from "@/ui/toasts/useToast";
import { EMPTY_CHAT, openTableChat, type TableChat, type TableChatView } from "./tableChat";

export interface Conversation extends TableChatView {
  /** Resolves with whether the message was accepted. If not, a toast has told the player why. */
  send(kind: string, body: string): Promise<boolean>;
  dismiss(noticeId: string): void;
  retry(): void;
}

const NO_CHAT = createStore(EMPTY_CHAT);

/** Polling interval while the player's own channel is disconnected. */
const CHECK_MS = 60_000;
const TOO_MANY = 429;

export function useTableChat(matchId: string, myId: string, echo: ChannelLease): Conversation {
  const notify = useToast();
  const [chat, setChat] = useState<TableChat | null>(null);
  const view = useStore(chat?.view ?? NO_CHAT);
  // Sees the chat of the latest render, so the subscription below can stay in place while chats
  // change.
  const reload = useEffectEvent(() => void chat?.reload());
  const refuse = useEffectEvent((kind: string, answer: ApiResult) =>
    notify({
      messageKey: refusalKey(answer),
      icon: kind === "sticker" ? "emoji" : "send",
      tone: "danger",
    }),
  );

  useEffect(() => {
    const opened = openTableChat({
      matchId,
      myId,
      echo,
      onRefused: (kind, answer) => refuse(kind, answer),
    });
    setChat(opened);
    return () => opened.leave();
  }, [matchId, myId, echo]);
  // A reload also replaces the list of hidden authors, so messages of newly hidden ones disappear.
  useEffect(() => onFriendsChanged(() => reload()), []);
  useLiveFallback(echo, () => void chat?.reload());
  useUserChannel(
    chat !== null,
    (channel) =>
      channel.listen(".chat.message", (news) => {
        const line = readLine(news);
        // The player's own channel may carry lines of other conversations. For match 7, only those
        // marked `match.7` belong here.
        if (line?.channel === `match.${matchId}`) chat?.take(line);
      }),
    () => void chat?.reload(),
    CHECK_MS,
  );

  return {
    ...view,
    // Resolves with false while no chat is open, without a toast.
    send: async (kind, body) => (await chat?.send(kind, body)) ?? false,
    dismiss: (noticeId) => chat?.dismiss(noticeId),
    retry: () => void chat?.reload(),
  };
}

function refusalKey({ status, data }: ApiResult): string {
  // Checked first, so a throttled player sees this text whatever message the answer contains.
  if (status === TOO_MANY) return "chat.throttled";
  return safeLocaleKey(isRecord(data) && data.message, "chat.sendFailed");
}
