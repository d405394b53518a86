import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { buildElement } from "@/runtime/markup";
import { BoardModule } from "@/runtime/table/boardModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import { redrawParts } from "@/runtime/table/layers/redraw";
import type { StateChange } from "@/runtime/table/turns";
import { watchCover } from "@/runtime/table/watchCover";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { SPACES } from "../board";
import type { PropertyAction, PropertyState, Receipt } from "../state";
import { dockControls, type PaneId } from "./controls";
import { DOCK, renderControls } from "./dock";
import { landingCard } from "./landing";
import { BOARD_SIZE, gridCell, spaceRect } from "./layout";
import { lookOf } from "./look";
import { type PaneContext, paneContext } from "./paneContext";
import type { Desk } from "./panes/desk";
import { present } from "./presentation";
import { createReadout, type Readout } from "./readout";
import { PropertyScene } from "./scene";
import { STYLES } from "./styles";
import { spaceName } from "./words";

/** Panes, journal and advice are loaded after the board. */
const lateDesk = lateModule(async () => (await import("./panes/desk")).createDesk);
const CARD_MS = 4200;

/**
 * The table of the property game: a board with the current space in its middle, and panes over it.
 */
export class PropertyModule extends BoardModule<PropertyState, PropertyScene> {
  private readout!: Readout;
  private desk: Desk | null = null;
  /**
   * The state that the dock and the panes show. It is older than `state` while the board is moving.
   */
  private painted: PropertyState | null = null;
  /** After a double, the next roll follows automatically. */
  private rollsOn = false;
  /**
   * The `moveSeq` for which the state has already been requested again, because the player's own
   * offer was missing.
   */
  private askedAt: number | null = null;
  /** The pane that opens automatically when the player can decide. */
  private nextPane: PaneId | null = null;
  private latestNews = "";
  private cancelHiding = () => {};

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("roll", "deed", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK,
      extraCss: STYLES,
      hasBottomRow: true,
    };
  }

  createScene(): PropertyScene {
    return new PropertyScene({
      lookOf: (state, position, withName) => lookOf(this, state, position, withName),
      onSpaceTap: (position) => this.withDesk((desk) => desk.inspect(position)),
      throwDice: (state) => this.throwDice(state),
      onArrival: (state) => this.showCard(state),
      onPassed: (state) => this.showPassed(state),
    });
  }

  override afterLayout(): void {
    this.addOverlayLayer("sheet");
    this.refreshEls();
    const { board, hud, sheet } = this.els;
    sheet?.setAttribute("data-table-sheet", "expanded");
    hud?.classList.add("monopoly-dock");
    if (!board) return;
    this.readout = createReadout(this.doc(), () => this.cueSfx("sfx-roll", 0.4));
    board.append(this.readout.element);
    this.unsubscribers.push(() => this.readout.dice.stop());
    this.addTargets("ui.allSpaces", (row, col) => {
      const position = positionAt(row, col);
      if (position !== null) this.withDesk((desk) => desk.inspect(position));
    });
    // A tap while the board is moving skips the animation.
    const options = { capture: true, passive: true };
    this.root!.addEventListener("pointerdown", () => this.hurry(), options);
    watchCover(this, () => {
      if (this.nextPane && !this.overlayOpen()) this.repaint();
    });
    this.withDesk(() => this.repaint());
  }

  context(state = this.state): PaneContext | null {
    if (!state || !this.host) return null;
    const context = paneContext(this, state, this.desk?.unsent, this.lacksOffer(state));
    return this.desk ? { ...context, t: this.desk.t } : context;
  }

  override handleState(state: PropertyState, meta: StateMeta): void {
    if (this.lacksOffer(state) && !this.takesWithoutOffer(state)) return;
    if (this.changeTo(state, meta) === "jumped") this.readout.dice.stop();
    super.handleState(state, meta);
  }

  show(state: PropertyState, change: StateChange, before: PropertyState | null): void {
    if (change !== "repeated") this.withDesk((desk) => desk.follow(state, before));
    if (!this.isMoving()) this.paint(state);
    else if (change !== "repeated") this.closeDock();
  }

  override onBoardRest(): void {
    if (this.state) this.paint(this.state);
    super.onBoardRest();
  }

  describe(): TablePresentation<PropertyState> {
    return present(this, (state) => this.context(state), this.desk);
  }

  override handleEvent(event: GameEvent): void {
    this.readout.dice.stop();
    super.handleEvent(event);
  }

  override onLockExpired(): void {
    // Before `super` redraws the dock: no further moves may follow the one that failed.
    this.desk?.dropPlan();
    this.rollsOn = false;
    this.readout.dice.stop();
    super.onLockExpired();
  }

  override handleClick(target: Element): void {
    const button = target.closest<HTMLElement>("[data-mp]");
    if (target.closest('[data-action="rules"]')) this.withDesk((desk) => desk.openRules());
    else if (target.closest('[data-action="close-sheet"]')) this.withDesk((desk) => desk.close());
    else if (!button) super.handleClick(target);
    else if (button.dataset.mp === "dismiss-card") this.hideCard();
    else if (button.dataset.mp === "landing") this.openLanding();
    else if (this.els.orders?.contains(button) && button.dataset.mp === "intent")
      this.decide(button);
    else this.withDesk((desk) => desk.press(button));
  }

  /** Handles a dock button, unless it belongs to an older state. */
  private decide({ dataset }: HTMLElement): void {
    const { state } = this;
    if (!state || Number(dataset.seq) !== state.moveSeq || !this.guardTap(state)) return;
    const choice = state.choices[Number(dataset.index)];
    if (choice) this.choose(choice);
  }

  private choose(choice: PropertyAction): boolean {
    if (this.pending) return false;
    const { state } = this;
    const isRoll = choice.type === "roll";
    // Set before `play`, because the answer may arrive before it returns.
    this.rollsOn = choice.type === "endTurn" && this.state?.extraRoll === true;
    return this.play({ ...choice }, () => isRoll && this.spinDice(state!));
  }

  private openLanding(): void {
    const { state } = this;
    if (!state) return;
    const { draft, auction } = state;
    this.withDesk((desk) => {
      if (draft) desk.open("draft");
      else if (auction) desk.open("auction");
      else desk.inspect(Number(this.readout.position));
    });
  }

  private withDesk(action: (desk: Desk) => void): void {
    lateDesk.use((create) => {
      if (!this.host) return;
      this.desk ??= create(this, {
        context: () => this.context(),
        play: (choice) => this.choose(choice),
        refresh: () => this.repaint(),
      });
      action(this.desk);
    });
  }

  /** Updates everything around the board when it rests. */
  private paint(state: PropertyState): void {
    const context = this.context(state);
    if (!context) return;
    const before = this.painted;
    this.painted = state;
    const { players, turn, mainPlayer, positions } = state;
    this.showReadout(context);
    const outcome = this.describe().outcome(state);
    if (outcome) {
      this.hideCard();
      this.withDesk((desk) => this.readout.cover.replaceChildren(desk.standings(context, outcome)));
    }
    this.paintDock(context);
    this.setTurnColor(Math.max(0, players.indexOf(turn!)), turn !== null);
    this.targets?.update(targetsOf(context));
    const key = context.mySeat === mainPlayer ? "ui.a11y.summaryYou" : "ui.a11y.summary";
    const where = spaceName(context, positions[mainPlayer]!);
    this.setBoardLabel(() =>
      this.text(key, { round: this.readout.round, where, name: this.nameOf(mainPlayer) }),
    );
    // The state may arrive before the answer to the move that led to it.
    if (this.rollsOn && state.phase !== "post" && !this.pending) {
      this.rollsOn = false;
      const roll = context.enabled && state.choices.find(({ type }) => type === "roll");
      if (roll && this.choose(roll)) return;
    }
    this.desk?.paint(state);
    this.openByItself(context, before);
  }

  /**
   * Called when another move follows at once. Shows the result of this one, without any decisions.
   */
  showPassed(state: PropertyState): void {
    const context = this.context(state);
    if (!context) return;
    const passed = { ...context, state: { ...context.state, choices: [] }, enabled: false };
    this.showReadout(passed);
    this.paintDock(passed);
    this.desk?.showNotice(state);
  }

  private showReadout(context: PaneContext): void {
    const { phase, receipts } = context.state;
    const isOver = phase === "finished";
    const has = (sought: Receipt["type"]) => receipts.some(({ type }) => type === sought);
    // An earlier card must not cover the space that this roll has reached.
    if (has("roll") && !has("card")) this.hideCard();
    this.readout.showRound(context);
    this.readout.showDice(context);
    this.readout.showLanding(isOver ? null : landingCard(context));
  }

  /** Disables the buttons of the dock while the move is animated. */
  private closeDock(): void {
    const { orders, hud } = this.els;
    if (!orders || !hud) return;
    const passFocus = holdFocus(this, hud);
    for (const button of orders.querySelectorAll<HTMLButtonElement>('[data-mp="intent"]')) {
      button.disabled = true;
    }
    passFocus(null);
  }

  private paintDock(context: PaneContext): void {
    const { desk } = this;
    const advice = desk?.advice(context) ?? null;
    renderControls(this, context, dockControls(context, advice?.purchaseAction));
    const hint = advice && desk!.adviceLine(context, advice);
    const { choices, phase } = context.state;
    // After the roll, the line above the board already shows this.
    this.showLine(hint ?? this.newsLine(context), choices.length > 0 && phase !== "post");
  }

  /** On low screens the buttons fill the dock, so the line is also shown on the board. */
  private showLine(line: HTMLElement | "", isAside: boolean): void {
    redrawParts(this.readout.line, line && isAside ? [line.cloneNode(true)] : []);
    redrawParts(this.els.line!, line ? [line] : []);
  }

  /** The latest event. A tap on it opens the journal. */
  private newsLine({ doc, t, state, join }: PaneContext): HTMLElement | "" {
    const news = state.phase === "finished" ? null : this.desk?.newest(state);
    if (!news) return "";
    const { id, text, tone, kind } = news;
    const isNew = text !== this.latestNews;
    this.latestNews = text;
    const attrs = {
      type: "button",
      ...(isNew && { "data-newest": "" }),
      "data-mp": "activity",
      "data-meaning": "activity",
      "data-tone": tone,
      "data-kind": kind,
      "aria-label": join(text, t("ui.feed.open")),
    };
    // A new element for each line restarts the animation.
    const children = [buildElement(doc, "span", { text, attrs: { "data-key": `${id}` } })];
    return buildElement(doc, "button", { className: "monopoly-feed", attrs, children });
  }

  /** Opens the pane that players need for a new decision, once per decision. */
  private openByItself({ state, enabled }: PaneContext, before: PropertyState | null): void {
    const { phase, turn } = state;
    if (phase !== before?.phase || turn !== before.turn) {
      const isDeclined = phase === "auction" && before?.phase === "buy";
      this.nextPane = phase === "draft" ? "draft" : isDeclined ? "auction" : null;
    }
    const pane = this.nextPane;
    if (!pane || !enabled || this.overlayOpen()) return;
    this.nextPane = null;
    this.withDesk((desk) => desk.open(pane));
  }

  // Animation

  private throwDice(state: PropertyState): Promise<void> | null {
    const roll = state.receipts.find(({ type }) => type === "roll");
    if (!roll) {
      this.readout.dice.stop();
      return null;
    }
    this.readout.showRoller(state.players.indexOf(roll.player));
    return this.readout.dice.land().then(() => {
      const context = this.context(state);
      if (context) this.readout.showDice(context);
    });
  }

  private spinDice({ players, mainPlayer }: PropertyState): void {
    this.readout.showRoller(players.indexOf(mainPlayer));
    this.readout.dice.spin();
  }

  private hurry(): void {
    if (!this.isMoving()) return;
    this.readout.dice.stop();
    this.scene?.hurry();
  }

  showCard(state: PropertyState): void {
    const context = this.context(state);
    const card = context && this.readout.showCard(context);
    if (!card) return;
    this.cancelHiding();
    this.cancelHiding = this.later(CARD_MS, () => this.hideCard());
  }

  private hideCard(): void {
    this.cancelHiding();
    this.readout.hideCard();
  }

  // Online, offers are only in the player's own view of the state.

  private lacksOffer({ phase, turn, trade }: PropertyState): boolean {
    const me = this.spectating() ? null : (this.host?.match.myPlayerId ?? null);
    const isTrading = phase === "tradeDraft" || phase === "tradeReply";
    return isTrading && me !== null && turn === me && trade === null;
  }

  /**
   * Requests the state again to get the offer. Returns false if the table should keep showing the
   * current state, which still has the offer.
   */
  private takesWithoutOffer({ moveSeq, phase, turn }: PropertyState): boolean {
    const shown = this.state;
    const showsOffer = !!shown?.trade && shown.phase === phase && shown.turn === turn;
    if (showsOffer && shown.moveSeq === moveSeq) return false;
    if (this.askedAt !== moveSeq) {
      this.askedAt = moveSeq;
      void this.host?.resync?.();
    }
    return !showsOffer;
  }
}

function positionAt(row: number, col: number): number | null {
  const positions = Array.from({ length: SPACES }, (_, position) => position);
  return positions.find((position) => `${gridCell(position)}` === `${[row, col]}`) ?? null;
}

function targetsOf(context: PaneContext) {
  return Array.from({ length: SPACES }, (_, position) => {
    const [row, col] = gridCell(position);
    const { x, y, w: width, h: height } = spaceRect(position);
    return { row, col, x, y, width, height, label: spaceName(context, position), available: true };
  });
}
