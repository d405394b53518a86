/*
 * Shows a picture of fixed proportions, or its description as text while `useWorkingPicture` gives
 * no source.
 */
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Icon } from "@/ui/icons/Icon";

interface HowToPictureProps {
  src: string;
  description: string;
}

/** The diagram of a step; its description where the diagram cannot be shown. */
export function HowToPicture({ src, description }: HowToPictureProps) {
  const picture = useWorkingPicture(src);
  if (!picture.src) {
    return (
      <div role="img" aria-label={description} className="ds-howto__missing">
        <Icon name="info" />
        <span>{description}</span>
      </div>
    );
  }
  // The width and height let the browser reserve a 2:1 space before the lazily loaded picture
  // arrives, so the text around it doesn't jump.
  return (
    <img
      className="ds-howto__picture"
      src={picture.src}
      onError={picture.onError}
      alt={description}
      width={720}
      height={360}
      loading="lazy"
      decoding="async"
      draggable={false}
    />
  );
}
