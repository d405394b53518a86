import { artworkSrc } from "@/ui/artwork/artworkTable";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Illustration } from "@/ui/surfaces/Illustration";
import { BLOG_IMAGE_SIZES } from "../publicAddresses";

const SMALL = artworkSrc("scene/club-768");
const LARGE = artworkSrc("scene/club-1200");

/** The main picture of the page. */
export function LandingClubArt() {
  const { src, onError } = useWorkingPicture(SMALL);
  /** Loading may have failed before React attached the listener. */
  const check = (image: HTMLImageElement | null) => {
    if (image?.complete && image.naturalWidth === 0) onError();
  };
  return (
    <div className="landing-club-art">
      {src ? (
        <img
          ref={check}
          src={src}
          srcSet={`${SMALL} 768w, ${LARGE} 1200w`}
          sizes={BLOG_IMAGE_SIZES}
          width={1200}
          height={800}
          alt=""
          // If the scripts load first, the picture isn't requested before it is visible.
          loading="lazy"
          fetchPriority="high"
          decoding="async"
          draggable={false}
          onError={onError}
        />
      ) : (
        <Illustration name="clubTable" icon="games" size="fill" className="landing-club-fallback" />
      )}
    </div>
  );
}
