/*
 * Connects the property game to the runtime. A move is first compared with the legal choices of
 * its player, then played on a copy of the state, and finally the derived fields are rebuilt so
 * that they match the new table. The same choices supply the moves for absent players, while views
 * remove what a player may not see.
 */
import type { GameRules } from "@/runtime/rules/gameRules";
import { isActionList } from "@/runtime/rules/legalActions";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { compactLegalList, sameRecord } from "./choiceList";
import { baseChoices, choicesFor } from "./choices";
import { deriveFields } from "./derivedFields";
import { kit } from "./kit";
import { playMove } from "./moves";
import { readPropertyState } from "./savedState";
import type { ActionType, PropertyAction, PropertyState } from "./state";
import { readTable } from "./stateShape";
import { initialPropertyState, nextPrimaryTurn } from "./turns";

const rules: GameRules<PropertyState> = {
  gameId: kit.gameId,
  version: 3,

  initialState: (players, _, random) => initialPropertyState(players, random),

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  applyMove(state, playerId, move, random) {
    const checked = checkMove(state, playerId, move);
    // The given state stays as it was. Receipts start empty, so they describe just this move.
    const next = cloneState(state);
    next.receipts = [];
    playMove(next, playerId, checked, random);
    // The flag is set while a move is played and cleared here, because a saved state may not
    // contain it.
    if (next.forceEnd) {
      next.forceEnd = false;
      nextPrimaryTurn(next);
    }
    const counted = next.turn === playerId ? kit.bumpAction(next) : kit.bumpMove(next);
    // Comes last, as the stock, worth and choices follow from all the changes above.
    deriveFields(counted);
    return counted;
  },

  currentActors: kit.actorFromTurn,

  checkResult: kit.rankedResult,

  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId) ? compactLegalList(choicesFor(state, playerId)) : [],

  readState: readPropertyState,
  readView,

  forPlayer: viewFor,

  forPublic: (state) => viewFor(state, null),

  // In the draft, each return restarts the clock although the phase stays the same.
  restartsTurnClock: (before, after) => before.phase !== after.phase || after.phase === "draft",

  withStandIn: (move, standIn) => {
    const { standIn: _, ...own } = move;
    return standIn ? { ...own, standIn } : own;
  },

  standInAction(state, playerId, move) {
    const chosen = move.standIn === true && standInChoice(state, playerId);
    return chosen ? { ...chosen, standIn: true } : move;
  },
};

export default rules;

function checkMove(state: PropertyState, player: PlayerId, sent: GameMove): PropertyAction {
  const resigns = kit.guardTurnMove(state, player, sent);
  const { standIn: _, ...move } = sent;
  // A resignation with extra fields falls through to the list of choices.
  if (resigns && sameRecord(move, { type: RESIGN_INTENT })) return { type: RESIGN_INTENT };
  const domain = compactLegalList(choicesFor(state, player));
  // A compact list finds a move by its index. The first index may be 0, so the result is compared
  // with `null`.
  const isLegal = isActionList(domain)
    ? domain.indexOf(move) !== null
    : domain.some((choice) => sameRecord(choice, move));
  return isLegal ? (move as PropertyAction) : kit.illegal("invalid_action");
}

/**
 * Hides the order of the cards from everybody, and an offer from all but its sender and, once it is
 * sent, its recipient.
 */
function viewFor(state: PropertyState, viewer: PlayerId | null): PropertyState {
  const { trade, phase } = state;
  const hidden = { ...state, deck: [] as never };
  // The choices go together with a hidden trade, since they name its deeds.
  const sees =
    !trade || viewer === trade.sender || (phase === "tradeReply" && viewer === trade.recipient);
  return sees ? hidden : { ...hidden, trade: null, choices: [] };
}

function readView(raw: unknown): PropertyState | null {
  // A view has no decks, so the checks for a full state would refuse it.
  const seen = readTable(raw);
  return seen && { ...seen, deck: [] as never };
}

/** The moves for an absent player, by priority. */
const STAND_INS: readonly ActionType[] = [
  "bankCancel",
  "tradeCancel",
  "tradeReject",
  "pass",
  "skipClaim",
  "payDebt",
  "sellGroup",
  "sell",
  "mortgage",
  "bankrupt",
  "draftReturn",
];
/** These are played for an absent player only to pay a debt. */
const ONLY_IN_DEBT: readonly ActionType[] = ["sellGroup", "sell", "mortgage"];
const WAYS_ON: readonly ActionType[] = ["endTurn", "roll", "decline"];

/**
 * Takes the first type in `STAND_INS` that is offered. If there is none, the first offered choice
 * in `WAYS_ON` is played, in the order of the choices.
 */
function standInChoice(state: PropertyState, player: PlayerId): PropertyAction | undefined {
  const choices = baseChoices(state, player);
  for (const type of STAND_INS) {
    if (state.phase !== "debt" && ONLY_IN_DEBT.includes(type)) continue;
    const choice = choices.find((each) => each.type === type);
    if (choice) return choice;
  }
  return choices.find(({ type }) => WAYS_ON.includes(type));
}
