import { createContext, useContext } from "react";
import type { NavigationAction } from "@/account/navigation/memoryHistory";

/** How the player came to the screen on show. */
export const NavigationActionContext = createContext<NavigationAction>("POP");

export function useNavigationAction(): NavigationAction {
  return useContext(NavigationActionContext);
}
