import { useEffect, useState, useSyncExternalStore } from "react";
import { trackAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { deviceOs } from "@/core/native/deviceOs";
import { isInstalledApp, subscribeInstalled } from "@/core/native/nativeShell";

/** What a visitor uses, and may install for; their order is that of the choice. */
export const DEVICES = ["android", "ios", "web"] as const;
export type Device = (typeof DEVICES)[number];

/** What the visitor uses; null on the page as it is sent, before anybody can know. */
export function useDevice(): Device | null {
  return useSyncExternalStore(neverChanges, deviceOs, () => null);
}

const neverChanges = () => () => {};

/** How the visitor puts the page on their home screen. */
export interface Installing {
  installed: boolean;
  /** The browser is asking them. */
  prompting: boolean;
  /** Asks the browser to install the page, or says how it is done by hand. */
  install(): void;
  /** For which device that is being said. */
  guide: Device | null;
  showGuide(device: Device): void;
  closeGuide(): void;
}

/** Chrome's way to install; other browsers have none that a page can call. */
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

  function showGuide(asked: Device): void {
    trackAcquisitionEvent("pwa_guide");
    setGuide(asked);
  }

  async function install(): Promise<void> {
    const own = device ?? "web";
    if (!prompt || own === "ios") return showGuide(own);
    // It can be shown once.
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
