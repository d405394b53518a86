import { Picture } from "../artwork/Picture";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";

interface MonogramEmblemProps {
  src?: string | null;
  /** A letter or two for whoever has no picture. */
  fallback: string;
  tone?: Tone;
  /** With its size; 3.5 rem without one. */
  className?: string;
}

/** A round sign: a picture, or letters in its place. */
export function MonogramEmblem({
  src,
  fallback,
  tone = "special",
  className = "size-14",
}: MonogramEmblemProps) {
  return (
    <span
      className={joinClasses(
        "ds-emblem grid shrink-0 place-items-center overflow-hidden",
        toneClasses[tone],
        className,
      )}
      aria-hidden="true"
    >
      <Picture
        src={src}
        className="size-full object-cover"
        fallback={
          <span dir="ltr" className="font-mono font-extrabold">
            {fallback}
          </span>
        }
      />
    </span>
  );
}
