/*
 * Combines a picture of what is loading with three pips, coloured by `tone`. An illustration takes
 * the place of the icon on its tiles, but still receives the icon's name.
 */
import type { ArtworkKey } from "../artwork/artworkTable";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";
import { Icon, type IconName } from "../icons/Icon";
import { Illustration } from "./Illustration";

interface ContextLoaderProps {
  icon: IconName;
  illustration?: ArtworkKey;
  tone?: Tone;
  className?: string;
}

/** A loading indicator with an icon for what is loading. */
export function ContextLoader({
  icon,
  illustration,
  tone = "special",
  className,
}: ContextLoaderProps) {
  // The whole indicator is hidden from screen readers, so it announces nothing by itself.
  // `data-icon` exposes the icon's name on the element.
  return (
    <span
      className={joinClasses("qeb-context-loader", toneClasses[tone], className)}
      data-icon={icon}
      data-motion
      aria-hidden="true"
    >
      {illustration ? (
        <Illustration name={illustration} icon={icon} tone={tone} size="md" />
      ) : (
        <span className="qeb-context-loader__tiles">
          <span className="qeb-context-loader__tile" />
          <span className="qeb-context-loader__tile" />
          <Icon name={icon} size="xl" />
        </span>
      )}
      <span className="qeb-context-loader__pips">
        <span />
        <span />
        <span />
      </span>
    </span>
  );
}
