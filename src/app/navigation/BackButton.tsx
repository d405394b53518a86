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
  const nothingAbove = history.previous() === null && TOP_PATHS.includes(pathname);
  if (nothingAbove || isGateOnTop()) {
    toast({ messageKey: "common.pressAgainToExit", icon: "leave", tone: "info" });
    return "ask";
  }
  goBack(history, isDevicePath(pathname) ? paths.solo : undefined, gate);
  return "stay";
}
