import { Picture } from "../artwork/Picture";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";

interface MonogramEmblemProps {
  src?: string | null;
  /** One or two letters, shown if there is no picture. */
  fallback: string;
  tone?: Tone;
  /** Should include a size; the default is 3.5 rem. */
  className?: string;
}

/** A round picture, or letters instead. */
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
