/*
 * Draws one member of an alliance as a list item with a button for the profile and, beside it, an
 * optional extra control. `more` is placed after the button and not in it, because interactive
 * elements must not be nested. The role and the handle form the button's description, while its
 * label is a translated phrase around the member's name.
 */
import "./alliances.css";
import { memo, type ReactNode, useId } from "react";
import { isolateText } from "@/core/format";
import type { AllianceMember } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { AllianceRoleBadge } from "./AllianceFacts";

interface AllianceMemberRowProps {
  member: AllianceMember;
  /** The player's own row. */
  current?: boolean;
  /**
   * Gets the member's `publicId`, so a list can pass the same function to each row and `memo` can
   * skip unchanged rows. Without it the button has no click handler and the arrow is left out; the
   * arrow also gives way to `more`.
   */
  onOpen?: (publicId: string) => void;
  /** A button at the end of the row. */
  more?: ReactNode;
}

export const AllianceMemberRow = memo(function AllianceMemberRow({
  member,
  current = false,
  onOpen,
  more,
}: AllianceMemberRowProps) {
  const { t } = useTranslation();
  const id = useId();
  // `username` may be missing, and then the handle is omitted. The handle is set left to right so
  // that the @ stays in front in right-to-left languages.
  const { publicId, name, username, appearance, role } = member;
  return (
    <li className="ds-alliance-member" data-role={role} data-current={current || undefined}>
      <Pressable
        scale="none"
        className="ds-alliance-member__open"
        label={t("friends.openProfile", { name: isolateText(name) })}
        aria-describedby={id}
        onClick={onOpen && (() => onOpen(publicId))}
      >
        <Avatar
          url={member.avatarUrl}
          avatar={member.avatar}
          appearance={appearance}
          mark={member}
          className="ds-alliance-member__avatar"
        />
        <span className="ds-alliance-member__copy">
          <span className="ds-alliance-member__name">
            <PlayerName appearance={appearance} className="truncate">
              {name}
            </PlayerName>
            {current && (
              <Badge tone="special" size="sm">
                {t("alliance.roster.you")}
              </Badge>
            )}
          </span>
          <span id={id} className="ds-alliance-member__details">
            <AllianceRoleBadge medallion size="sm" role={role} />{" "}
            {username && (
              <span dir="ltr" className="ds-alliance-member__handle">
                {`@${username}`}
              </span>
            )}
          </span>
        </span>
        {onOpen && !more && <Icon name="arrowNext" size="sm" className="ds-alliance-chevron" />}
      </Pressable>
      {more && <span className="ds-alliance-member__more">{more}</span>}
    </li>
  );
});
