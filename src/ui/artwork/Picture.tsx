import type { ComponentProps, ReactNode } from "react";
import { showWhole } from "./showWhole";
import { useWorkingPicture } from "./useWorkingPicture";

interface PictureProps extends Omit<ComponentProps<"img">, "src" | "onError"> {
  src: string | null | undefined;
  /** Stands in while there is no picture that can be shown. */
  fallback?: ReactNode;
}

/** A picture that may fail to load. It only adorns, unless it has an `alt`. */
export function Picture({ src, fallback, alt = "", ...attributes }: PictureProps) {
  const picture = useWorkingPicture(src);
  if (!picture.src) return fallback;
  return (
    <img
      ref={showWhole}
      decoding="async"
      draggable={false}
      {...attributes}
      src={picture.src}
      onError={picture.onError}
      alt={alt}
    />
  );
}
