import "@/ui/hud/playerHud.css";
import { Suspense, useState } from "react";
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { pendingBadgeTotal, usePending } from "@/social/pending/pending";
import { IconButton } from "@/ui/buttons/IconButton";
import { HudAccount } from "@/ui/hud/HudAccount";

const QuickMenu = lazyWithPreload(
  withTexts(
    () => import("./QuickMenu"),
    "profile",
    "settings",
    "party",
    "friends",
    "chat",
    "support",
  ),
);

/** Who is playing, and the quick menu. */
export default function PlayerHeader() {
  const { t } = useTranslation();
  const { me } = useMe();
  const navigate = useAppNavigate();
  const { pathname } = useAppLocation();
  const [menuOpen, setMenuOpen] = useState<boolean | null>(null);
  return (
    <div className="ds-player-hud">
      <HudAccount
        player={me}
        current={pathname === paths.profile}
        onOpen={() => navigate(paths.profile)}
      />
      <IconButton
        icon="menu"
        label={t("nav.quickMenu")}
        badge={pendingBadgeTotal(usePending())}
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
