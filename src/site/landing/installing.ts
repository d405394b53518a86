import { useEffect, useState, useSyncExternalStore } from "react";
import { trackAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { deviceOs } from "@/core/native/deviceOs";
import { isInstalledApp, subscribeInstalled } from "@/core/native/nativeShell";

/** Kinds of devices, in display order. */
export const DEVICES = ["android", "ios", "web"] as const;
export type Device = (typeof DEVICES)[number];

/** The visitor's device; null while rendering the static page. */
export function useDevice(): Device | null {
  return useSyncExternalStore(neverChanges, deviceOs, () => null);
}

const neverChanges = () => () => {};

export interface Installing {
  installed: boolean;
  /** The browser's dialog is open. */
  prompting: boolean;
  /** Opens the browser's install dialog, or the instructions if there is none. */
  install(): void;
  /** The device for which the instructions are shown. */
  guide: Device | null;
  showGuide(device: Device): void;
  closeGuide(): void;
}

/** Chrome's event for installing a page. Other browsers don't have it. */
interface InstallPrompt extends Event {
  prompt(): Promise<unknown>;
}

const isInstallPrompt = (event: Event): event is InstallPrompt =>
  typeof (event as Partial<InstallPrompt>).prompt === "function";

export function useInstalling(device: Device | null): Installing {
  const [prompt, setPrompt] = useState<InstallPrompt | null>(null);
  const [prompting, setPrompting] = useState(false);
  const [guide, setGuide] = useState<Device | null>(null);
  const installed = useSyncExternalStore(subscribeInstalled, isInstalledApp, () => false);
  const [justInstalled, setJustInstalled] = useState(false);

  useEffect(() => {
    const keep = (event: Event) => {
      if (!isInstallPrompt(event)) return;
      event.preventDefault();
      setPrompt(event);
    };
    const end = () => {
      setPrompt(null);
      setJustInstalled(true);
      setGuide(null);
    };
    window.addEventListener("beforeinstallprompt", keep);
    window.addEventListener("appinstalled", end);
    return () => {
      window.removeEventListener("beforeinstallprompt", keep);
      window.removeEventListener("appinstalled", end);
    };
  }, []);

  function showGuide(forDevice: Device): void {
    trackAcquisitionEvent("pwa_guide");
    setGuide(forDevice);
  }

  async function install(): Promise<void> {
    const own = device ?? "web";
    if (!prompt || own === "ios") return showGuide(own);
    // The event can be used only once.
    setPrompt(null);
    setPrompting(true);
    try {
      await prompt.prompt();
    } catch {
      showGuide(own);
    } finally {
      setPrompting(false);
    }
  }

  return {
    installed: installed || justInstalled,
    prompting,
    install: () => void install(),
    guide,
    showGuide,
    closeGuide: () => setGuide(null),
  };
}
