import { useEffect } from "react";
import { isDevicePath } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import { heldSideways } from "@/core/heldSideways";
import { closeTopLayer } from "@/core/layerStack";
import { shellPlugin } from "@/core/native/nativeShell";
import { askBeforeBack } from "@/navigation/backQuestion";
import { type GuestGate, useGuestGate } from "@/navigation/guestGate";
import type { MemoryHistory } from "@/navigation/memoryHistory";
import { useAppHistory } from "@/navigation/router";
import { goBack } from "@/navigation/useGoBack";
import { type PushToast, useToast } from "@/ui/toasts/useToast";
import { type BackAnswer, catchBrowserBack, LEAVE_MS } from "./browserBack";
import { opensOffline } from "./opensOffline";

/** Screens without a parent: without history, Back leaves the application here. */
const TOP_PATHS: readonly string[] = [paths.home, paths.login, paths.solo];

/** Handles the Back button of the phone and of the browser. */
export function BackButton() {
  const history = useAppHistory();
  const gate = useGuestGate();
  const toast = useToast();
  const offline = useOffline();
  useEffect(() => {
    const press = () => pressBack(history, gate, toast, offline);
    const shell = shellPlugin("App");
    if (!shell) return catchBrowserBack(press);
    let askedAt = Number.NEGATIVE_INFINITY;
    return shell.on("back", () => {
      const mustRepeat = press() === "ask";
      const now = systemClock.now();
      if (mustRepeat && now - askedAt <= LEAVE_MS) void shell.exit();
      askedAt = mustRepeat ? now : Number.NEGATIVE_INFINITY;
    });
  }, [history, gate, toast, offline]);
  return null;
}

function pressBack(
  history: MemoryHistory,
  gate: GuestGate | null,
  toast: PushToast,
  offline: boolean,
): BackAnswer {
  if (heldSideways.get() || closeTopLayer() || askBeforeBack()) return "stay";
  const here = history.current().location.pathname;
  if (history.previous() === null && TOP_PATHS.includes(here)) {
    toast({ messageKey: "common.pressAgainToExit", icon: "leave", tone: "info" });
    return "ask";
  }
  const opens = (pathname: string) =>
    !gate?.stops(pathname) && (!offline || opensOffline(pathname) || isDevicePath(pathname));
  goBack(history, isDevicePath(here) ? paths.solo : undefined, opens);
  return "stay";
}
