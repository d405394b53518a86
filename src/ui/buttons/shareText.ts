export function canShareText(): boolean {
  return typeof navigator !== "undefined" && typeof navigator.share === "function";
}

export function shareText(text: string): Promise<ShareOutcome> {
  return shareContent({ text });
}

export type ShareOutcome = "shared" | "dismissed" | "failed";

/** Opens the device's share dialog. Closing it without sharing isn't a failure. */
export async function shareContent(content: ShareData): Promise<ShareOutcome> {
  if (!canShareText()) return "failed";
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}
