/*
 * Renders a buy button that states what will be left after the purchase, both visibly and in its
 * accessible name.
 */
import { canAfford, type Wallet } from "@/account/economy/economyFigures";
import type { Price } from "@/domain/price";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";

interface BuyButtonProps {
  /** Name of the item. */
  name: string;
  price: Price | null;
  /** Null if the balance isn't known. */
  wallet: Wallet | null;
  /**
   * The caller decides this. A price that can't be afforded only removes the remaining balance
   * here.
   */
  disabled: boolean;
  size?: "sm" | "md";
  onPress: () => void;
}

/** Buys without confirmation, so the button shows the remaining balance. */
export function BuyButton({ name, price, wallet, disabled, size, onPress }: BuyButtonProps) {
  const { t } = useTranslation();
  // Free items and unknown prices leave no balance to announce.
  const spends = price !== null && price.paid > 0 && canAfford(wallet, price);
  // With 100 gems and a price of 30 this is 70. It is shown only if `spends` holds.
  const left = (wallet?.balances.gem ?? 0) - (price?.paid ?? 0);
  const remains = spends && t("economy.store.remains", { price: price.paid, left });
  return (
    <Button
      size={size}
      aria-label={[`${t("economy.store.buy")}: ${name}`, remains].filter(Boolean).join(". ")}
      disabled={disabled}
      onClick={onPress}
    >
      <span className="shop-buy">
        {t("economy.store.buy")}
        {remains && <small>{remains}</small>}
      </span>
    </Button>
  );
}
