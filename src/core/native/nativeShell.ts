/**
 * The Android shell as the page sees it. The shell puts `qebShell` on the window before the page's
 * scripts run; in a browser there is none, and every plugin answers null.
 */

export interface ShellPlugins {
  /** The shell's own life: foreground, Back key, opened links. */
  App: {
    getState(): Promise<{ active: boolean }>;
    exit(): Promise<void>;
    on<E extends keyof AppEvents>(event: E, listener: (detail: AppEvents[E]) => void): Unlisten;
  };
  /** The in-app browser. */
  Browser: { open(options: { url: string }): Promise<void>; close(): Promise<void> };
  QebDistribution: { getIdentity(): Promise<unknown>; getInstallOrigin(): Promise<unknown> };
  QebShare: { share(content: { text: string; title: string; image?: string }): Promise<void> };
  QebPush: {
    getStatus(): Promise<{ configured?: boolean }>;
    register(): Promise<{ token?: string }>;
    unregister(): Promise<void>;
  };
  /** System notifications: permission, arrivals, taps. */
  PushNotifications: {
    checkPermission(): Promise<PushPermission>;
    requestPermission(): Promise<PushPermission>;
    removeDelivered(): Promise<void>;
    on<E extends keyof PushEvents>(event: E, listener: (detail: PushEvents[E]) => void): Unlisten;
  };
  /** Over-the-air updates of the web application inside the shell. */
  BundleUpdater: {
    /** The running bundle; the id of the one that came with the shell is `builtin`. */
    current(): Promise<{ bundle: { id: string; version: string }; native: string }>;
    /** The shell hashes the bytes that came by itself, and answers what it found. */
    download(bundle: { url: string; version: string; checksum: string }): Promise<ShellBundle>;
    /** Switches to the bundle now; the page is replaced. */
    set(bundle: { id: string }): Promise<void>;
    /** Makes the bundle the one used at the next start. */
    stage(bundle: { id: string }): Promise<void>;
    getPending(): Promise<{ version?: string }>;
    /** The running bundle started well. One that never says so is rolled back. */
    notifyAppReady(): Promise<void>;
    /** The last bundle that was rolled back, at each start anew. */
    getFailedUpdate(): Promise<{ bundle: ShellBundle } | null>;
  };
}

export interface ShellBundle {
  id: string;
  version: string;
  checksum: string;
  status: string;
}

export type PushPermission = "granted" | "denied" | "prompt";

interface AppEvents {
  state: { active: boolean };
  back: undefined;
  openUrl: { url: string };
}

/** Payloads come from outside: whoever listens reads them. */
interface PushEvents {
  received: unknown;
  tapped: unknown;
  registration: unknown;
}

type Unlisten = () => void;

export interface NativeShell {
  platform: "android" | "ios";
  plugins: Partial<ShellPlugins>;
}

declare global {
  var qebShell: NativeShell | undefined;
}

/** Where the page runs: in the shell, as an installed web application, or in a browser tab. */
export function platformKind(): "android" | "ios" | "pwa" | "web" {
  return globalThis.qebShell?.platform ?? (isInstalledApp() ? "pwa" : "web");
}

/** True inside the native shell. */
export function isNativePlatform(): boolean {
  return globalThis.qebShell !== undefined;
}

/** The shell's plugin, or null where it is not offered. */
export function shellPlugin<P extends keyof ShellPlugins>(name: P): ShellPlugins[P] | null {
  return globalThis.qebShell?.plugins[name] ?? null;
}

const INSTALLED_DISPLAYS = ["standalone", "minimal-ui"].map((mode) => `(display-mode: ${mode})`);

/** True in the native shell and when the page was started from the home screen. */
export function isInstalledApp(): boolean {
  if (isNativePlatform()) return true;
  if (typeof window === "undefined") return false;
  return (
    INSTALLED_DISPLAYS.some((query) => window.matchMedia(query).matches) ||
    (navigator as { standalone?: boolean }).standalone === true
  );
}

/** Calls back when the page may have become an installed application, or ceased to be one. */
export function subscribeInstalled(listener: () => void): Unlisten {
  const displays = INSTALLED_DISPLAYS.map((query) => window.matchMedia(query));
  for (const display of displays) display.addEventListener("change", listener);
  window.addEventListener("appinstalled", listener);
  return () => {
    for (const display of displays) display.removeEventListener("change", listener);
    window.removeEventListener("appinstalled", listener);
  };
}
