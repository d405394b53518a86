/**
 * The Android shell's interface. The shell sets `window.qebShell` before the page's scripts run; in
 * a browser it is undefined.
 */

export interface ShellPlugins {
  /** Lifecycle, Back button and opened links. */
  App: {
    getState(): Promise<{ active: boolean }>;
    exit(): Promise<void>;
    on<E extends keyof AppEvents>(event: E, listener: (detail: AppEvents[E]) => void): Unlisten;
  };
  Browser: { open(options: { url: string }): Promise<void>; close(): Promise<void> };
  QebDistribution: { getIdentity(): Promise<unknown>; getInstallOrigin(): Promise<unknown> };
  QebShare: { share(content: { text: string; title: string; image?: string }): Promise<void> };
  QebPush: {
    getStatus(): Promise<{ configured?: boolean }>;
    register(): Promise<{ token?: string }>;
    unregister(): Promise<void>;
  };
  /** System notifications. */
  PushNotifications: {
    checkPermission(): Promise<PushPermission>;
    requestPermission(): Promise<PushPermission>;
    removeDelivered(): Promise<void>;
    on<E extends keyof PushEvents>(event: E, listener: (detail: PushEvents[E]) => void): Unlisten;
  };
  /** Over-the-air updates of the web application inside the shell. */
  BundleUpdater: {
    /**
     * The running bundle. The id `builtin` stands for the one that was installed with the shell.
     */
    current(): Promise<{ bundle: { id: string; version: string }; native: string }>;
    /** The returned checksum is the one that the shell computed from the downloaded file. */
    download(bundle: { url: string; version: string; checksum: string }): Promise<ShellBundle>;
    /** Switches to the bundle now, which replaces the page. */
    set(bundle: { id: string }): Promise<void>;
    /** Uses the bundle from the next start on. */
    stage(bundle: { id: string }): Promise<void>;
    getPending(): Promise<{ version?: string }>;
    /** Confirms that the running bundle has started. Otherwise the shell rolls it back. */
    notifyAppReady(): Promise<void>;
    /** The last bundle that was rolled back. Returned again at each start. */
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

/** Payloads come from outside, so listeners must validate them. */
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

export function platformKind(): "android" | "ios" | "pwa" | "web" {
  return globalThis.qebShell?.platform ?? (isInstalledApp() ? "pwa" : "web");
}

export function isNativePlatform(): boolean {
  return globalThis.qebShell !== undefined;
}

/** Returns null in a browser, or if the installed shell lacks this plugin. */
export function shellPlugin<P extends keyof ShellPlugins>(name: P): ShellPlugins[P] | null {
  return globalThis.qebShell?.plugins[name] ?? null;
}

const INSTALLED_DISPLAYS = ["standalone", "minimal-ui"].map((mode) => `(display-mode: ${mode})`);

/** True in the native shell, and if the page was opened from the home screen. */
export function isInstalledApp(): boolean {
  if (isNativePlatform()) return true;
  if (typeof window === "undefined") return false;
  return (
    INSTALLED_DISPLAYS.some((query) => window.matchMedia(query).matches) ||
    (navigator as { standalone?: boolean }).standalone === true
  );
}

/** Calls back when `isInstalledApp` may have changed. */
export function subscribeInstalled(listener: () => void): Unlisten {
  const displays = INSTALLED_DISPLAYS.map((query) => window.matchMedia(query));
  for (const display of displays) display.addEventListener("change", listener);
  window.addEventListener("appinstalled", listener);
  return () => {
    for (const display of displays) display.removeEventListener("change", listener);
    window.removeEventListener("appinstalled", listener);
  };
}
