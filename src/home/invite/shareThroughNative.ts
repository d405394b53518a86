import { platformKind, shellPlugin } from "@/core/native/nativeShell";

export type NativeShareOutcome = "launched" | "failed" | "unavailable";

/** Whether the Android shell can open the system's own share sheet. */
export function canShareThroughNative(): boolean {
  return platformKind() === "android" && shellPlugin("QebShare") !== null;
}

/** Hands a text, and a picture with it, to the share sheet that the Android shell opens. */
export async function shareThroughNative(
  text: string,
  title: string,
  picture?: Blob,
): Promise<NativeShareOutcome> {
  const plugin = canShareThroughNative() ? shellPlugin("QebShare") : null;
  if (!plugin) return "unavailable";
  try {
    const image = picture && (await base64Of(picture));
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
      const [, data] = String(reader.result).split(",", 2);
      if (data === undefined) reject(new Error("unreadable image"));
      else resolve(data);
    };
    reader.readAsDataURL(picture);
  });
}
