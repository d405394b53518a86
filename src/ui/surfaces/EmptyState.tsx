/*
 * Fills the place of a list that has nothing to show with a centred card. The card holds a
 * picture, a title, a text and an action, and each part without content is left out. The picture
 * comes from the caller's illustration if there is one; otherwise EmptyPicture picks a drawing or
 * an emblem from the icon and artwork.
 */
import type { ReactNode } from "react";
import type { ArtworkKey } from "../artwork/artworkTable";
import { emptyArtworkForIcon } from "../artwork/iconArtwork";
import { joinClasses } from "../foundations/joinClasses";
import type { Tone } from "../foundations/tones";
import type { IconName } from "../icons/Icon";
import { Card } from "./Card";
import { Illustration } from "./Illustration";
import { StateEmblem } from "./StateEmblem";

interface EmptyStateProps {
  /** Replaces the picture. */
  illustration?: ReactNode;
  icon?: IconName;
  /** Defaults to the picture that belongs to the icon. `false` shows only the icon. */
  artwork?: ArtworkKey | false;
  tone?: Tone;
  title?: ReactNode;
  children?: ReactNode;
  action?: ReactNode;
  className?: string;
}

/** Shown instead of an empty list, with the reason and an action. */
export function EmptyState({
  illustration,
  icon,
  artwork,
  tone = "special",
  title,
  children,
  action,
  className,
}: EmptyStateProps) {
  return (
    <Card
      pad="lg"
      className={joinClasses("flex flex-col items-center text-center text-balance", className)}
    >
      {illustration ?? <EmptyPicture icon={icon} artwork={artwork} tone={tone} />}
      {title && <p className="mt-ds-row text-ds-lg font-extrabold">{title}</p>}
      {children && (
        <div
          className={joinClasses(
            "max-w-prose text-ds-sm text-ds-muted",
            title ? "mt-1" : "mt-ds-row",
          )}
        >
          {children}
        </div>
      )}
      {action && <div className="mt-ds-panel">{action}</div>}
    </Card>
  );
}

function EmptyPicture({ icon, artwork, tone }: Pick<EmptyStateProps, "icon" | "artwork" | "tone">) {
  // Only a missing artwork leads to the lookup by icon. `false` isn't nullish, so it ends the
  // lookup here and falls through to the plain emblem below.
  const picture = artwork ?? (icon && emptyArtworkForIcon[icon]);
  if (picture) return <Illustration name={picture} icon={icon ?? "info"} tone={tone} />;
  if (icon) return <StateEmblem icon={icon} tone={tone} size="sm" />;
  return null;
}
