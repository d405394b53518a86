/*
 * Puts the account button, a wallet button for each entry of `CURRENCY_KINDS` and the menu button
 * in one row. Balances pass down unchanged; each wallet button picks its own amount and lets
 * `readoutState` decide between loading, failed, debt and ready. That state then selects the
 * picture, the label and what a press does, so these three must stay in agreement.
 */
import "./playerHud.css";
import type { PlayerCard } from "@/domain/people";
import { CURRENCY_KINDS, type CurrencyKind } from "@/domain/vocabulary";
import { useAmountFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Pressable } from "@/ui/buttons/Pressable";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { CurrencyIcon } from "@/ui/economy/CurrencyIcon";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { HudAccount } from "./HudAccount";
import { readoutState } from "./walletReadout";

/**
 * A currency may be missing; `WalletButton` then counts it as 0.
 */
type Balances = Partial<Record<CurrencyKind, number>>;

interface PlayerHudProps {
  player: PlayerCard | null;
  /** Null while unknown. */
  balances: Balances | null;
  /**
   * Matters only while the amounts are unknown and `onRetryBalances` is given.
   */
  balancesFailed?: boolean;
  unreadCount?: number;
  /** Number of pending items on the player's own pages. */
  pendingCount?: number;
  /** The profile is the current page. */
  profileCurrent?: boolean;
  onProfile: () => void;
  /**
   * Called by the wallet button of every currency, not only for gems.
   */
  onGems: () => void;
  /**
   * Without it a failed load looks like one that is still running, because a press couldn't repeat
   * it.
   */
  onRetryBalances?: () => void;
  onMenu: () => void;
  menuOpen?: boolean;
}

/**
 * Limit for the menu's badge.
 */
const MAX_COUNTED = 9;

/** The header of the application: portrait, gems and menu. */
export function PlayerHud({
  player,
  balances,
  balancesFailed = false,
  unreadCount = 0,
  pendingCount = 0,
  profileCurrent = false,
  onProfile,
  onGems,
  onRetryBalances,
  onMenu,
  menuOpen = false,
}: PlayerHudProps) {
  const { t } = useTranslation();
  return (
    <div className="ds-player-hud">
      <HudAccount
        player={player}
        pendingCount={pendingCount}
        current={profileCurrent}
        onOpen={onProfile}
      />
      {CURRENCY_KINDS.map((currency) => (
        <WalletButton
          key={currency}
          currency={currency}
          balances={balances}
          failed={balancesFailed}
          onOpen={onGems}
          onRetry={onRetryBalances}
        />
      ))}
      <IconButton
        emblem={
          <Illustration name="menu" icon="menu" size="fill" fallback={<Icon name="menu" />} />
        }
        label={t("nav.quickMenu")}
        badge={unreadCount}
        badgeMax={MAX_COUNTED}
        expanded={menuOpen}
        className="ds-player-hud__menu"
        onClick={onMenu}
      />
    </div>
  );
}

interface WalletButtonProps {
  currency: CurrencyKind;
  balances: Balances | null;
  failed: boolean;
  onOpen: () => void;
  onRetry?: () => void;
}

/** Amounts from here on are abbreviated. */
const LONG_AMOUNT = 1_000_000;

/**
 * Shows one balance and opens the shop action, or retries the load if it has failed.
 */
function WalletButton({ currency, balances, failed, onOpen, onRetry }: WalletButtonProps) {
  const { t } = useTranslation();
  const { format } = useAmountFormat();
  // Null only if all balances are unknown. With known balances of `{}`, the amount is 0 and is
  // shown as such.
  const amount = balances && (balances[currency] ?? 0);
  // A known amount wins over a failure: 50 gives "ready" and -50 gives "debt", even if the last
  // load failed. Null gives "failed" or "loading".
  const state = readoutState(amount, failed && onRetry !== undefined);
  // Uses the size without the sign: 999,999 is written out, while 1,000,000 and -1,000,000 are
  // both shortened.
  const long = amount !== null && Math.abs(amount) >= LONG_AMOUNT;

  const action = t(`nav.wallet.${currency}`);
  // Tests the amount first, so that 0 is read out as a balance and not as unknown.
  const label =
    amount !== null
      ? t("nav.wallet.balanceAction", {
          amount: format(amount),
          currency: t(`economy.currency.${currency}`),
          action,
        })
      : t(state === "failed" ? "nav.wallet.retryAction" : "nav.wallet.unknownAction", { action });

  // A press while loading still calls `onOpen`. Only "failed" switches to `onRetry`, which is
  // defined then, because `readoutState` got false otherwise.
  return (
    <Pressable
      scale="control"
      label={label}
      className="ds-player-hud__wallet"
      onClick={state === "failed" ? onRetry : onOpen}
    >
      <span
        className={joinClasses("ds-player-hud__balance", long && "ds-player-hud__balance--long")}
        data-state={state}
      >
        {amount !== null ? (
          <CurrencyAmount currency={currency} amount={amount} compact={long} />
        ) : (
          <>
            <CurrencyIcon currency={currency} />
            {state === "failed" ? (
              <Icon name="refresh" size="sm" />
            ) : (
              <span className="ds-player-hud__pending" />
            )}
          </>
        )}
      </span>
      {state !== "failed" && (
        <span className="ds-player-hud__plus">
          <Icon name="plus" size="sm" />
        </span>
      )}
    </Pressable>
  );
}
