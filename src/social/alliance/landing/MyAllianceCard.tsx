/*
 * Draws the player's own alliance as one large button with emblem, name, tag and capacity. The
 * alliance comes from the parent, while the number of waiting applications is read from the shared
 * pending state, so the two can change independently.
 */
import { isolateText } from "@/core/format";
import type { Alliance } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { AllianceCapacity, AllianceTag } from "@/ui/alliances/AllianceFacts";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { usePending } from "../../pending/pending";

interface MyAllianceCardProps {
  alliance: Alliance;
  onOpen: () => void;
}

export function MyAllianceCard({ alliance, onOpen }: MyAllianceCardProps) {
  const { t } = useTranslation();
  // Above zero, the count appears twice, in the badge and in the label; at zero both leave it out.
  const { allianceApplications: waiting } = usePending();
  // The label is put together as one text, since it has to carry what the badge shows: with three
  // applications, the phrase for opening the alliance is followed by the phrase for 3 in
  // parentheses.
  return (
    <Pressable
      label={`${t("alliance.landing.openMine", { name: isolateText(alliance.name) })}${
        waiting > 0 ? ` (${t("alliance.tabs.requestsCount", { count: waiting })})` : ""
      }`}
      className="ds-panel ds-my-alliance"
      data-testid="alliance-mine"
      onClick={onOpen}
    >
      <AllianceEmblem alliance={alliance} className="h-17 w-16" />
      <span className="min-w-0 flex-1">
        <span className="block font-extrabold text-ds-special text-ds-xs">
          {t("alliance.landing.yourAlliance")}
        </span>
        <span className="block wrap-anywhere font-extrabold text-ds-lg">
          <bdi>{alliance.name}</bdi>
        </span>
        <span className="flex flex-wrap items-center gap-x-3 gap-y-1 text-ds-muted text-ds-xs">
          <AllianceTag tag={alliance.tag} />
          <span className="inline-flex items-center gap-1">
            <Icon name="friends" size="sm" />
            <AllianceCapacity alliance={alliance} />
          </span>
          {waiting > 0 && (
            <Badge size="sm" tone="danger">
              {t("alliance.tabs.requestsCount", { count: waiting })}
            </Badge>
          )}
        </span>
      </span>
      <Icon name="arrowNext" className="ds-alliance-chevron" />
    </Pressable>
  );
}
