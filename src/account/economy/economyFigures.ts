import { isNumber, isText } from "@/core/checks";
import { or, type Reader } from "@/core/reading";
import type { Price } from "@/domain/price";
import type { CurrencyKind } from "@/domain/vocabulary";
import { hasText } from "@/i18n/translation";

export interface Wallet {
  balances: Partial<Record<CurrencyKind, number>>;
  /** Gems that can still be earned this week. */
  weekly?: { remaining: number; cap: number };
}

export interface Priced<P extends Price = Price> {
  prices: { gem: P | null };
}

export interface Titled {
  /** Sent by the server, which can offer items that this build has no text for. */
  titleKey: string;
  fallbackTitleKey?: string | null;
}

export interface DailyRewards {
  week?: { claimed: number; rewards: readonly unknown[] } | null;
  claimedToday: boolean;
}

/** With a negative balance, not even free items are available. */
export function canAfford(
  wallet: Wallet | null,
  { currency, paid }: Pick<Price, "currency" | "paid">,
): boolean {
  const balance = wallet?.balances[currency] ?? 0;
  return wallet !== null && balance >= 0 && balance >= paid;
}

export function gemPrice<P extends Price>(item: Priced<P>): P | null {
  return item.prices.gem;
}

export function itemTitle(t: (key: string) => string, item: Titled): string {
  if (!hasText(item.titleKey) && item.fallbackTitleKey) return t(item.fallbackTitleKey);
  return t(item.titleKey);
}

/** Returns today's step of the week's rewards, counted from 1. */
export function dailyStep({ week, claimedToday }: DailyRewards) {
  const total = week?.rewards.length ?? 0;
  if (!week || total === 0) return null;
  const today = claimedToday ? week.claimed : week.claimed + 1;
  return { step: Math.min(total, Math.max(1, today)), total };
}

/** Formats a change with its sign, using the typographic minus. */
export function signedAmount(format: Pick<Intl.NumberFormat, "format">, delta: number): string {
  const sign = delta === 0 ? "" : delta > 0 ? "+" : "−";
  return sign + format.format(Math.abs(delta));
}

export function changeDirection(delta: number): "up" | "down" | "flat" {
  if (delta === 0) return "flat";
  return delta > 0 ? "up" : "down";
}

/** Ids are strings; some servers send numbers. */
export const readId: Reader<string> = (id) => (isNumber(id) ? `${id}` : or(isText, "")(id));
