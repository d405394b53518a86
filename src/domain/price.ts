import type { CurrencyKind } from "./vocabulary";

export interface Price {
  currency: CurrencyKind;
  /** Before the discount. */
  list: number;
  /** After the discount. */
  paid: number;
  /** 0 if there is no discount. */
  discount: number;
}
