import { useWorkingPicture } from "../artwork/useWorkingPicture";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";

interface MonogramEmblemProps {
  src?: string | null;
  /** A letter or two for whoever has no picture. */
  fallback: string;
  tone?: Tone;
  className?: string;
}

/** A round sign: a picture, or letters in its place. */
export function MonogramEmblem({
  src,
  fallback,
  tone = "special",
  className,
}: MonogramEmblemProps) {
  const picture = useWorkingPicture(src);
  return (
    <span
      className={joinClasses(
        "ds-emblem grid shrink-0 place-items-center overflow-hidden",
        toneClasses[tone],
        "size-14",
        className,
      )}
      aria-hidden="true"
    >
      {picture.src ? (
        <img
          src={picture.src}
          onError={picture.onError}
          alt=""
          decoding="async"
          draggable={false}
          className="size-full object-cover"
        />
      ) : (
        <span dir="ltr" className="font-mono font-extrabold">
          {fallback}
        </span>
      )}
    </span>
  );
}
