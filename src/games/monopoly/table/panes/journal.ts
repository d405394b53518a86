/*
 * Turns successive game states into a log of short texts and draws it as a pane. For each new
 * state, `absorb` joins two sources: the receipts that the state carries, and events that only
 * show when it is compared with the state before. The lines get a number, a round and a move, and
 * are kept oldest first. The pane and its attributes only read these finished lines; they never
 * look at the game state. The caller must pass states in the order of their `moveSeq`, each
 * together with its predecessor.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import type { DeckName, PropertyState, Receipt } from "../../state";
import type { PaneContext } from "../paneContext";
import { moneyText, spaceName } from "../words";
import { box, caption } from "./kit";

/**
 * The text is final when the line is made. It isn't translated or worded again when the pane is
 * redrawn.
 */
export interface JournalLine {
  /** The type of the receipt, or of the change between two states. */
  kind: string;
  text: string;
  /** Whether the viewer gains or loses by it. */
  tone: "plain" | "gain" | "loss";
  /** Whether the viewer is involved. */
  mine: boolean;
}

/**
 * A line as stored. `round` and `moveSeq` come from the state that was absorbed, so all lines of
 * one call share them.
 */
export interface DatedLine extends JournalLine {
  /** Increases with each line. */
  id: number;
  round: number;
  moveSeq: number;
}

/** The latest events of the game, oldest first. */
export interface Journal {
  /**
   * Each `absorb` that adds to the log replaces this array, so read it from the journal again
   * instead of keeping a reference.
   */
  readonly lines: readonly DatedLine[];
  /** Adds lines for everything that has happened since the previous state. */
  absorb(context: PaneContext, viewer: Viewer, before: PropertyState | null): void;
}

/** The player of this device. Null for spectators and on a shared device. */
export type Viewer = PlayerId | null;

/**
 * The oldest lines go first. Their ids aren't used again, because the counter goes on.
 */
const MAX_LINES = 80;

/** Receipts that have a separate text for the other player. */
const TO_YOU: readonly string[] = [
  "rent",
  "neighbors",
  "trade",
  "tradeDeclined",
  "tradeWithdrawn",
  "insolvent",
];
/**
 * Payments. They are a loss for the receipt's player and a gain for the other player, if there is
 * one.
 */
const COSTS: readonly string[] = ["rent", "tax", "repairs", "neighbors", "bail", "cardFee"];
/**
 * These are a gain for the receipt's player. They don't affect the tone for anybody else.
 */
const INCOME: readonly string[] = ["salary", "cardCredit"];

export function createJournal(): Journal {
  // Counted apart from the length of `lines`, which stops growing at the limit. The ids serve as
  // element keys and must stay unique.
  let serial = 0;
  const journal = {
    lines: [] as DatedLine[],
    absorb(context: PaneContext, viewer: Viewer, before: PropertyState | null) {
      const { state } = context;
      const { moveSeq, round } = state;
      // A state that isn't newer than `before` adds nothing. The journal doesn't remember which
      // states it has seen, so absorbing the same pair twice would add its lines twice.
      if (before && moveSeq <= before.moveSeq) return;
      const receiptLines = state.receipts.flatMap(
        (receipt) => receiptLine(context, viewer, receipt) ?? [],
      );
      // If states were missed, the differences can have other causes.
      const isNext = before && moveSeq === before.moveSeq + 1;
      // With move 41 before, move 42 is compared and move 44 adds only its receipts. The first
      // state, without a predecessor, also adds only receipts.
      const between = isNext ? transitionLines(context, viewer, before) : [];
      // The end of the draft closes its move, so it follows the receipts. Other differences come
      // before them: a pass that ends an auction is listed above the win that results from it.
      const isLast = ({ kind }: JournalLine) => kind === "draftDone";
      const lines = [
        ...between.filter((line) => !isLast(line)),
        ...receiptLines,
        ...between.filter(isLast),
      ].map((line) => ({ ...line, id: ++serial, round, moveSeq }));
      // With 79 lines stored and 3 new ones, the oldest 2 are dropped.
      journal.lines = [...journal.lines, ...lines].slice(-MAX_LINES);
    },
  };
  return journal;
}

/** Returns null for receipts without a text. */
export function receiptLine(
  context: PaneContext,
  viewer: Viewer,
  receipt: Receipt,
): JournalLine | null {
  const { t, name } = context;
  const { type, player, other = null, position, amount, deck, card } = receipt;
  // A card's text is looked up by deck and number, so a receipt that lacks either can't be worded.
  if (type === "card" && !isCard(deck, card)) return null;
  // The null checks matter: `other` is null on receipts without a second player, and a spectator's
  // null would match it.
  const isPlayer = viewer !== null && viewer === player;
  const isOther = viewer !== null && viewer === other;
  // Being the receipt's player takes precedence. The other player gets the neutral wording unless
  // the type is in `TO_YOU`, but the line still counts as theirs.
  const form = isPlayer
    ? "receiptYou"
    : isOther && TO_YOU.includes(type)
      ? "receiptToYou"
      : "receipt";
  const text = t(`ui.${form}.${type}`, {
    defaultValue: "",
    player: name(player),
    other: other === null ? t("ui.bank") : name(other),
    pos: position === undefined ? "" : spaceName(context, position),
    amount: amount === undefined ? "" : moneyText(context, amount),
    ...diceWords(context, receipt.dice),
    ...(deck !== undefined && { deck: t(`ui.decks.${deck}`), text: t(`cards.${deck}.${card}`) }),
  });
  // `defaultValue` makes a missing text empty, and such a receipt gets no line.
  if (!text) return null;
  const isCost = COSTS.includes(type);
  const wins = (isPlayer && INCOME.includes(type)) || (isOther && isCost);
  // For a rent of 50, the payer sees a loss, the receiver a gain and a spectator a plain line.
  // Without an amount, or with 0, the line is plain for everyone.
  const tone = !amount ? "plain" : isPlayer && isCost ? "loss" : wins ? "gain" : "plain";
  return { kind: type, text, tone, mine: isPlayer || isOther };
}

/**
 * Tests for an integer and not for a truthy value, so that card 0 counts.
 */
function isCard(deck: DeckName | undefined, card: number | undefined): boolean {
  return (deck === "news" || deck === "fund") && Number.isInteger(card);
}

/**
 * Dice of 3 and 4 also give the sum 7. With fewer than two dice neither value is passed to the
 * text.
 */
function diceWords({ t, num }: PaneContext, dice: readonly number[] | undefined): object {
  const [left, right] = dice ?? [];
  if (left === undefined || right === undefined) return {};
  return { dice: t("ui.dice", { left: num(left), right: num(right) }), sum: num(left + right) };
}

/** Events that only show as differences between two states. */
function transitionLines(
  context: PaneContext,
  viewer: Viewer,
  before: PropertyState,
): JournalLine[] {
  const { state, t, name } = context;
  const { auction, receipts, phase, turn } = state;
  const held = before.auction;
  const lines: JournalLine[] = [];
  // `ToYou` is only possible if `other` is passed, which just the offer does. Unlike receipts,
  // these texts have no empty default, so a new kind needs a text for each form it can take.
  const addLine = (kind: string, player: PlayerId, values: object = {}, other?: PlayerId) => {
    const form = player === viewer ? "You" : other !== undefined && other === viewer ? "ToYou" : "";
    const text = t(`ui.feed.${kind}${form}`, { player: name(player), ...values });
    lines.push({ kind, text, tone: "plain", mine: form !== "" });
  };
  // A resignation also clears the trade and the auction, which would look like other events.
  if (state.endReason === RESIGN_INTENT) return lines;

  if (before.phase === "buy" && auction?.kind === "deed" && !held) {
    addLine("declined", before.mainPlayer, { pos: spaceName(context, auction.position) });
  }
  // Space and kind together identify an auction. Bids and passes are only compared within the same
  // one.
  const isSame = auction && held?.position === auction.position && held.kind === auction.kind;
  if (isSame) {
    const { highBid, highBidder, passed, position } = auction;
    const pos = spaceName(context, position);
    // A null `highBidder` means that there is nobody to name, so no bid is reported.
    const isRaised = highBid !== held.highBid || highBidder !== held.highBidder;
    if (highBidder !== null && isRaised) {
      addLine("bid", highBidder, { pos, amount: moneyText(context, highBid) });
    }
    // `passed` accumulates, so only players who weren't in it before get a line.
    for (const player of passed)
      if (!held.passed.includes(player)) addLine("pass", player, { pos });
  }
  // When the auction is gone, its list of passes is gone too. The last move is therefore inferred:
  // whoever had the turn passed, unless the receipt names that same player as the winner.
  if (held && before.phase === "auction" && before.turn !== null && !auction) {
    const pos = spaceName(context, held.position);
    const won = receipts.find(({ type }) => type === "auctionWon");
    if (won?.player !== before.turn) addLine("pass", before.turn, { pos });
    if (!won && held.kind === "deed") {
      lines.push({
        kind: "unsold",
        text: t("ui.feed.unsold", { pos }),
        tone: "plain",
        mine: false,
      });
    }
  }
  if (before.phase === "draft" && phase === "pre") addLine("draftDone", state.mainPlayer);
  // The turn moves from the sender to the player who must answer, so the two states together give
  // both names.
  const isSent = phase === "tradeReply" && before.phase !== "tradeReply";
  if (isSent && before.turn !== null && turn !== null) {
    addLine("offer", before.turn, { other: name(turn) }, turn);
  }
  return lines;
}

/**
 * Shows the newest line first, with a heading above each run of lines from one round. Stored
 * rounds 1, 1, 2 become heading 2 with one line, then heading 1 with two.
 */
export function journalPane(context: PaneContext, lines: readonly DatedLine[]): HTMLElement {
  const { t, num } = context;
  const parts: HTMLElement[] = lines.toReversed().flatMap((line, index, all) => {
    const isFirst = line.round !== all[index - 1]?.round;
    const mark = t("ui.feed.roundMark", { n: num(line.round) });
    const attrs = { "data-key": `round/${line.round}` };
    return [
      ...(isFirst ? [box(context, "h4", "monopoly-heading", [mark], { attrs })] : []),
      box(context, "p", "monopoly-entry", [signOf(context, line.kind), line.text], {
        attrs: lineAttributes(line),
      }),
    ];
  });
  if (parts.length === 0) parts.push(caption(context, t("ui.feed.empty")));
  return box(context, "div", "monopoly-group monopoly-journal", parts);
}

/**
 * `data-mine` is present or absent, without a value: spreading `false` adds nothing.
 */
export function lineAttributes({ id, kind, tone, mine }: DatedLine): Record<string, string> {
  return {
    "data-key": `${id}`,
    "data-kind": kind,
    "data-tone": tone,
    ...(mine && { "data-mine": "" }),
  };
}

const DICE = `<rect x="3" y="3" width="18" height="18" rx="5"/><path d="M8 8h.01M12 12h.01M16 16h.01"/>`;
const CARD = `<path d="m12 3.5 2.6 5.6 6 .7-4.5 4.1 1.2 6L12 17l-5.3 2.9 1.2-6-4.5-4.1 6-.7z"/>`;
const HOUSE = `<path d="M3.5 11.5 12 4l8.5 7.500M6 9.500V20h12V9.5"/>`;
const COIN = `<circle cx="12" cy="12" r="8.5"/><path d="M12 8v8"/>`;
const DEAL = `<path d="M4 8.500h15M15.5 5l3.5 3.500M20 15.500H5M8.5 12 5 15.5 8.5 19"/>`;
const SCALES = `<path d="M12 4v16M8 20h8M5 7h14M5 7l-2.5 6.500h5zM19 7l-2.5 6.500h5z"/>`;
const BARS = `<path d="M4 4h16v16H4zM9.3 4v16M14.7 4v16"/>`;
const DOT = `<path d="M12 12h.01"/>`;

/** Icons by subject. All other lines have a dot. */
const SIGNS: Readonly<Record<string, string>> = {
  roll: DICE,
  utilityRoll: DICE,
  card: CARD,
  purchase: HOUSE,
  auctionWon: HOUSE,
  build: HOUSE,
  ...Object.fromEntries([...COSTS, ...INCOME].map((kind) => [kind, COIN])),
  trade: DEAL,
  offer: DEAL,
  tradeDeclined: DEAL,
  tradeWithdrawn: DEAL,
  bid: SCALES,
  pass: SCALES,
  declined: SCALES,
  unsold: SCALES,
  detained: BARS,
  insolvent: BARS,
};

/**
 * `kind` can be any receipt type or difference, so a kind without an entry falls back to the dot.
 */
function signOf(context: PaneContext, kind: string): HTMLElement {
  const html = strokedSvg("monopoly-entry-sign", SIGNS[kind] ?? DOT);
  return box(context, "span", "", [], { html });
}
