/*
 * Shows an uploaded portrait and steps down when loading fails: first the copies in several sizes,
 * then the full-size file alone, then `onGone`, after which `Avatar` shows the built-in portrait.
 */
import { useState } from "react";
import { apiAssetUrl } from "@/core/requests/request";
import { uploadedAvatarVariants } from "./avatarSrc";

interface UploadedAvatarImageProps {
  url: string;
  alt: string;
  eager: boolean;
  /** Display width in pixels. */
  slot: number;
  /** Called if the full-size picture can't be loaded either. */
  onGone: () => void;
}

/** Loads the smallest copy that is sharp enough. */
export function UploadedAvatarImage({ url, alt, eager, slot, onGone }: UploadedAvatarImageProps) {
  // Holds the URL instead of a flag, so that a new picture gets its small copies tried again.
  const [withoutVariants, setWithoutVariants] = useState<string | null>(null);
  const full = apiAssetUrl(url);
  // Also null for URLs without small copies; their first error calls `onGone` directly.
  const variants = full === withoutVariants ? null : uploadedAvatarVariants(full);
  // The browser picks by `sizes` and pixel density: a slot of 44 pixels at double density needs
  // 88, so the 96-pixel copy will do.
  return (
    <img
      key={variants ? "variants" : "full"}
      src={variants?.small ?? full}
      srcSet={variants ? `${variants.small} 96w, ${variants.large} 192w, ${full} 512w` : undefined}
      sizes={variants ? `${slot}px` : undefined}
      alt={alt}
      width={96}
      height={96}
      decoding="async"
      loading={eager ? "eager" : "lazy"}
      draggable={false}
      className="size-full object-cover"
      onError={() => (variants ? setWithoutVariants(full) : onGone())}
    />
  );
}
