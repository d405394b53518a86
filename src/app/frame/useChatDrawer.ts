import { useCallback, useEffect, useMemo, useState } from "react";
import { isRecord } from "@/core/isRecord";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppHistory, useAppLocation } from "@/navigation/router";
import type { ChatDrawerState } from "@/social/chat/chatDrawer";

export interface FramedChat extends ChatDrawerState {
  /** It was opened in this session, and goes on behind the screens. */
  isKept: boolean;
  onNews(): void;
}

/** The chat drawer of the frame, which opens beside every screen. */
export function useChatDrawer(token: string | null): FramedChat {
  const history = useAppHistory();
  const location = useAppLocation();
  const [{ isOpen, unread, owner }, setState] = useState<{
    isOpen: boolean;
    unread: number;
    /** The session in which it was opened; null: a visitor's. */
    owner: string | null | undefined;
  }>({ isOpen: false, unread: 0, owner: undefined });
  const open = useCallback(() => setState({ isOpen: true, unread: 0, owner: token }), [token]);
  const close = useCallback(() => setState((held) => ({ ...held, isOpen: false })), []);
  const onNews = useCallback(
    () => setState((held) => (held.isOpen ? held : { ...held, unread: held.unread + 1 })),
    [],
  );

  // Whatever leads on from the drawer leads out of it.
  const { pathname } = location;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it ends with the screen.
  useEffect(() => close, [pathname, close]);

  // Whoever signed in to talk is back in the room.
  const wanted = token !== null && isRecord(location.state) && Boolean(location.state.openChat);
  useEffect(() => {
    if (!wanted) return;
    open();
    history.replace(addressOf(location), null);
  }, [wanted, open, history, location]);

  const isKept = isOpen || owner === token;
  return useMemo(
    () => ({ isOpen, unread: isKept ? unread : 0, isKept, open, close, onNews }),
    [isOpen, unread, isKept, open, close, onNews],
  );
}
