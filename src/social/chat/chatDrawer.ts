import { createContext, useContext } from "react";
import type { ChatRoomKey } from "@/navigation/guestGate";

/** Opens the chat drawer; the default room is the public one. */
export type OpenChatDrawer = (room?: ChatRoomKey) => void;

/** Provided by the application's frame. */
export const OpenChatDrawerContext = createContext<OpenChatDrawer | null>(null);

export interface ChatDrawerState {
  isOpen: boolean;
  /** Messages received while the drawer was closed. */
  unread: number;
  open: OpenChatDrawer;
  close(): void;
}

/** Null for guests, and where the tab bar already has a button for the drawer. */
export const ChatDrawerStateContext = createContext<ChatDrawerState | null>(null);

export function useOpenChatDrawer(): OpenChatDrawer {
  const open = useContext(OpenChatDrawerContext);
  if (!open) throw new Error("useOpenChatDrawer must be used inside OpenChatDrawerContext");
  return open;
}

export function useChatDrawerState(): ChatDrawerState | null {
  return useContext(ChatDrawerStateContext);
}
