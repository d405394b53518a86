/** Whether the device has a sheet of its own for sending a text on. */
export function canShareText(): boolean {
  return typeof navigator !== "undefined" && typeof navigator.share === "function";
}

/** Hands a text to the device's share sheet. */
export function shareText(text: string): Promise<ShareOutcome> {
  return shareContent({ text });
}

export type ShareOutcome = "shared" | "dismissed" | "failed";

/** Hands texts, links or files to the device's share sheet; whoever closes it has decided, too. */
export async function shareContent(content: ShareData): Promise<ShareOutcome> {
  if (!canShareText()) return "failed";
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}
