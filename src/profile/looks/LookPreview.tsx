import "./looks.css";
import { useMe } from "@/account/useMe";
import { Avatar } from "@/ui/avatars/Avatar";
import { applyEquipped } from "@/ui/avatars/cosmetics";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { ProfileBanner } from "@/ui/avatars/ProfileBanner";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface LookPreviewProps {
  /** Items to try on, in addition to what the player wears. */
  slugs?: readonly string[];
  /** Highlights an item that was just obtained. */
  celebrate?: boolean;
}

/** The player's portrait with these items. */
export function LookPreview({ slugs = [], celebrate = false }: LookPreviewProps) {
  const { me } = useMe();
  const appearance = applyEquipped(slugs, me?.appearance);
  return (
    <div className="ds-look-portrait" data-celebrate={celebrate || undefined}>
      <ProfileBanner appearance={appearance} />
      <span className={joinClasses("ds-look-portrait__face", celebrate && "ds-pop")}>
        <Avatar
          eager
          url={me?.avatarUrl}
          avatar={me?.avatar}
          appearance={appearance}
          className={celebrate ? "size-32" : "size-24"}
        />
      </span>
      <PlayerName appearance={appearance} className="ds-look-portrait__name">
        {me?.name}
      </PlayerName>
    </div>
  );
}
