import { createContext, useContext } from "react";
import type { ChatRoomKey } from "@/navigation/guestGate";

export type OpenChatDrawer = (room?: ChatRoomKey) => void;

/** The frame hands down how its chat drawer opens; without a frame a press does nothing. */
export const OpenChatDrawerContext = createContext<OpenChatDrawer>(() => {});

/** Opens the chat drawer over any screen: on the global room, unless another one is named. */
export function useOpenChatDrawer(): OpenChatDrawer {
  return useContext(OpenChatDrawerContext);
}
