import type { CurrencyKind } from "./vocabulary";

/** What the shop asks for something. */
export interface Price {
  currency: CurrencyKind;
  /** Before any discount. */
  list: number;
  /** What is to be paid. */
  paid: number;
  /** More than 0 while the price is reduced. */
  discount: number;
}
