import { createContext, useContext } from "react";
import type { ToastItem } from "./toastQueue";

export type PushToast = (item: ToastItem) => void;

/** Without a provider, toasts are ignored. */
export const ToastContext = createContext<PushToast>(() => {});

/** Returns the function that shows a toast. It is stable. */
export function useToast(): PushToast {
  return useContext(ToastContext);
}
