/*
 * Shows single facts about an alliance, namely its tag, member count, join policy and role, for
 * use in rows and headers. Names come from translation keys built from the policy or role, while
 * tones and icons come from the tables of looks. Tags and counters are set from left to right,
 * whatever the direction of the page.
 */
import { upperCase } from "@/core/format";
import type { AllianceRole, AllianceSummary, JoinPolicy } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { CopyCode } from "@/ui/toasts/CopyCode";
import { AllianceArt } from "./AllianceArt";
import { POLICY_LOOKS, ROLE_LOOKS } from "./allianceLooks";

/** Isolated, so that a tag doesn't change the direction of the text around it. */
export function AllianceTag({ tag, className }: { tag: string; className?: string }) {
  // The brackets are inside the isolated element, so they stay in order around the tag: "abc" is
  // shown as "[ABC]".
  return (
    <bdi dir="ltr" className={joinClasses("ds-alliance-tag", className)}>
      {`[${upperCase(tag)}]`}
    </bdi>
  );
}

/** An alliance's tag; copies it when pressed. */
export function AllianceTagChip({ tag, className }: { tag: string; className?: string }) {
  // The copied code has no brackets: for "abc" it is "ABC", although the badge shows "[ABC]".
  return (
    <CopyCode code={upperCase(tag)} className={className}>
      <Badge size="sm" dir="ltr" className="font-mono" icon={<Icon name="copy" size="sm" />}>
        {`[${upperCase(tag)}]`}
      </Badge>
    </CopyCode>
  );
}

interface AllianceCapacityProps {
  alliance: Pick<AllianceSummary, "memberCount" | "memberCapacity">;
  className?: string;
}

/** Number of members and the maximum. */
export function AllianceCapacity({ alliance, className }: AllianceCapacityProps) {
  const { t } = useTranslation();
  const counts = { count: alliance.memberCount, capacity: alliance.memberCapacity };
  // Screen readers get the full label, and the short counter is hidden from them so that the
  // numbers aren't read twice.
  return (
    <span className={className}>
      <span className="sr-only">{t("alliance.capacityLabel", counts)}</span>
      <span dir="ltr" className="inline-block" aria-hidden="true">
        {t("alliance.counter", counts)}
      </span>
    </span>
  );
}

interface AlliancePolicyBadgeProps {
  policy: JoinPolicy;
  size?: "sm" | "md";
  className?: string;
}

export function AlliancePolicyBadge({ policy, size, className }: AlliancePolicyBadgeProps) {
  const { t } = useTranslation();
  // A policy without an entry in the table leaves the tone undefined instead of failing.
  return (
    <Badge tone={POLICY_LOOKS[policy]?.tone} size={size} className={className}>
      {t(`alliance.policies.${policy}`)}
    </Badge>
  );
}

interface AllianceRoleBadgeProps {
  role: AllianceRole;
  size?: "sm" | "md";
  /** Shows the role's picture instead of its icon. */
  medallion?: boolean;
  className?: string;
}

export function AllianceRoleBadge({
  role,
  size,
  medallion = false,
  className,
}: AllianceRoleBadgeProps) {
  const { t } = useTranslation();
  // A role without an entry looks like a member, but its name below still uses its own key.
  const { tone, icon, slot } = ROLE_LOOKS[role] ?? ROLE_LOOKS.member;
  const name = t(`alliance.roles.${role}`);
  return (
    <Badge
      tone={tone}
      size={size}
      title={name}
      className={className}
      icon={
        medallion ? (
          <AllianceArt slot={slot} icon={icon} tone={tone} size="badge" />
        ) : (
          <Icon name={icon} size="sm" />
        )
      }
    >
      {name}
    </Badge>
  );
}
