import { isRecord } from "@/core/isRecord";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import {
  GOOGLE_RETURN_CHANNEL,
  type GoogleReturn,
  parseGoogleReturn,
  parseGoogleReturnUrl,
} from "./googleReturn";

/** The window in which the player chooses a Google account. */
export interface GoogleWindow {
  show(address: string): void;
  /** Whether the player closed it before it showed a page. */
  closed(): boolean;
  close(): void;
}

/** How this platform opens Google and receives the result. */
export interface GoogleFlow {
  native: boolean;
  /** Whether the server's list of providers includes Google for this platform. */
  offeredBy(providers: unknown): boolean;
  /** Returns null if the browser blocks popups. */
  open(): GoogleWindow | null;
  onReturn(listener: (returned: GoogleReturn) => void): () => void;
}

/** Returns null if this page couldn't receive the result. */
export function googleFlow(siteOrigin: string): GoogleFlow | null {
  const platform = platformKind();
  if (platform === "android" || platform === "ios") return shellFlow(siteOrigin, platform);
  return typeof BroadcastChannel === "function" ? browserFlow() : null;
}

function browserFlow(): GoogleFlow {
  return {
    native: false,
    offeredBy: (providers) => isRecord(providers) && providers.google === true,
    open() {
      // Synchronously, because browsers allow popups only during a press.
      const popup = window.open("", "", "popup,width=500,height=650");
      if (!popup) return null;
      popup.opener = null;
      return {
        show: (address) => popup.location.replace(address),
        closed: () => popup.closed,
        close() {
          // If the popup shows another site, the player has to close it.
          if (isReachable(popup)) popup.close();
        },
      };
    },
    onReturn(listener) {
      const channel = new BroadcastChannel(GOOGLE_RETURN_CHANNEL);
      channel.onmessage = ({ data }) => {
        const returned = parseGoogleReturn(data);
        if (returned) listener(returned);
      };
      return () => channel.close();
    },
  };
}

function isReachable(other: Window): boolean {
  try {
    return Boolean(other.location.href);
  } catch {
    return false;
  }
}

/** In the Android application, the system reopens the application with the returning URL. */
function shellFlow(siteOrigin: string, platform: string): GoogleFlow | null {
  const browser = shellPlugin("Browser");
  const app = shellPlugin("App");
  if (!browser || !app || !siteOrigin.startsWith("https:")) return null;
  return {
    native: true,
    offeredBy(providers) {
      if (!isRecord(providers) || providers.google !== true) return false;
      const { nativePlatforms } = providers;
      return Array.isArray(nativePlatforms) && nativePlatforms.includes(platform);
    },
    open: () => ({
      show: (url) => void browser.open({ url }),
      closed: () => false,
      close: () => void browser.close().catch(() => {}),
    }),
    onReturn: (listener) =>
      app.on("openUrl", ({ url }) => {
        const returned = parseGoogleReturnUrl(url, siteOrigin);
        if (returned) listener(returned);
      }),
  };
}
