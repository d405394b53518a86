/*
 * Draws a named picture inside a sized frame that screen readers skip. useArtwork turns the name
 * into a source, and Picture shows it or the fallback. That fallback is the caller's own node or,
 * without one, StandIn with the given icon.
 */
import type { ReactNode } from "react";
import type { ArtworkKey } from "../artwork/artworkTable";
import { Picture } from "../artwork/Picture";
import { useArtwork } from "../artwork/useArtwork";
import { joinClasses } from "../foundations/joinClasses";
import type { Tone } from "../foundations/tones";
import { Icon, type IconName } from "../icons/Icon";
import { StateEmblem } from "./StateEmblem";

interface IllustrationProps {
  name: ArtworkKey;
  /** Shown if the picture can't be loaded. */
  icon: IconName;
  tone?: Tone;
  size?: "badge" | "sm" | "md" | "lg" | "xl" | "fill";
  /** Replaces the icon. */
  fallback?: ReactNode;
  className?: string;
}

/** A decorative picture from the kit. The text must make sense without it. */
export function Illustration({
  name,
  icon,
  tone = "special",
  size = "lg",
  fallback,
  className,
}: IllustrationProps) {
  // While this is undefined, the frame is rendered empty, with its size class already set.
  const src = useArtwork(name);
  return (
    <span
      className={joinClasses("ds-illustration", `ds-illustration--${size}`, className)}
      data-artwork={name}
      aria-hidden="true"
    >
      {src !== undefined && (
        <Picture
          src={src}
          width={256}
          height={256}
          loading="lazy"
          fallback={fallback ?? <StandIn icon={icon} tone={tone} size={size} />}
        />
      )}
    </span>
  );
}

function StandIn({ icon, tone, size }: Pick<IllustrationProps, "icon" | "tone" | "size">) {
  // A badge gets the bare icon instead of an emblem with a halo. For the rest, "xl" becomes a
  // large emblem, and "sm", "md", "lg" and "fill" a small one.
  if (size === "badge") return <Icon name={icon} size="sm" />;
  return <StateEmblem icon={icon} tone={tone} size={size === "xl" ? "lg" : "sm"} />;
}
