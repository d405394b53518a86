import { createContext, useContext } from "react";

/** Opens the drawer with the room in which everybody talks. The frame gives it to every screen. */
export const OpenChatDrawerContext = createContext<(() => void) | null>(null);

export interface ChatDrawerState {
  isOpen: boolean;
  /** Messages that came while it was closed. */
  unread: number;
  open(): void;
  close(): void;
}

/** Null for visitors, and where a bar around the screen already leads to the drawer. */
export const ChatDrawerStateContext = createContext<ChatDrawerState | null>(null);

export function useOpenChatDrawer(): () => void {
  const open = useContext(OpenChatDrawerContext);
  if (!open) throw new Error("useOpenChatDrawer must be used inside OpenChatDrawerContext");
  return open;
}

export function useChatDrawerState(): ChatDrawerState | null {
  return useContext(ChatDrawerStateContext);
}
