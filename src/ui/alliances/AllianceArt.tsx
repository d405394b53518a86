/*
 * Shows the picture of an alliance slot in a toned frame, with an icon as its fallback, and hides
 * both from screen readers, so the text beside it has to carry the meaning.
 */
import "./alliances.css";
import { allianceArtwork } from "@/ui/artwork/rankArtwork";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";

export type AllianceArtSlot = keyof typeof allianceArtwork;

interface AllianceArtProps {
  slot: AllianceArtSlot;
  /** Shown if the picture can't be loaded. */
  icon: IconName;
  tone?: Tone;
  size?: "badge" | "sm" | "md";
  className?: string;
}

/**
 * The fallback icon's size for each frame size. The names are shifted by one step: an "sm" frame
 * gets an "md" icon.
 */
const ICON_SIZES = { badge: "sm", sm: "md", md: "lg" } as const;

export function AllianceArt({
  slot,
  icon,
  tone = "special",
  size = "sm",
  className,
}: AllianceArtProps) {
  return (
    <span
      className={joinClasses(
        "ds-alliance-art",
        `ds-alliance-art--${size}`,
        toneClasses[tone],
        className,
      )}
      data-art-slot={slot}
      aria-hidden="true"
    >
      <Illustration
        name={allianceArtwork[slot]}
        icon={icon}
        size="fill"
        fallback={<Icon name={icon} size={ICON_SIZES[size]} />}
      />
    </span>
  );
}
