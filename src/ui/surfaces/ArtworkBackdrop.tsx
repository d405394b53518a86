/*
 * Shows a decorative picture that assistive technology skips. `useWorkingPicture` supplies the
 * source and the error handler for the images, and without a source only the empty box is
 * rendered.
 */
import { fadeInWhenLoaded } from "../artwork/fadeInWhenLoaded";
import { useWorkingPicture } from "../artwork/useWorkingPicture";
import { joinClasses } from "../foundations/joinClasses";

interface ArtworkBackdropProps {
  src: string;
  /** For the picture that is visible when the screen opens. */
  priority?: boolean;
  /** `page` shows the whole picture and fills the rest with a blurred copy. */
  appearance?: "ambient" | "page";
  className?: string;
}

export function ArtworkBackdrop({
  src,
  priority = false,
  appearance = "ambient",
  className,
}: ArtworkBackdropProps) {
  const picture = useWorkingPicture(src);
  // Shared by both images, so the blurred copy uses the same source as the picture. The width and
  // height tell the browser the 4:9 ratio before the file has loaded.
  const attributes = {
    ref: fadeInWhenLoaded,
    src: picture.src ?? undefined,
    onError: picture.onError,
    alt: "",
    width: 768,
    height: 1728,
    decoding: "async",
    draggable: false,
    loading: priority ? "eager" : "lazy",
    fetchPriority: priority ? "high" : undefined,
  } as const;
  return (
    <div
      className={joinClasses("ds-artwork-backdrop", className)}
      data-appearance={appearance}
      aria-hidden="true"
    >
      {picture.src && appearance === "page" && (
        <img {...attributes} alt="" className="ds-artwork-backdrop__fill" />
      )}
      {picture.src && <img {...attributes} alt="" className="ds-artwork-backdrop__picture" />}
    </div>
  );
}
