import "./library.css";
import { Picture } from "@/ui/artwork/Picture";
import { Icon } from "@/ui/icons/Icon";

interface GameArtProps {
  src: string;
  /** It is among the first things seen: load it before others. */
  eager?: boolean;
}

/** A game's square picture; the sign of all games where it cannot be shown. */
export function GameArt({ src, eager = false }: GameArtProps) {
  return (
    <span className="ds-library-game__art" aria-hidden="true">
      <Picture
        src={src}
        width={96}
        height={96}
        loading={eager ? "eager" : "lazy"}
        fallback={<Icon name="games" size="lg" />}
      />
    </span>
  );
}
