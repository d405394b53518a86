/*
 * Shares through a plugin of the Android application, and reports the result as a value instead of
 * throwing. A picture is first read into base64, and an error in reading or in the plugin gives
 * `failed`.
 */
import { platformKind, shellPlugin } from "@/core/native/nativeShell";

/**
 * `unavailable` means that the plugin was never called, `launched` that its call ended without an
 * error.
 */
export type NativeShareOutcome = "launched" | "failed" | "unavailable";

export function canShareThroughNative(): boolean {
  return platformKind() === "android" && shellPlugin("QebShare") !== null;
}

/** Opens the device's share dialog through the Android application. */
export async function shareThroughNative(
  text: string,
  title: string,
  picture?: Blob,
): Promise<NativeShareOutcome> {
  const plugin = canShareThroughNative() ? shellPlugin("QebShare") : null;
  if (!plugin) return "unavailable";
  try {
    const image = picture && (await base64Of(picture));
    // Without a picture the `image` key is left out, not set to undefined.
    await plugin.share({ text, title, ...(image && { image }) });
    return "launched";
  } catch {
    return "failed";
  }
}

function base64Of(picture: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onerror = () => reject(reader.error);
    reader.onload = () => {
      // Keeps what follows the comma of the data URL: `data:text/plain;base64,Y2FyZA==` gives
      // `Y2FyZA==`. A result without a comma is rejected.
      const [, data] = String(reader.result).split(",", 2);
      if (data === undefined) reject(new Error("unreadable image"));
      else resolve(data);
    };
    reader.readAsDataURL(picture);
  });
}
