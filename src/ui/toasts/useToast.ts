import { createContext, useContext } from "react";
import type { ToastItem } from "./toastQueue";

export type PushToast = (item: ToastItem) => void;

/** Outside a provider a toast is silently dropped. */
export const ToastContext = createContext<PushToast>(() => {});

/** The function that shows a toast; the same one for as long as the provider lives. */
export function useToast(): PushToast {
  return useContext(ToastContext);
}
