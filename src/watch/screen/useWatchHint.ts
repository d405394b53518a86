import { useEffect } from "react";
import { localStore } from "@/core/storage";
import { useToast } from "@/ui/toasts/useToast";

const KEY = "tarnivo.watch-hint.v1";
const SHOWN_MS = 8000;

/** Shows first-time spectators where to find the rules, once per device. */
export function useWatchHint(hasGuide: boolean): void {
  const pushToast = useToast();
  useEffect(() => {
    if (!hasGuide || localStore.get(KEY) !== null) return;
    localStore.set(KEY, "1");
    pushToast({ icon: "eye", tone: "info", messageKey: "watch.hint", duration: SHOWN_MS });
  }, [hasGuide, pushToast]);
}
