import { useCallback } from "react";
import { copyText } from "@/ui/buttons/copyText";
import { useToast } from "./useToast";

/** Copies a text, tells the player how it went and answers whether it did. */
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
