/*
 * Shows the player bar, currency amounts, a game receipt and the profile header with sample data.
 * PlayerShelf builds one player and one set of handlers, then reuses them across variants that
 * differ in balances, counts and flags. Its single piece of state is whether the menu is open. The
 * sample numbers are written by hand, so related figures have to be kept in step.
 */
import { useState } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { Button } from "@/ui/buttons/Button";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { PlayerHud } from "@/ui/hud/PlayerHud";
import { ProfileHero } from "@/ui/hud/ProfileHero";
import { ReceiptCell } from "@/ui/hud/ReceiptCell";
import { ReceiptChange } from "@/ui/hud/ReceiptChange";
import { ReceiptSection } from "@/ui/hud/ReceiptSection";
import { ReceiptStrip } from "@/ui/hud/ReceiptStrip";
import { Icon } from "@/ui/icons/Icon";
import { PageSection } from "@/ui/surfaces/PageSection";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function PlayerShelf() {
  const say = useSay();
  const { format } = useNumberFormat();
  // Shared by all five player bars, so pressing the menu button in one changes menuOpen for the
  // others as well.
  const [menuOpen, setMenuOpen] = useState(false);
  const player = {
    publicId: "tr4k9x",
    name: say("نگار", "Nora"),
    username: "negar",
    avatar: "fox-coral",
    appearance: { frame: "frame-lagoon", banner: "banner-caspian", nameColor: "name-gold" },
    camp: 2,
  };
  // The props common to the player bars. They are spread first, so a prop written after the spread
  // would win over the one from here.
  const hud = {
    onProfile: ignore,
    onGems: ignore,
    // Reads menuOpen from the current render, and a new function is made on each render, so
    // repeated presses alternate between open and closed.
    onMenu: () => setMenuOpen(!menuOpen),
    menuOpen,
  };
  // The bars cover a middling, a large and a negative balance, then no player at all, then
  // balances that failed to load; the last two both pass null, and balancesFailed separates them.
  // In the receipt the signs are put in front of format, which gets the bare amount. The figures
  // must add up: 1200 + 18 = 1218 for the rating, also spelled out in its label, and 1234 + 6 =
  // 1240 for the gems.
  return (
    <>
      <PageSection title={say("نوار بازیکن", "Player bar")}>
        <PlayerHud
          {...hud}
          player={player}
          balances={{ gem: 1240 }}
          unreadCount={12}
          pendingCount={12}
        />
        <PlayerHud {...hud} player={player} balances={{ gem: 1_250_000 }} profileCurrent />
        <PlayerHud {...hud} player={player} balances={{ gem: -5 }} />
        <PlayerHud {...hud} player={null} balances={null} />
        <PlayerHud
          {...hud}
          player={player}
          balances={null}
          balancesFailed
          onRetryBalances={ignore}
        />
      </PageSection>
      <PageSection title={say("مقدارها", "Amounts")}>
        <div className="flex flex-wrap items-center gap-3">
          <CurrencyAmount currency="gem" amount={950} size="sm" compact />
          <CurrencyAmount currency="gem" amount={12500} compact />
          <CurrencyAmount currency="gem" amount={-40} size="lg" />
          <CurrencyAmount currency="gem" amount={120} muted strike />
        </div>
      </PageSection>
      <PageSection title={say("رسید بازی", "Receipt")}>
        <ReceiptStrip label={say("این بازی", "This game")}>
          <ReceiptCell
            label={say("رتبه", "Rating")}
            value={`+${format(18)}`}
            tone="up"
            state={say("نقره", "Silver")}
            change={{
              label: say("از ۱۲۰۰ به ۱۲۱۸", "From 1200 to 1218"),
              before: format(1200),
              after: format(1218),
            }}
            onOpen={ignore}
          />
          <ReceiptCell
            label={say("ارتفاع", "Altitude")}
            value={`−${format(12)}`}
            unit={say("متر", "m")}
            tone="down"
            onOpen={ignore}
          />
          <ReceiptCell loading label={say("تجربه", "Experience")} value="" />
        </ReceiptStrip>
        <h3 className="font-bold">{say("از این دست", "From this game")}</h3>
        <ReceiptSection
          id="receipt-gems"
          icon={<Icon name="gem" />}
          title={say("الماس", "Gems")}
          value={`+${format(6)}`}
          tone="up"
        >
          <ReceiptChange before={format(1234)} after={format(1240)} unit={say("الماس", "gems")} />
        </ReceiptSection>
      </PageSection>
      <ProfileHero
        player={{ ...player, honor: "summiteer" }}
        level={24}
        bio={say("عاشق تخته و چای.", "Fond of backgammon and tea.")}
        actions={<Button block>{say("ویرایش پروفایل", "Edit profile")}</Button>}
      />
      <ProfileHero compact player={{ publicId: "ar5", name: say("آرش", "Arash") }} />
    </>
  );
}
