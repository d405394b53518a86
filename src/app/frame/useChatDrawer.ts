import { useCallback, useEffect, useMemo, useState } from "react";
import { fieldsOf } from "@/core/reading";
import type { ChatRoomKey } from "@/navigation/guestGate";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppHistory, useAppLocation } from "@/navigation/router";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import type { ChatDrawerState } from "@/social/chat/chatDrawer";

export interface FramedChat extends ChatDrawerState {
  /** The drawer was opened in this session and stays mounted. */
  isKept: boolean;
  room: ChatRoomKey;
  /** Messages received in each room while it wasn't visible. */
  unreadIn: Readonly<Record<ChatRoomKey, number>>;
  onNews(room: ChatRoomKey): void;
  /** All messages of a room have been read. */
  onRead(room: ChatRoomKey): void;
}

interface DrawerState {
  isOpen: boolean;
  room: ChatRoomKey;
  unreadIn: FramedChat["unreadIn"];
  /** The session in which it was opened; null for guests. */
  owner: string | null | undefined;
}

const CLOSED: DrawerState = {
  isOpen: false,
  room: "global",
  unreadIn: { global: 0, alliance: 0 },
  owner: undefined,
};

/** State of the chat drawer. */
export function useChatDrawer(token: string | null): FramedChat {
  const history = useAppHistory();
  const location = useAppLocation();
  const signIn = useSignInRedirect();
  const [{ isOpen, room, unreadIn, owner }, setState] = useState(CLOSED);

  const open = useCallback(
    (wanted?: ChatRoomKey) => {
      if (token === null && wanted === "alliance") {
        const here = addressOf(history.current().location);
        return signIn(here, { reason: "social", openChat: "alliance" });
      }
      setState((held) => {
        // A new session starts with default values.
        const { room: last, unreadIn: unread } = held.owner === token ? held : CLOSED;
        const shown = wanted ?? last;
        return { isOpen: true, room: shown, unreadIn: { ...unread, [shown]: 0 }, owner: token };
      });
    },
    [token, history, signIn],
  );
  const close = useCallback(() => setState((held) => ({ ...held, isOpen: false })), []);
  const onNews = useCallback(
    (from: ChatRoomKey) =>
      setState((held) => {
        if (held.isOpen && held.room === from) return held;
        return { ...held, unreadIn: { ...held.unreadIn, [from]: held.unreadIn[from] + 1 } };
      }),
    [],
  );
  const onRead = useCallback(
    (from: ChatRoomKey) =>
      setState((held) =>
        held.unreadIn[from] === 0 ? held : { ...held, unreadIn: { ...held.unreadIn, [from]: 0 } },
      ),
    [],
  );

  const { pathname } = location;
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes the drawer when the screen changes.
  useEffect(() => close, [pathname, close]);

  // Opens the room again after signing in from it.
  const wanted = token === null ? null : fieldsOf(location.state).openChat;
  useEffect(() => {
    if (!wanted) return;
    open(wanted === "alliance" ? "alliance" : "global");
    history.replace(addressOf(location), null);
  }, [wanted, open, history, location]);

  const isKept = isOpen || owner === token;
  return useMemo(() => {
    const counts = isKept ? unreadIn : CLOSED.unreadIn;
    const unread = counts.global + counts.alliance;
    return { isOpen, room, unread, unreadIn: counts, isKept, open, close, onNews, onRead };
  }, [isOpen, room, unreadIn, isKept, open, close, onNews, onRead]);
}
