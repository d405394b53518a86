import type { ComponentProps, ReactNode } from "react";
import { fadeInWhenLoaded } from "./fadeInWhenLoaded";
import { useWorkingPicture } from "./useWorkingPicture";

interface PictureProps extends Omit<ComponentProps<"img">, "src" | "onError"> {
  src: string | null | undefined;
  /** Shown while there is no picture or it can't be loaded. */
  fallback?: ReactNode;
}

/** An image with a fallback. Decorative unless it has an `alt`. */
export function Picture({ src, fallback, alt = "", ...attributes }: PictureProps) {
  const picture = useWorkingPicture(src);
  if (!picture.src) return fallback;
  return (
    <img
      ref={fadeInWhenLoaded}
      decoding="async"
      draggable={false}
      {...attributes}
      src={picture.src}
      onError={picture.onError}
      alt={alt}
    />
  );
}
