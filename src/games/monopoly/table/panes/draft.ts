/*
 * Builds the pane for the opening deed draft out of the current state and the player's unsent
 * pick. The seat on turn gets its offered deeds as pick buttons, a suggested deed to return with a
 * reason, and, once a pick matches a legal choice, a summary with a confirm button. Other viewers
 * get a line that names the player on turn, and both kinds of viewer can unfold all offers. The
 * pick is read from `draftChoice` in the context and is never changed here, so each call simply
 * renders what the context holds.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { deedPrice, districtMembers } from "../../board";
import { draftDeedValue } from "../../policy";
import { rentFor } from "../../property";
import type { PaneContext } from "../paneContext";
import { districtNote, moneyText, rentText, spaceGroup, spaceName } from "../words";
import { deedPaper } from "./deed";
import {
  box,
  choicesWith,
  decisions,
  disclosure,
  groupHeading,
  inDistrictColor,
  intentButton,
  lead,
  listed,
  paneButton,
} from "./kit";

/**
 * The most likely total of two dice, 6 of the 36 throws. It stands in for a real throw when rents
 * are compared before anyone has landed.
 */
const USUAL_ROLL = 7;

/** The opening draft: the player returns one of the offered deeds, and buys the others. */
export function draftPane(context: PaneContext): HTMLElement {
  const { state, mySeat, t, name } = context;
  const { draft, turn } = state;
  // This return also guards `allOffers`, which reads `state.draft` without a check of its own.
  if (!draft || turn === null) return box(context, "div", "monopoly-group");
  // Stays undefined unless the viewer's seat is on turn, and this decides both the first part and
  // the confirm part below.
  const offer = turn === mySeat ? draft.offers[turn] : undefined;
  return box(context, "div", "monopoly-group monopoly-market", [
    ...(offer
      ? ownOffer(context, turn, offer)
      : [lead(context, t("ui.draft.turnOf", { name: name(turn) }))]),
    disclosure(context, "offers", t("ui.draft.allOffers"), allOffers(context)),
    offer && returnDecision(context, turn, offer),
  ]);
}

function ownOffer(context: PaneContext, seat: PlayerId, offer: readonly number[]): HTMLElement[] {
  const { state, t, num, enabled, draftChoice } = context;
  const suggested = suggestedReturn(context, seat, offer);
  const picks = offer.map((position) => {
    const isPicked = position === draftChoice;
    // Skips the deed itself, because its own group contains it and every deed would otherwise
    // count as paired.
    const hasPair = offer.some((other) => other !== position && isGrouped(position, other));
    const pick = paneButton(context, "draft-select", spaceName(context, position), {
      className: "monopoly-pick",
      isDisabled: !enabled,
      small: hasPair ? groupHeading(context, position) : undefined,
      attrs: { "data-pos": `${position}`, "aria-pressed": `${isPicked}` },
    });
    pick.append(box(context, "b", "", [moneyText(context, deedPrice(position))]));
    if (position === suggested) {
      pick.append(box(context, "small", "monopoly-pick-hint", [t("ui.advice.suggested")]));
    }
    return inDistrictColor(pick, position);
  });
  const parts = [
    lead(context, t("ui.draft.pickOne", { n: num(offer.length - 1) })),
    box(context, "div", "monopoly-picks", picks),
  ];
  // With a single offered deed nothing would be kept, and `returnReason` can't work with an empty
  // list.
  if (suggested !== null && offer.length > 1) {
    const kept = offer.filter((position) => position !== suggested);
    const summary = t("ui.draft.whyReturn", { name: spaceName(context, suggested) });
    parts.push(disclosure(context, "opening-hint", summary, [returnReason(context, kept, seat)]));
  }
  // The position is part of the disclosure key, so another pick gets another key.
  if (draftChoice !== null && state.draft) {
    parts.push(
      disclosure(context, `draft-deed-${draftChoice}`, t("ui.deed.details"), [
        deedPaper(context, draftChoice, true),
      ]),
    );
  }
  return parts;
}

/**
 * Finds the offered deed that is worth least to this seat. The result is null when none of the
 * offered deeds has a legal choice.
 */
function suggestedReturn(
  context: PaneContext,
  seat: PlayerId,
  offer: readonly number[],
): number | null {
  const { state } = context;
  let [least, suggested] = [Number.POSITIVE_INFINITY, null as number | null];
  for (const position of offer) {
    if (!state.choices.some((choice) => choice.position === position)) continue;
    const value = draftDeedValue(state, position, seat, "expert");
    // The strict comparison keeps the earlier deed on a tie: values of 90, 60 and 60 suggest the
    // second deed, not the third.
    if (value < least) [least, suggested] = [value, position];
  }
  return suggested;
}

/**
 * Tries the strongest reason first: a whole district among the kept deeds, then two deeds of one
 * district, then the best rent. `kept` must hold at least one deed, because the last step reduces
 * without a start value.
 */
export function returnReason(
  context: PaneContext,
  kept: readonly number[],
  seat: PlayerId,
): string {
  const { state, t } = context;
  const whole = kept.find((position) => {
    const members = districtMembers(position);
    // `every` is true for an empty list, so without the length check a deed with no district
    // members would pass as a complete district.
    return members.length > 0 && members.every((street) => kept.includes(street));
  });
  if (whole !== undefined) {
    return t("ui.draft.keepDistrict", { district: groupHeading(context, whole) });
  }
  const paired = kept.find((position) =>
    kept.some((other) => other !== position && districtMembers(position).includes(other)),
  );
  if (paired !== undefined) {
    return t("ui.draft.keepPair", { district: groupHeading(context, paired) });
  }
  // Pretends that the seat already owns the kept deeds, so the rent is worked out under that
  // ownership. The list is a copy, and the real state stays as it is.
  const owners = state.owners.map((owner, position) => (kept.includes(position) ? seat : owner));
  const after = { ...state, owners };
  const rent = (position: number) => rentFor(after, position, null, USUAL_ROLL);
  // On equal rents the earlier deed stays: 20, 25 and 25 pick the second.
  const best = kept.reduce((one, other) => (rent(other) > rent(one) ? other : one));
  const amount = rentText(context, after, best);
  return t("ui.draft.keepRent", { deed: spaceName(context, best), amount });
}

function returnDecision(
  context: PaneContext,
  seat: PlayerId,
  offer: readonly number[],
): HTMLElement | null {
  const { state, t, draftChoice } = context;
  // The result is an index into `state.choices`, which the confirm button needs. A pick without a
  // matching choice finds none, and the whole part is left out.
  const [index] = choicesWith(context, ({ position }) => position === draftChoice);
  if (draftChoice === null || index === undefined) return null;
  const kept = offer.filter((position) => position !== draftChoice);
  // Prices of 60, 100 and 140 with the 100 deed returned give 200 to pay, so 1500 in cash would
  // leave 1300.
  const paid = kept.reduce((sum, position) => sum + deedPrice(position), 0);
  const names = listed(
    context,
    kept.map((position) => spaceName(context, position)),
  );
  const cost = t("ui.draft.cost", {
    paid: moneyText(context, paid),
    left: moneyText(context, state.cash[seat]! - paid),
  });
  const name = spaceName(context, draftChoice);
  return decisions(context, [
    box(context, "p", "monopoly-kept", [t("ui.draft.keeping", { names })]),
    box(context, "output", "", [cost]),
    intentButton(context, index, t("ui.draft.confirm", { name }), { isPrimary: true }),
  ]);
}

function allOffers(context: PaneContext): HTMLElement[] {
  const { state, mySeat, t, name } = context;
  const { queue, offers } = state.draft!;
  return [
    box(context, "p", "monopoly-caption", [
      t("ui.draft.order", { names: listed(context, queue.map(name)) }),
    ]),
    ...queue.flatMap((player) => [
      box(context, "h5", "monopoly-heading", [
        player === mySeat ? t("ui.draft.yours") : t("ui.draft.theirs", { name: name(player) }),
      ]),
      box(
        context,
        "ul",
        "monopoly-items",
        offers[player]!.map((position) => offeredDeed(context, position, offers[player]!, player)),
      ),
    ]),
  ];
}

function offeredDeed(
  context: PaneContext,
  position: number,
  offer: readonly number[],
  player: PlayerId,
): HTMLElement {
  const { mySeat, t, num, join } = context;
  // Counts the deed itself too, so a pair starts at 2 and a lone deed gives 1, which shows no pair
  // text.
  const count = offer.filter((other) => isGrouped(position, other)).length;
  const district = groupHeading(context, position);
  const words = join(
    spaceName(context, position),
    moneyText(context, deedPrice(position)),
    count > 1 && t("ui.draft.pair", { n: num(count), district }),
    player === mySeat && districtNote(context, position),
  );
  return inDistrictColor(box(context, "li", "monopoly-item", [words]), position);
}

function isGrouped(position: number, other: number): boolean {
  return spaceGroup(position).includes(other);
}
