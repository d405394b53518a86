/*
 * Derives the gem balance and the weekly allowance from the list of movements, so that there is no
 * separate total to keep in step. Purchases are appended here; rewards are appended by the code
 * that grants them, after it has checked `allowanceLeft`.
 */
import type texts from "../../src/i18n/texts/economy.en";
import { refuse } from "../routeGroup";
import { weekAt } from "../season/calendar";
import type { Movement } from "./belongings";

type Ledger = Movement[];

/** Gems that a player can earn per week by playing. */
export const WEEKLY_CAP = 240;
const EARNED: readonly Movement["reason"][] = ["mission_reward", "daily_reward"];

export function balanceOf(ledger: Ledger): number {
  return sumOf(ledger);
}

export function allowanceLeft(ledger: Ledger, now: number): number {
  const week = weekAt(now);
  // Purchases don't restore the allowance: after earning 230 gems and spending 100, a player can
  // still earn 10 this week.
  const earned = ledger.filter(({ reason, at }) => EARNED.includes(reason) && weekAt(at) === week);
  return Math.max(0, WEEKLY_CAP - sumOf(earned));
}

/** Subtracts the price, or refuses if the balance is too low. */
export function spend(ledger: Ledger, price: number, of: string, at: number): void {
  const balance = balanceOf(ledger);
  if (balance < 0) refuseEconomy("negative_balance");
  if (balance < price) refuseEconomy("insufficient_funds");
  ledger.push({ gems: -price, reason: "store_purchase", of, at });
}

export type RefusalCode = keyof (typeof texts)["economy"]["errors"];

/**
 * The return type `never` lets callers go on without checking the refused case again.
 */
export function refuseEconomy(code: RefusalCode): never {
  refuse(422, { message: `economy.errors.${code}` });
}

const sumOf = (movements: readonly Movement[]) =>
  movements.reduce((sum, { gems }) => sum + gems, 0);
