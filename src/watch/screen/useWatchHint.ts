import { useEffect } from "react";
import { localStore } from "@/core/storage";
import { useToast } from "@/ui/toasts/useToast";

const KEY = "tarnivo.watch-hint.v1";
const SHOWN_MS = 8000;

/**
 * Shows first-time spectators where to find the rules, once per device. The hint goes when
 * `mayShow` becomes false, because it would cover an open sheet.
 */
export function useWatchHint(mayShow: boolean): void {
  const pushToast = useToast();
  useEffect(() => {
    if (!mayShow || localStore.get(KEY) !== null) return;
    localStore.set(KEY, "1");
    const shown = new AbortController();
    pushToast({
      icon: "eye",
      tone: "info",
      messageKey: "watch.hint",
      duration: SHOWN_MS,
      until: shown.signal,
    });
    return () => shown.abort();
  }, [mayShow, pushToast]);
}
