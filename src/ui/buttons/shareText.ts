/** Whether the device has a sheet of its own for sending a text on. */
export function canShareText(): boolean {
  return typeof navigator !== "undefined" && typeof navigator.share === "function";
}

/** Hands a text to the device's share sheet; whoever closes the sheet has decided, too. */
export async function shareText(text: string): Promise<"shared" | "dismissed" | "failed"> {
  if (!canShareText()) return "failed";
  try {
    await navigator.share({ text });
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}
