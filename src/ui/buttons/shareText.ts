import { shellPlugin } from "@/core/native/nativeShell";

export function canShareText(): boolean {
  return shellPlugin("QebShare") !== null || typeof globalThis.navigator?.share === "function";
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
  const native = shellPlugin("QebShare");
  try {
    if (native) await native.share(await nativeContent(content, title));
    else await navigator.share(content);
    return "shared";
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError" ? "dismissed" : "failed";
  }
}

async function nativeContent({ text, url, files }: ShareData, title: string) {
  return {
    title,
    text: [text ?? title, url].filter(Boolean).join("\n\n"),
    ...(files?.[0] && { image: await base64Of(files[0]) }),
  };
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
