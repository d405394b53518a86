/*
 * Turns a stage of the climb into a badge with a picture and a localized name. The summit flag
 * outranks the camp number in the tone, picture and name alike, so `camp` has no effect once it is
 * set. Picture and name can also be used without the badge.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { campArtwork } from "@/ui/artwork/rankArtwork";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";

export interface Stage {
  /** 0 before the first camp. */
  camp: number;
  summit?: boolean;
}

interface CampBadgeProps extends Stage {
  size?: "sm" | "md";
  className?: string;
}

export function CampBadge({ camp, summit = false, size, className }: CampBadgeProps) {
  const stageName = useStageName();
  return (
    <Badge
      tone={summit ? "reward" : camp > 0 ? "info" : "neutral"}
      size={size}
      className={className}
      icon={<StagePicture camp={camp} summit={summit} />}
    >
      {stageName({ camp, summit })}
    </Badge>
  );
}

export function StagePicture({ camp, summit = false }: Stage) {
  // Camps without an entry in campArtwork get the home picture; the cast only satisfies the type,
  // so the fallback is needed.
  const name: ArtworkKey = summit
    ? "summit"
    : (campArtwork[camp as keyof typeof campArtwork] ?? "homeDamavand");
  return <Illustration name={name} icon={summit ? "trophy" : "flag"} size="badge" />;
}

/** Returns a function that names a stage, for example "Camp 3". */
export function useStageName(): (stage: Stage) => string {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Returning a function lets a component call the hook once and then name several stages, even
  // inside a loop.
  return ({ camp, summit = false }) => {
    if (summit) return t("damavand.summit");
    return camp > 0 ? t("damavand.camp", { n: format(camp) }) : t("damavand.ground");
  };
}
