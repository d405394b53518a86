/*
 * Passes an image to the device's share dialog, or downloads it. `shareOrSaveImage` wraps the blob
 * in a file, asks whether that very file can be shared, and goes on to the download only if
 * sharing is impossible or fails. Closing the dialog counts as an answer, so nothing is saved
 * then. On Android the download is left out and the outcome is `failed`.
 */
import { platformKind } from "@/core/native/nativeShell";
import { canShareText, shareContent } from "./shareText";

/**
 * `saved` means that the download was started, not that it has finished.
 */
export type ImageOutcome = "shared" | "dismissed" | "saved" | "failed";

/**
 * The object URL stays valid for this long after the click, because the browser may not have begun
 * to read it when `click` returns.
 */
const SAVED_FOR_MS = 2000;

export function canShareFile(file: File): boolean {
  // Browsers that share texts may still refuse files, so the file itself is tested. Without
  // `canShare` the answer is no.
  return canShareText() && navigator.canShare?.({ files: [file] }) === true;
}

/** The Android application can't save files, so sharing must work there. */
export function canShareImages(): boolean {
  return (
    platformKind() !== "android" || canShareFile(new File([], "probe.png", { type: "image/png" }))
  );
}

/** Opens the device's share dialog, or downloads the file if that isn't possible. */
export async function shareOrSaveImage(
  image: Blob,
  name: string,
  title: string,
): Promise<ImageOutcome> {
  // A blob without a type is passed on as PNG.
  const file = new File([image], name, { type: image.type || "image/png" });
  if (canShareFile(file)) {
    const outcome = await shareContent({ files: [file], title });
    if (outcome !== "failed") return outcome;
  }
  return platformKind() === "android" ? "failed" : save(image, name);
}

function save(image: Blob, name: string): ImageOutcome {
  const address = URL.createObjectURL(image);
  const link = Object.assign(document.createElement("a"), {
    href: address,
    download: name,
    rel: "noopener",
  });
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(address), SAVED_FOR_MS);
  return "saved";
}
