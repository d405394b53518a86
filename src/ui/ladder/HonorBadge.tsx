/*
 * Shows an honor as a badge whose tone, artwork and icon come from one table, and whose text comes
 * from a translation key built from the same value.
 */
import type { Honor } from "@/domain/vocabulary";
import { useTranslation } from "@/i18n/useTranslation";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";

/**
 * `as const` keeps the tones and icon names as literal types. A new honor needs an entry here and
 * a text under `damavand.honor`, since the badge reads its entry without a fallback.
 */
const LOOKS = {
  arash: { tone: "reward", artwork: "honorArash", icon: "trophy" },
  archer: { tone: "special", artwork: "honorArcher", icon: "target" },
  summiteer: { tone: "success", artwork: "honorSummiteer", icon: "flag" },
} as const;

interface HonorBadgeProps {
  honor: Honor;
  size?: "sm" | "md";
  className?: string;
}

export function HonorBadge({ honor, size, className }: HonorBadgeProps) {
  const { t } = useTranslation();
  const { tone, artwork, icon } = LOOKS[honor];
  return (
    <Badge
      tone={tone}
      size={size}
      className={className}
      icon={<Illustration name={artwork} icon={icon} tone={tone} size="badge" />}
    >
      {t(`damavand.honor.${honor}`)}
    </Badge>
  );
}
