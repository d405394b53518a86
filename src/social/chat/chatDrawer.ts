import { createContext, useContext } from "react";
import type { ChatRoomKey } from "@/navigation/guestGate";

/** Opens the drawer with a room: the one in which everybody talks, unless another is named. */
export type OpenChatDrawer = (room?: ChatRoomKey) => void;

/** The frame gives it to every screen. */
export const OpenChatDrawerContext = createContext<OpenChatDrawer | null>(null);

export interface ChatDrawerState {
  isOpen: boolean;
  /** Messages that came while it was closed. */
  unread: number;
  open: OpenChatDrawer;
  close(): void;
}

/** Null for visitors, and where a bar around the screen already leads to the drawer. */
export const ChatDrawerStateContext = createContext<ChatDrawerState | null>(null);

export function useOpenChatDrawer(): OpenChatDrawer {
  const open = useContext(OpenChatDrawerContext);
  if (!open) throw new Error("useOpenChatDrawer must be used inside OpenChatDrawerContext");
  return open;
}

export function useChatDrawerState(): ChatDrawerState | null {
  return useContext(ChatDrawerStateContext);
}
