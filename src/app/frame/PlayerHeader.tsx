/*
 * Connects the header display to the signed-in player's data: card, wallet and pending counts go
 * in, and presses come back as navigation, a wallet reload or the opening of the quick menu. The
 * menu is a separate chunk with its own texts, rendered only after the first press.
 */
import { Suspense, useState } from "react";
import { useWallet } from "@/account/economy/useWallet";
import { lateJourney } from "@/analytics/lateJourney";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { pendingBadgeTotal, usePending } from "@/social/pending/pending";
import { PlayerHud } from "@/ui/hud/PlayerHud";
import { useOwnCard } from "./useOwnCard";

const QuickMenu = lazyWithPreload(
  withTexts(
    () => import("./QuickMenu"),
    "profile",
    "notifications",
    "settings",
    "party",
    "friends",
    "chat",
    "economy",
  ),
);

export default function PlayerHeader() {
  const player = useOwnCard();
  const { wallet, failed, reload } = useWallet();
  const navigate = useAppNavigate();
  const { pathname } = useAppLocation();
  const pending = usePending();
  // Three states: null means never opened, so the menu's chunk isn't rendered; true is open; false
  // is closed but still mounted. Returning to null on closing would unmount the sheet at once
  // instead of passing it `open={false}`.
  const [menuOpen, setMenuOpen] = useState<boolean | null>(null);
  return (
    <>
      <PlayerHud
        player={player}
        balances={wallet?.balances ?? null}
        balancesFailed={failed}
        unreadCount={pending.unread}
        pendingCount={pendingBadgeTotal(pending)}
        profileCurrent={pathname === paths.profile}
        onProfile={() => {
          // Counted before the navigation, as with the other header buttons.
          lateJourney.use((journey) => journey.tap("header_profile"));
          navigate(paths.profile);
        }}
        // Gems are earned with missions.
        onGems={() => navigate(paths.missions)}
        onRetryBalances={reload}
        onMenu={() => setMenuOpen(true)}
        menuOpen={menuOpen ?? false}
      />
      {menuOpen !== null && (
        <Suspense>
          <QuickMenu open={menuOpen} onClose={() => setMenuOpen(false)} />
        </Suspense>
      )}
    </>
  );
}
