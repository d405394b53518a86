/*
 * Shows what is paid and, if `discount` is positive, the list price before it, small, muted and
 * struck through. Both amounts share one currency, and `size` applies only to the paid one.
 */
import type { Price } from "@/domain/price";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { CurrencyAmount } from "./CurrencyAmount";

interface PriceTagProps {
  price: Price;
  size?: "sm" | "md" | "lg";
  className?: string;
}

/** A price, after the former price if it is reduced. */
export function PriceTag({ price, size = "md", className }: PriceTagProps) {
  const { currency, list, paid, discount } = price;
  return (
    <span className={joinClasses("inline-flex flex-wrap items-center gap-2", className)}>
      {discount > 0 && <CurrencyAmount currency={currency} amount={list} size="sm" muted strike />}
      <CurrencyAmount currency={currency} amount={paid} size={size} />
    </span>
  );
}
