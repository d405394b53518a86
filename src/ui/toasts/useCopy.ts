import { useCallback } from "react";
import { copyText } from "@/ui/buttons/copyText";
import { useToast } from "./useToast";

/** Copies a text and shows a toast with the result. Returns whether it worked. */
export function useCopy(): (text: string) => Promise<boolean> {
  const pushToast = useToast();
  return useCallback(
    async (text) => {
      const copied = await copyText(text);
      pushToast({
        icon: "copy",
        messageKey: copied ? "common.copy.done" : "common.copy.failed",
        tone: copied ? "success" : "danger",
      });
      return copied;
    },
    [pushToast],
  );
}
