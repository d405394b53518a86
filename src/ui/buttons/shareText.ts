import { canShareThroughNative, shareThroughNative } from "./shareThroughNative";

export function canShareText(): boolean {
  return canShareThroughNative() || typeof globalThis.navigator?.share === "function";
}

export async function shareText(text: string): Promise<ShareOutcome> {
  // Android's web view can't open the share dialog, but the application around it can.
  const native = await shareThroughNative(text, document.title);
  return native === "launched" ? "shared" : shareContent({ text });
}

export type ShareOutcome = "shared" | "dismissed" | "failed";

/** Opens the browser's share dialog. Closing it without sharing isn't a failure. */
export async function shareContent(content: ShareData): Promise<ShareOutcome> {
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}
