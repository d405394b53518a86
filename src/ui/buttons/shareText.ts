import { canShareThroughNative, shareThroughNative } from "./shareThroughNative";

export function canShareText(): boolean {
  return canShareThroughNative() || typeof globalThis.navigator?.share === "function";
}

export function shareText(text: string): Promise<ShareOutcome> {
  return shareContent({ text });
}

export type ShareOutcome = "shared" | "dismissed" | "failed";

/**
 * Opens the device's share dialog. Closing it without sharing isn't a failure. Android's web view
 * can't open it, so the application does; only the application needs `title`.
 */
export async function shareContent(
  content: ShareData,
  title = content.title ?? document.title,
): Promise<ShareOutcome> {
  const { text = title, url, files } = content;
  const full = [text, url].filter(Boolean).join("\n\n");
  const native = await shareThroughNative(full, title, files?.[0]);
  if (native !== "unavailable") return native === "launched" ? "shared" : "failed";
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}
