import { useEffect } from "react";
import { isDevicePath } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { shellPlugin } from "@/core/native/nativeShell";
import { type GuestGate, useGuestGate } from "@/navigation/guestGate";
import type { MemoryHistory } from "@/navigation/memoryHistory";
import { useAppHistory } from "@/navigation/router";
import { goBack } from "@/navigation/useGoBack";
import { closeTopLayer, isGateOnTop } from "@/ui/overlays/layerStack";
import { type PushToast, useToast } from "@/ui/toasts/useToast";
import { type BackAnswer, catchBrowserBack, LEAVE_MS } from "./browserBack";
import { tabAtRoot } from "./tabs";

/** Screens with nothing above them. */
const TOP_PATHS: readonly string[] = [paths.home, paths.login, paths.solo];

/** Gives the phone's Back button, and the browser's, its meaning in the application. */
export function BackButton() {
  const history = useAppHistory();
  const gate = useGuestGate();
  const toast = useToast();
  useEffect(() => {
    const press = () => pressBack(history, gate, toast);
    const shell = shellPlugin("App");
    if (!shell) return catchBrowserBack(press);
    let askedAt = Number.NEGATIVE_INFINITY;
    return shell.on("back", () => {
      const asked = press() === "ask";
      const now = systemClock.now();
      if (asked && now - askedAt <= LEAVE_MS) void shell.exit();
      askedAt = asked ? now : Number.NEGATIVE_INFINITY;
    });
  }, [history, gate, toast]);
  return null;
}

function pressBack(history: MemoryHistory, gate: GuestGate | null, toast: PushToast): BackAnswer {
  if (closeTopLayer()) return "stay";
  const { pathname } = history.current().location;
  if (isGateOnTop()) {
    leaveGate(history);
  } else if (history.previous() === null && TOP_PATHS.includes(pathname)) {
    toast({ messageKey: "common.pressAgainToExit", icon: "leave", tone: "info" });
    return "ask";
  } else {
    goBack(history, isDevicePath(pathname) ? paths.solo : undefined, gate);
  }
  return "stay";
}

/** The screen behind the gate needs the server: Back leads to the last one that does without. */
function leaveGate(history: MemoryHistory): void {
  history.back(opensOffline);
  if (!opensOffline(history.current().location.pathname)) history.replace(paths.home);
}

const opensOffline = (pathname: string) => tabAtRoot(pathname) !== null || isDevicePath(pathname);
