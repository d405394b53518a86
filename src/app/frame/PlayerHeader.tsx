import "@/ui/hud/playerHud.css";
import { Suspense, useState } from "react";
import { useMe } from "@/account/useMe";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import { useStore } from "@/core/useStore";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { partyInbox } from "@/social/party/partyInbox";
import { useOpenInvites } from "@/social/party/useOpenInvites";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { IconButton } from "@/ui/buttons/IconButton";

const QuickMenu = lazyWithPreload(
  withTexts(() => import("./QuickMenu"), "profile", "settings", "party"),
);

/** Who is playing, and the quick menu. */
export default function PlayerHeader() {
  const { t } = useTranslation();
  const { me } = useMe();
  const [menuOpen, setMenuOpen] = useState<boolean | null>(null);
  return (
    <div className="ds-player-hud">
      <div className="ds-player-hud__account">
        <span className="ds-player-hud__portrait">
          <Avatar
            eager
            url={me?.avatarUrl}
            avatar={me?.avatar}
            appearance={me?.appearance}
            mark={me}
            className="size-full"
          />
        </span>
        {me && (
          <PlayerName appearance={me.appearance} className="ds-player-hud__name">
            {me.name}
          </PlayerName>
        )}
      </div>
      <IconButton
        icon="menu"
        label={t("nav.quickMenu")}
        badge={useOpenInvites(useStore(partyInbox)).length}
        expanded={menuOpen ?? false}
        onClick={() => setMenuOpen(true)}
      />
      {menuOpen !== null && (
        <Suspense>
          <QuickMenu open={menuOpen} onClose={() => setMenuOpen(false)} />
        </Suspense>
      )}
    </div>
  );
}
