/*
 * Renders a lazily loaded lesson picture with its description as alternative text.
 */
import { Picture } from "@/ui/artwork/Picture";
import { Icon } from "@/ui/icons/Icon";

interface HowToPictureProps {
  src: string;
  description: string;
}

/** Shows the description if the picture can't be loaded. */
export function HowToPicture({ src, description }: HowToPictureProps) {
  // The replacement has the role of an image, so screen readers use its label and don't read the
  // visible description a second time.
  return (
    <Picture
      className="ds-howto__picture"
      src={src}
      alt={description}
      width={720}
      height={360}
      loading="lazy"
      fallback={
        <div role="img" aria-label={description} className="ds-howto__missing">
          <Icon name="info" />
          <span>{description}</span>
        </div>
      }
    />
  );
}
