import { artworkSrc } from "@/ui/artwork/artworkTable";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Illustration } from "@/ui/surfaces/Illustration";
import { BLOG_IMAGE_SIZES } from "../publicAddresses";

const SMALL = artworkSrc("scene/club-768");
const LARGE = artworkSrc("scene/club-1200");

/** Friends at a table: the first picture that newcomers see. */
export function LandingClubArt() {
  const { src, onError } = useWorkingPicture(SMALL);
  /** It may have failed before anybody could hear of it. */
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
          // Where the scripts come first, nothing asks for it before it is shown.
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
