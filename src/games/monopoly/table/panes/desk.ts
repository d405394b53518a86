import "./panes.css";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { PropertyAction, PropertyState, TradeOffer } from "../../state";
import { adviceLine, estateAdvice, turnAdvice } from "../advice";
import type { PaneId } from "../controls";
import { NOTHING_UNSENT, type PaneContext, type TableAdvice, type Unsent } from "../paneContext";
import { checkBid } from "./auction";
import { type OpenPane, paneContent, panePicture, paneSubject, paneTitle } from "./content";
import type { BookFilter } from "./deed";
import { needsSecondTap } from "./estate";
import { createJournal, type DatedLine, receiptLine } from "./journal";
import { amountIn } from "./kit";
import { type Notice, noticesOf } from "./notices";
import { panel } from "./panel";
import { paneText } from "./paneText";
import { rulesBody } from "./rules";
import { nextStep, type OfferPlan } from "./sending";
import { finalStandings } from "./standings";
import { payerOf, shownCash } from "./trade";

/**
 * The panes over the board, with journal, notices and advice. It is loaded after the board. The
 * table passes it every state, and all clicks that it doesn't handle itself.
 */
export interface Desk {
  /** Input that hasn't been sent as a move yet. */
  readonly unsent: Unsent;
  /** Translates a text key, including those of the panes. */
  readonly t: PaneContext["t"];
  /** Updates journal and notices for a new state, and closes a pane that has become irrelevant. */
  follow(state: PropertyState, before: PropertyState | null): void;
  /** Called when the board has shown this state. Shows its most important notice. */
  showNotice(state: PropertyState): void;
  /** Called when the board rests. Shows pending notices and updates the open pane. */
  paint(state: PropertyState): void;
  advice(context: PaneContext): TableAdvice | null;
  adviceLine: typeof adviceLine;
  /** The latest line of the journal, up to this state. */
  newest(state: PropertyState): DatedLine | null;
  /** The journal's lines about the change that led to this state. */
  linesAt(state: PropertyState): string | null;
  /** The latest effect of the player's roll, as text. */
  outcomeOfRoll(context: PaneContext): string | null;
  standings: typeof finalStandings;
  open(pane: PaneId): void;
  openRules(): void;
  inspect(position: number): void;
  press(button: HTMLElement): void;
  close(): void;
  /** Called when a move has failed: the ones that were to follow it aren't sent. */
  dropPlan(): void;
}

export interface DeskTable {
  context(): PaneContext | null;
  /** Plays a copy of the choice. Returns false while another move is pending. */
  play(choice: PropertyAction): boolean;
  refresh(): void;
}

const CONFIRM_MS = 4000;
/** Ignore taps for this long after a pane has closed by itself. */
const SURPRISE_MS = 350;
const TAP_EVENTS = ["touchstart", "mousedown", "click"];

export function createDesk(
  table: BaseGameModule<PropertyState>,
  { context: contextNow, play, refresh }: DeskTable,
): Desk {
  const journal = createJournal();
  let unsent: Unsent = NOTHING_UNSENT;
  let pane: OpenPane | null = null;
  let filter: BookFilter = "all";
  let plan: OfferPlan | null = null;
  let notices: (Notice & { moveSeq: number })[] = [];
  /** The `data-mp` of the button that opened the first pane. It gets the focus back. */
  let opener: string | undefined;
  let cancelDisarming = () => {};
  /**
   * The greatest height of the open auction pane so far. The pane doesn't shrink when the turn
   * changes.
   */
  let auctionHeight = 0;
  const viewer = () => (table.spectating() ? null : (table.host?.match.myPlayerId ?? null));

  function showNotice({ moveSeq }: PropertyState): void {
    const notice = notices.findLast((each) => each.moveSeq <= moveSeq);
    notices = notices.filter((each) => each.moveSeq > moveSeq);
    if (notice) table.showNotice(notice.text, notice.icon);
  }

  function arm(identity: string | null): void {
    cancelDisarming();
    if (unsent.armed === identity) return;
    unsent = { ...unsent, armed: identity };
    if (identity !== null) cancelDisarming = table.later(CONFIRM_MS, () => arm(null));
    draw();
  }

  function draw(): void {
    const context = contextNow();
    const { sheet } = table.els;
    if (!pane || !context) return;
    const isShown = sheet?.dataset.subject?.startsWith(pane.id);
    if (pane.id === "bargain" && isShown && awaitsOffer(context.state)) {
      for (const button of sheet!.querySelectorAll("[data-mp]")) {
        button.setAttribute("aria-disabled", "true");
      }
      return;
    }
    const content = paneContent(context, pane, journal.lines);
    // The pane covers the line above the board, which normally says why buttons are disabled.
    const isHeld = table.isDelayed && content.querySelector('[aria-disabled="true"]') !== null;
    const title = paneTitle(context, pane, isHeld);
    const direction = table.host!.dir;
    const card = panel(context, content, { title, picture: panePicture(pane), direction });
    table.showPane(card, paneSubject(context, pane));
    const shown = table.els.sheet;
    if (!shown) return;
    shown.oninput = ({ target }) => target instanceof HTMLInputElement && type(target);
    const bid = shown.querySelector<HTMLInputElement>('[data-amount="bid"]');
    if (bid) checkBid(context, bid);
    const cash = shown.querySelector<HTMLInputElement>('[data-amount="tradeCash"]');
    if (cash && amountIn(cash) === null) refuseCash(context, cash);
    if (pane.id === "auction") keepHeight(shown);
    const picked = shown.querySelector('.monopoly-pick[aria-pressed="true"]');
    picked?.scrollIntoView?.({ block: "nearest" });
  }

  /** Online, the player's own offer may arrive later than the state that needs it. */
  const awaitsOffer = ({ phase, turn, trade }: PropertyState) =>
    isTrading(phase) && trade === null && turn !== null && table.controls(turn);

  function keepHeight(sheet: HTMLElement): void {
    const shown = sheet.querySelector<HTMLElement>(".monopoly-panel");
    if (!shown) return;
    auctionHeight = Math.max(auctionHeight, shown.offsetHeight);
    shown.style.minHeight = `min(${auctionHeight}px, 100%)`;
  }

  function open(id: PaneId, changes: Partial<OpenPane> = {}): void {
    const isBack = id === "book" && pane?.id === "deed";
    if (id === "book" && !isBack) filter = "all";
    arm(null);
    auctionHeight = 0;
    if (!pane) opener = (table.doc().activeElement as HTMLElement | null)?.dataset.mp;
    pane = { id, position: 0, fromBank: false, filter, ...changes };
    draw();
  }

  function close(): void {
    const wasOpen = pane?.id;
    pane = null;
    arm(null);
    table.closeSheet();
    refresh();
    const { root, els } = table;
    const page = table.doc();
    if (!root || root.closest("[inert]")) return;
    const openers = root.querySelectorAll<HTMLElement>(`[data-mp="${opener ?? wasOpen}"]`);
    // Disabled buttons and the hidden one of the two news lines don't take the focus.
    for (const button of [...openers, ...els.orders!.querySelectorAll("button")]) {
      if (page.activeElement !== page.body) return;
      button.focus({ preventScroll: true });
    }
  }

  /**
   * The pane has closed by itself. Blocks taps that were meant for it, so that they don't hit what
   * is below.
   */
  function holdTaps(): void {
    const page = table.doc();
    const hold = (event: Event) => {
      // Clicks from the keyboard are allowed.
      const isPressed = event.type === "click" && (event as MouseEvent).detail === 0;
      if (!isPressed) event.stopPropagation();
    };
    for (const type of TAP_EVENTS) page.addEventListener(type, hold, true);
    const release = () => {
      for (const type of TAP_EVENTS) page.removeEventListener(type, hold, true);
    };
    const end = table.endWithTable(release);
    table.later(SURPRISE_MS, end);
  }

  function inspect(position: number): void {
    const isOver = pane === null || ["book", "bank", "deed"].includes(pane.id);
    if (!isOver || (pane === null && table.overlayOpen())) return;
    open("deed", { position, fromBank: pane?.id === "bank" });
  }

  function type(field: HTMLInputElement): void {
    const context = contextNow();
    const trade = context?.state.trade;
    if (!context) return;
    if (field.dataset.amount === "bid") checkBid(context, field);
    else if (trade) typeCash(context, field, trade);
  }

  function typeCash(context: PaneContext, field: HTMLInputElement, trade: TradeOffer): void {
    const amount = amountIn(field);
    if (amount === null) {
      refuseCash(context, field);
      return;
    }
    const payer = payerOf(unsent.tradeDraft, trade);
    unsent = { ...unsent, tradeDraft: { id: trade.id, payer, amount } };
    draw();
  }

  /** Shows the allowed range in place of the remaining cash. */
  function refuseCash({ t, num }: PaneContext, field: HTMLInputElement): void {
    const decisions = field.closest(".monopoly-decisions");
    const { min, max } = field.dataset;
    const range = { min: num(Number(min)), max: num(Number(max)) };
    field.setAttribute("aria-invalid", "true");
    decisions!.querySelector("output")!.textContent = t("ui.integerRange", range);
    decisions!.querySelector<HTMLButtonElement>('[data-mp="send-offer"]')!.disabled = true;
  }

  /** Null if the amount is out of range. The pane already shows a message then. */
  function typedAmount(field: HTMLInputElement | null | undefined): number | null {
    const amount = field ? amountIn(field) : 0;
    if (amount !== null || !field) return amount;
    field.setAttribute("aria-invalid", "true");
    field.focus();
    return null;
  }

  /** Plays the next move needed to send the offer. */
  function drive(): void {
    const context = contextNow();
    if (!plan || !context || table.pending) return;
    const { state, enabled } = context;
    if (state.trade?.id !== plan.id || state.phase !== "tradeDraft" || !enabled) {
      plan = null;
      return;
    }
    const step = nextStep(state, plan);
    if (!step || step.type === "tradeSend") plan = null;
    if (step) play(step);
    else table.showError("errors.trade_terms");
  }

  function choose(button: HTMLElement): void {
    const context = contextNow();
    const { index, seq, identity = "", mp } = button.dataset;
    if (!context?.enabled || Number(seq) !== context.state.moveSeq) return;
    const choice = context.state.choices[Number(index)];
    if (!choice) return;
    if (needsSecondTap(choice.type) && unsent.armed !== identity) {
      arm(identity);
      return;
    }
    if (mp === "amount") {
      const amount = typedAmount(fieldOf("bid"));
      if (amount !== null) play({ ...choice, amount } as PropertyAction);
      return;
    }
    // Until the move is answered, the button looks as it did when it was tapped.
    cancelDisarming();
    play(choice);
  }

  const fieldOf = (kind: string) =>
    table.els.sheet?.querySelector<HTMLInputElement>(`[data-amount="${kind}"]`);

  function sendOffer(): void {
    const trade = contextNow()?.state.trade;
    const amount = typedAmount(fieldOf("tradeCash"));
    if (!trade || amount === null) return;
    const payer = payerOf(unsent.tradeDraft, trade);
    plan = { id: trade.id, cash: payer === "sender" ? amount : 0 - amount };
    drive();
  }

  return {
    get unsent() {
      return unsent;
    },
    t: (key, options) =>
      table.text(key, { defaultValue: paneText(table.host?.locale, key), ...options }),

    follow(state, before) {
      const context = contextNow();
      if (!context) return;
      const shown = { ...context, state };
      if (state.moveSeq !== before?.moveSeq || state.turn !== before.turn) {
        cancelDisarming();
        unsent = { ...unsent, armed: null };
      }
      if (before && state.moveSeq > before.moveSeq) {
        const notice = noticesOf(shown, viewer(), before).at(-1);
        if (notice) notices.push({ ...notice, moveSeq: state.moveSeq });
      }
      journal.absorb(shown, viewer(), before);
      const { tradeDraft, draftChoice } = unsent;
      if (tradeDraft && tradeDraft.id !== state.trade?.id) unsent = { ...unsent, tradeDraft: null };
      const seat = viewer();
      const offers = state.draft?.offers ?? {};
      const offered = seat === null ? Object.values(offers).flat() : (offers[seat] ?? []);
      if (draftChoice !== null && !offered.includes(draftChoice)) {
        unsent = { ...unsent, draftChoice: null };
      }
      const hasPlayed =
        before?.turn != null && before.turn !== state.turn && table.controls(before.turn);
      const isAwaited = pane?.id === "bargain" && awaitsOffer(state);
      if (pane && before && !isAwaited && isOver(pane, before, context.state, hasPlayed)) {
        close();
        holdTaps();
      }
    },

    showNotice,

    paint(state) {
      showNotice(state);
      draw();
      drive();
    },

    advice(context) {
      const { phase } = context.state;
      if (phase === "buy") return turnAdvice(context);
      return phase === "debt" ? estateAdvice(context) : null;
    },
    adviceLine,

    newest: ({ moveSeq }) => journal.lines.findLast((line) => line.moveSeq <= moveSeq) ?? null,

    linesAt({ moveSeq }) {
      const lines = journal.lines.filter((line) => line.moveSeq === moveSeq);
      return lines.map(({ text }) => text).join(" ") || null;
    },

    outcomeOfRoll(context) {
      const lines = context.state.receipts
        .filter(({ type }) => type !== "roll" && type !== "utilityRoll")
        .map((receipt) => receiptLine(context, viewer(), receipt));
      return lines.filter(Boolean).at(-1)?.text ?? null;
    },

    standings: finalStandings,
    open,

    openRules() {
      const context = contextNow();
      if (!context) return;
      pane = null;
      const title = context.t("ui.rules.title");
      const direction = table.host!.dir;
      table.showPane(panel(context, rulesBody(context), { title, direction }), "rules");
    },

    inspect,

    press(button) {
      const { mp, pos, value, identity } = button.dataset;
      const context = contextNow();
      if (!context) return;
      if (button.getAttribute("aria-disabled") === "true") {
        // An offer takes several moves. The remaining ones can still be cancelled.
        if (identity?.startsWith("tradeCancel")) plan = null;
        return;
      }
      const { trade } = context.state;
      switch (mp) {
        case "intent":
        case "amount":
          choose(button);
          return;
        case "inspect":
          inspect(Number(pos));
          return;
        case "draft-select":
          unsent = { ...unsent, draftChoice: Number(pos) };
          draw();
          return;
        case "filter":
          filter = button.dataset.filter as BookFilter;
          if (pane) pane = { ...pane, filter };
          draw();
          return;
        case "preset": {
          const field = fieldOf("bid");
          if (!field) return;
          field.value = context.num(Number(value));
          checkBid(context, field);
          return;
        }
        case "cash-payer": {
          if (!trade) return;
          const payer = value === "recipient" ? "recipient" : "sender";
          const amount = Math.abs(shownCash(context, trade));
          unsent = { ...unsent, tradeDraft: { id: trade.id, payer, amount } };
          draw();
          // The allowed range depends on the payer.
          const field = fieldOf("tradeCash");
          if (field) typeCash(context, field, trade);
          return;
        }
        case "send-offer":
          sendOffer();
          return;
        default:
          open(mp as PaneId);
      }
    },

    close,

    dropPlan() {
      plan = null;
      arm(null);
    },
  };
}

const isTrading = (phase: PropertyState["phase"]) =>
  phase === "tradeDraft" || phase === "tradeReply";

/** Whether the pane is irrelevant now, because its subject has ended or the turn has changed. */
function isOver(
  { id, fromBank }: OpenPane,
  before: PropertyState,
  /** Without the choices of other players. */
  state: PropertyState,
  /** The turn has passed on from a player of this device. */
  hasPlayed: boolean,
): boolean {
  const { phase, turn, trade, choices } = state;
  if (phase === "finished") return true;
  if (id === "bargain") {
    const isOfUse = isTrading(phase) || choices.some(({ type }) => type === "tradeStart");
    return !isOfUse || (before.trade !== null && (trade === null || turn !== before.turn));
  }
  if (id === "auction") return phase !== "auction" && phase !== "buildingClaims";
  // Players who have chosen return to the board. Those who are waiting can go on reading.
  if (id === "draft") return phase !== "draft" || hasPlayed;
  if (id !== "bank" && id !== "insolvency" && !(id === "deed" && fromBank)) return false;
  const leavesDebt = before.phase === "debt" && phase !== "debt" && phase !== "bankDraft";
  return turn !== before.turn || leavesDebt || (before.phase === "detention" && phase === "pre");
}
