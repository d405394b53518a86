/*
 * Turns a rank tier into a toned badge with its artwork and translated name. Without a tier, a
 * neutral-looking timer badge says that placement is still going on.
 */
import type { RankTier } from "@/domain/vocabulary";
import { useTranslation } from "@/i18n/useTranslation";
import { tierArtwork } from "@/ui/artwork/rankArtwork";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";
import { TIER_LOOKS } from "./tiers";

interface TierBadgeProps {
  /** Null during placement matches. */
  tier: RankTier | null | undefined;
  className?: string;
}

export function TierBadge({ tier, className }: TierBadgeProps) {
  const { t } = useTranslation();
  // Has to come before the lookup: null and undefined have no entry in `TIER_LOOKS`, so
  // destructuring the result would throw.
  if (!tier) {
    return (
      <Badge className={className} icon={<Icon name="timer" size="sm" />}>
        {t("rank.placing")}
      </Badge>
    );
  }
  const { tone, icon } = TIER_LOOKS[tier];
  return (
    <Badge
      tone={tone}
      className={className}
      icon={<Illustration name={tierArtwork[tier]} icon={icon} tone={tone} size="badge" />}
    >
      {t(`rank.tier.${tier}`)}
    </Badge>
  );
}
