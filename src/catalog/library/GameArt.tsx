import "./library.css";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Icon } from "@/ui/icons/Icon";

interface GameArtProps {
  src: string;
  /** It is among the first things seen: load it before others. */
  eager?: boolean;
}

/** A game's square picture; the sign of all games where it cannot be shown. */
export function GameArt({ src, eager = false }: GameArtProps) {
  const picture = useWorkingPicture(src);
  return (
    <span className="ds-library-game__art" aria-hidden="true">
      {picture.src ? (
        <img
          src={picture.src}
          onError={picture.onError}
          alt=""
          width={96}
          height={96}
          loading={eager ? "eager" : "lazy"}
          decoding="async"
          draggable={false}
        />
      ) : (
        <Icon name="games" size="lg" />
      )}
    </span>
  );
}
