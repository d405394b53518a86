/*
 * Shows a sticker's picture and works through its addresses: an error moves on to the next one,
 * and an error at the last calls `onGone`.
 */
import { useState } from "react";
import { stickerAddresses } from "./stickers";

interface StickerImageProps {
  stickerKey: string;
  alt: string;
  className?: string;
  /** Called if the picture can't be loaded from any source. */
  onGone?: () => void;
}

const SIZE = 512;

export function StickerImage({ stickerKey, alt, className, onGone }: StickerImageProps) {
  // The count is stored with its key, so a different sticker starts again at its first address
  // without an effect.
  const [failed, setFailed] = useState({ key: stickerKey, count: 0 });
  const count = failed.key === stickerKey ? failed.count : 0;
  const addresses = stickerAddresses(stickerKey);
  const src = addresses[count] ?? addresses.at(-1);
  return (
    <img
      src={src}
      alt={alt}
      width={SIZE}
      height={SIZE}
      draggable={false}
      loading="lazy"
      decoding="async"
      className={className}
      onError={() => {
        // With two addresses, the first error sets the count to 1; at the second, 2 < 2 is false,
        // so the picture is gone.
        if (count + 1 < addresses.length) setFailed({ key: stickerKey, count: count + 1 });
        else onGone?.();
      }}
    />
  );
}
