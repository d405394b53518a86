/*
 * Picks one building to put up, or one deed or building to turn into cash, and words the reason.
 * Both functions turn the legal choices of the state into candidates with their price or proceeds
 * and their effect on rent, sort them, and explain the first. The state they receive already
 * includes the staged bank lines, so the amounts build on that order. Nothing here changes the
 * state.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { bankLinePrice, nextPiece, previewBankLines } from "../bankRegister";
import { boardSpaces, districtMembers, HOTEL_LEVEL } from "../board";
import { cashReserve } from "../policy";
import { rentFor } from "../property";
import type { BankLineType, PropertyState } from "../state";
import type { PaneContext, TableAdvice } from "./paneContext";
import { districtName, spaceName } from "./words";

export function buildingAdvice(
  context: PaneContext,
  state: PropertyState,
  seat: PlayerId,
): TableAdvice | null {
  const { t, num } = context;
  // This cash should remain after building; a candidate that leaves less counts as unaffordable.
  const reserve = cashReserve(state, seat, "expert");
  const buildings = state.choices.flatMap(({ type, position }) => {
    if ((type !== "build" && type !== "claim") || position === undefined) return [];
    const level = state.buildings[position] ?? 0;
    // Rents are indexed by building level, so level + 1 is the rent after this piece. It is
    // undefined for a space without such a rent, which drops the candidate.
    const nextRent = boardSpaces[position]?.rents?.[level + 1];
    if (nextRent === undefined) return [];
    const price = bankLinePrice(state, { type, position });
    const left = state.cash[seat]! - price;
    const gain = nextRent - usualRent(state, position);
    return [{ type, position, level, price, gain, left, isAffordable: left >= reserve }];
  });
  // Affordable candidates come first, then the highest rent gain per unit of price, then the
  // cheaper one. The position settles what is left, so equal candidates give the same advice each
  // time.
  const [best] = buildings.sort(
    (one, other) =>
      Number(other.isAffordable) - Number(one.isAffordable) ||
      other.gain / other.price - one.gain / one.price ||
      one.price - other.price ||
      one.position - other.position,
  );
  if (!best) return null;

  const { position, price, gain, left } = best;
  const name = spaceName(context, position);
  // Affordable candidates sort first, so if the best one is unaffordable, they all are. The advice
  // is then to wait, and it carries no action.
  if (!best.isAffordable) {
    const reason = t("ui.advice.buildReserve", { left: num(left), reserve: num(reserve) });
    return { title: t("ui.advice.waitBuild", { name }), reason, position };
  }
  const isLast = state.phase === "buildingClaims" || state.bank[nextPiece(state, position)] === 1;
  const isHotel = best.level === HOTEL_LEVEL - 1;
  return {
    title: t(isHotel ? "ui.advice.buildHotel" : "ui.advice.buildHouse", { name }),
    reason: isLast
      ? t("ui.advice.lastPiece", { gain: num(gain) })
      : t("ui.advice.rentGain", { cost: num(price), gain: num(gain) }),
    position,
    action: best.type,
  };
}

/**
 * Typed as plain strings so that includes accepts any choice type, while satisfies still checks
 * the entries.
 */
const CASH_LINES: readonly string[] = ["sell", "sellGroup", "mortgage"] satisfies BankLineType[];

/**
 * Recommends what to sell or mortgage to raise the missing amount with the smallest loss of rent.
 */
export function cashAdvice(
  context: PaneContext,
  state: PropertyState,
  seat: PlayerId,
  gap: number,
): TableAdvice | null {
  const { t, num } = context;
  const { phase, choices } = state;
  const canCommit = phase === "bankDraft" && choices.some(({ type }) => type === "bankCommit");
  // The cash already covers the debt. Only an order that can be committed still needs advice.
  if (gap <= 0) {
    if (!canCommit) return null;
    return { title: t("ui.advice.orderCovers"), reason: t("ui.advice.afterCommit") };
  }
  const lines = choices.flatMap((choice) => {
    if (!CASH_LINES.includes(choice.type) || choice.position === undefined) return [];
    const [type, position] = [choice.type as BankLineType, choice.position];
    // Each line is previewed alone on top of the projected state; its proceeds are the difference
    // in cash.
    const after = previewBankLines(state, seat, [{ type, position }]);
    const amount = after.cash[seat]! - state.cash[seat]!;
    // A group sale changes buildings across the district, so its loss of rent is summed over all
    // the members.
    const spaces = type === "sellGroup" ? districtMembers(position) : [position];
    const loss = spaces.reduce(
      (lost, space) => lost + usualRent(state, space) - usualRent(after, space),
      0,
    );
    return [{ type, position, amount, loss, missing: Math.max(0, gap - amount) }];
  });
  // Covering the gap matters most, then losing little rent, then raising no more than needed. For
  // a gap of 240, a line that brings 200 has 40 missing and beats one that brings less.
  const [best] = lines.sort(
    (one, other) =>
      one.missing - other.missing ||
      one.loss - other.loss ||
      one.amount - other.amount ||
      one.position - other.position,
  );
  if (!best) {
    if (canCommit) {
      const title = t("ui.advice.orderShort", { gap: num(gap) });
      return { title, reason: t("ui.advice.reviewOrder") };
    }
    if (phase === "bankDraft" || choices.length === 0) return null;
    return {
      title: t("ui.advice.debtGap", { gap: num(gap) }),
      reason: t("ui.advice.noAssets"),
    };
  }

  const { type, position, amount, loss, missing } = best;
  // True if another line would also cover the gap but lose more rent, which makes the saved rent
  // the reason for this choice.
  const sparesRent = lines.some((line) => line.missing === 0 && line.loss > loss);
  const reason = missing > 0 ? "partialCash" : sparesRent ? "protectRent" : "coverCash";
  const isHotel = state.buildings[position] === HOTEL_LEVEL;
  const title = type === "sell" ? (isHotel ? "sellHotel" : "sellHouse") : type;
  return {
    title: t(`ui.advice.${title}`, {
      name: spaceName(context, position),
      district: districtName(context, position),
    }),
    reason: t(`ui.advice.${reason}`, { amount: num(amount), gap: num(gap), missing: num(missing) }),
    position,
    action: type,
  };
}

const USUAL_ROLL = 7;

/** The rent that other players pay on an average roll. */
function usualRent(state: PropertyState, position: number): number {
  // The fixed roll keeps comparisons fair: two results differ only through the state.
  return rentFor(state, position, null, USUAL_ROLL);
}
