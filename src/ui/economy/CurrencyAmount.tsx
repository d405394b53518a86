/*
 * Shows an amount with its currency icon and adds the currency's name for screen readers. Both a
 * full and a compact text are formatted; the compact one is shown only on request and if it saves
 * space. The full amount stays available in the title and to screen readers.
 */
import type { CurrencyKind } from "@/domain/vocabulary";
import { useAmountFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { CurrencyIcon } from "./CurrencyIcon";

interface CurrencyAmountProps {
  currency: CurrencyKind;
  amount: number;
  size?: "sm" | "md" | "lg";
  muted?: boolean;
  /** Crossed out: a price before a discount. */
  strike?: boolean;
  /** Abbreviates large amounts. */
  compact?: boolean;
  className?: string;
}

const SIZES = {
  sm: { text: "text-ds-2xs", icon: "sm" },
  md: { text: "text-ds-xs", icon: "sm" },
  lg: { text: "text-ds-md", icon: "md" },
} as const;

/**
 * The Record type makes the compiler demand a colour for each currency kind.
 */
const CURRENCY_COLOURS: Record<CurrencyKind, string> = { gem: "text-ds-info" };

export function CurrencyAmount({
  currency,
  amount,
  size = "md",
  muted = false,
  strike = false,
  compact = false,
  className,
}: CurrencyAmountProps) {
  const { t, dir } = useTranslation();
  const full = useAmountFormat().format(amount);
  const short = useNumberFormat({ notation: "compact", maximumFractionDigits: 1 }).format(amount);
  // Compares the formatted lengths. If 12,500 becomes 12.5K, that is 5 characters instead of 6, so
  // the short form wins; 950 stays 950 and is shown in full.
  const shortened = compact && short.length < full.length;
  const name = t(`economy.currency.${currency}`);
  // `muted` takes precedence over the danger colour of negative amounts, and that over the
  // currency's own colour.
  return (
    <bdi
      dir={dir}
      title={`${full} ${name}`}
      className={joinClasses(
        "inline-flex items-center gap-1 font-extrabold",
        SIZES[size].text,
        muted ? "text-ds-muted" : amount < 0 ? "text-ds-danger" : CURRENCY_COLOURS[currency],
        strike && "line-through opacity-70",
        className,
      )}
    >
      <CurrencyIcon
        currency={currency}
        size={SIZES[size].icon}
        className={muted ? "opacity-60 grayscale" : undefined}
      />
      {shortened ? (
        <>
          <span aria-hidden="true">{short}</span>
          <span className="sr-only">{full}</span>
        </>
      ) : (
        <span>{full}</span>
      )}
      <span className="sr-only">{name}</span>
    </bdi>
  );
}
