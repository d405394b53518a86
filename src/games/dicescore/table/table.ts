import "@/runtime/table/styles/dock.css";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { OutcomeClass } from "@/runtime/table/outcome";
import { attempt } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import {
  type Category,
  categoryPoints,
  DICE,
  isCategory,
  isFiveKind,
  jokerApplies,
  MAX_ROLLS,
  openCategories,
} from "../card";
import { type DiceScoreState, isHeld, mayRoll } from "../state";
import { CATEGORY_PAGES, DOCK, updateDock } from "./dock";
import { slotOf, TRAY } from "./layout";
import { type Hand, present } from "./presentation";
import { reviewHtml } from "./review";
import { DiceTrayScene, type Holding } from "./scene";
import { STYLES } from "./styles";
import { diceSummary, isSolo, scoredLines, soloEndText } from "./words";

const VOLUMES = { hold: 0.42, play: 0.45 };
/** Announcements wait this long, until the last die has landed. */
const LANDING_MS = 450;

export class DiceScoreModule extends BoardModule<DiceScoreState, DiceTrayScene> {
  /** Bit mask of the dice held for the next roll. */
  private keepMask = 0;
  /** The category chosen but not yet recorded. */
  private selected: Category | null = null;
  private page = 0;
  private reviewing = false;
  /** Cancels an announcement that waits for the dice to land. */
  private cancelAnnouncement = () => {};
  /** Cancels the timer that runs while the dice tumble; null after they have landed. */
  private cancelLanding: (() => void) | null = null;
  /** Kept while the dice tumble, because new points would reveal the roll. */
  private shownPreviews: ReadonlyMap<Category, number> = new Map();

  shellConfig(): ShellConfig {
    return {
      boardWidth: TRAY.width,
      boardHeight: TRAY.height,
      boardLabelKey: "ui.a11y.board",
      boardClass: "ds-score-board",
      sfxFiles: soundFiles("roll", "hold", "score", "bonus", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK,
      extraCss: STYLES,
      urgentMs: 8000,
    };
  }

  createScene(): DiceTrayScene {
    return new DiceTrayScene((place) => this.toggle(place));
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.els.hud?.classList.add("ds-score-hud");
    this.addTargets("ui.a11y.targets", (_row, place) => this.toggle(place));
  }

  /** Holds or releases a die for the next roll. */
  toggle(place: number): void {
    const { state } = this;
    if (!state || !this.mayHold(state) || !this.guardTap(state)) return;
    this.keepMask ^= 2 ** place;
    this.cueSfx("sfx-hold", VOLUMES.hold);
    attempt(() => this.host?.haptic("light"));
    this.repaint();
  }

  private mayHold(state: DiceScoreState): boolean {
    const { rolls, forcedScore } = state;
    return this.mayAct(state) && rolls > 0 && rolls < MAX_ROLLS && !forcedScore;
  }

  override handleClick(target: Element): void {
    const { state } = this;
    const { action, page, category } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    if (action === "review") {
      this.reviewing = true;
      if (state) this.showSheet(reviewHtml(this, state));
    } else if (action === "page") {
      this.page = Number(page);
      this.repaint();
    } else if (action === "roll" || action === "select" || action === "commit") {
      if (!state || !this.mayAct(state) || !this.guardTap(state)) return;
      if (action === "roll") this.roll(state);
      else if (action === "commit") this.commit(state);
      else this.choose(state, category);
    } else {
      if (action === "close-sheet") this.reviewing = false;
      super.handleClick(target);
    }
  }

  private roll({ rolls }: DiceScoreState): void {
    this.selected = null;
    this.play({ type: "roll", keepMask: rolls === 0 ? 0 : this.keepMask });
  }

  /** Selects a category and previews its points; `commit` records them. */
  private choose(state: DiceScoreState, category: unknown): void {
    if (!isCategory(category) || !this.previewsOf(state).has(category)) return;
    this.selected = category;
    // The player needn't wait for the dice.
    this.endLanding();
    attempt(() => this.host?.haptic("light"));
    this.repaint();
  }

  private commit(state: DiceScoreState): void {
    const { selected } = this;
    if (selected && this.previewsOf(state).has(selected)) {
      this.play({ type: "score", category: selected });
    }
  }

  override handleState(state: DiceScoreState, meta: StateMeta): void {
    if (state.moveSeq !== this.state?.moveSeq) this.startAction(state);
    super.handleState(state, meta);
  }

  /**
   * Held dice stay held for the next roll. The selection is cleared, unless only one category is
   * possible.
   */
  private startAction({ rolls, lastRoll, turn, cards, dice }: DiceScoreState): void {
    this.keepMask = rolls > 0 ? (lastRoll?.keepMask ?? 0) : 0;
    this.selected = null;
    if (rolls === 0 || turn === null || !this.controls(turn)) return;
    const card = cards[turn]!;
    const open = openCategories(card, dice);
    if (open.length === 1 && !mayRoll(card, dice, rolls)) this.selected = open[0]!;
    const holdsOne = (page: readonly Category[]) =>
      page.some((category) => open.includes(category));
    if (isFiveKind(dice) && open.includes("fiveKind")) {
      this.page = CATEGORY_PAGES.findIndex((page) => page.includes("fiveKind"));
    } else if (!holdsOne(CATEGORY_PAGES[this.page]!)) {
      this.page = CATEGORY_PAGES.findIndex(holdsOne);
    }
  }

  override handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") this.selected = null;
    super.handleEvent(event);
  }

  override hintsFor(state: DiceScoreState): Holding {
    return { keepMask: this.keepMask, isOpen: this.mayHold(state) };
  }

  override isMoving(): boolean {
    return this.cancelLanding !== null || super.isMoving();
  }

  override onBoardRest(): void {
    this.showHints();
    super.onBoardRest();
  }

  private endLanding(): void {
    this.cancelLanding?.();
    this.cancelLanding = null;
  }

  private awaitLanding(): void {
    if (prefersReducedMotionIn(this.doc())) return;
    this.cancelLanding = this.later(LANDING_MS, () => {
      this.cancelLanding = null;
      this.endMotion();
    });
  }

  show(state: DiceScoreState, change: StateChange, before: DiceScoreState | null): void {
    if (change !== "repeated") this.endLanding();
    if (change === "moved" && state.rolls > 0) this.awaitLanding();
    const isLanding = this.cancelLanding !== null;
    if (!isLanding) this.shownPreviews = this.previewsOf(state);
    updateDock(this, {
      state,
      previews: this.shownPreviews,
      selected: isLanding ? null : this.selected,
      page: this.page,
      keepMask: this.keepMask,
      owner: this.cardOwner(state),
      mayRoll: this.isOwnTurn(state) && state.rolls < MAX_ROLLS && !state.forcedScore,
    });
    this.updateTargets(state);
    this.setBoardLabel(() => diceSummary(this, state));
    // Cards only change when a roll is recorded. Redrawing the sheet after every roll would reset
    // its scroll position.
    const isRecorded = state.moveNumber !== before?.moveNumber;
    if (this.reviewing && isRecorded) this.showSheet(reviewHtml(this, state));
    if (change === "moved" && before) this.announce(state, before);
  }

  describe(): TablePresentation<DiceScoreState> {
    return present(this, () => this.handOf());
  }

  override onResult(outcome: OutcomeClass): void {
    const delay = this.state?.endReason === "complete" ? LANDING_MS : 0;
    this.cancelAnnouncement = this.later(delay, () => super.onResult(outcome));
  }

  private handOf(): Hand {
    const { state, keepMask, selected } = this;
    const preview = (state && selected && this.previewsOf(state).get(selected)) ?? null;
    return { keepMask, mayHold: !!state && this.mayHold(state), preview };
  }

  /**
   * Points that the dice would score in each allowed category, if it is a turn of this device. Uses
   * `isOwnTurn`, so that the numbers don't flicker while a move awaits confirmation.
   */
  private previewsOf(state: DiceScoreState): Map<Category, number> {
    const { turn, rolls, cards, dice } = state;
    if (turn === null || rolls === 0 || !this.isOwnTurn(state)) return new Map();
    const card = cards[turn]!;
    const isJoker = jokerApplies(card, dice);
    return new Map(
      openCategories(card, dice).map((category) => [
        category,
        categoryPoints(dice, category, isJoker),
      ]),
    );
  }

  /**
   * The viewer's own card. On a shared device, the last player's card until the next one has
   * rolled.
   */
  private cardOwner({ players, turn, rolls, lastScore }: DiceScoreState): PlayerId {
    const me = this.host?.match.myPlayerId;
    if (me != null && players.includes(me)) return me;
    const last = rolls === 0 ? lastScore?.player : undefined;
    return last ?? turn ?? players[0]!;
  }

  private updateTargets(state: DiceScoreState): void {
    const available = this.mayHold(state);
    const number = this.fmt();
    const targets = Array.from({ length: DICE }, (_, place) => {
      const face = state.dice[place];
      const label = this.text("ui.a11y.die", {
        index: number(place + 1),
        face: face === undefined ? this.text("ui.unrolled") : number(face),
        status: this.text(isHeld(this.keepMask, place) ? "ui.held" : "ui.free"),
      });
      return { row: 0, col: place, ...slotOf(place), label, available };
    });
    this.targets?.update(targets);
  }

  /** Plays the sound and shows the announcement for the last action. */
  private announce(state: DiceScoreState, before: DiceScoreState): void {
    const { lastScore, moveNumber } = state;
    // A fast player may act before the dice have landed: the old announcement would cover the new
    // one.
    this.cancelAnnouncement();
    if (moveNumber === before.moveNumber) {
      this.cueSfx("sfx-roll", VOLUMES.play);
      if (isFiveKind(state.dice)) this.announceFiveKind();
      return;
    }
    if (!lastScore || before.cards[lastScore.player]?.[lastScore.category] !== null) return;
    const isBonus = lastScore.fiveKindBonus + lastScore.upperBonus > 0;
    this.cueSfx(isBonus ? "sfx-bonus" : "sfx-score", VOLUMES.play);
    const lines = scoredLines(this, state);
    const isSoloEnd = isSolo(this) && state.phase === "finished";
    if (isSoloEnd) {
      lines.push(soloEndText(this, state));
      const sound = state.soloIsBest ? "sfx-win" : "sfx-score";
      this.cancelAnnouncement = this.later(LANDING_MS, () => this.cueSfx(sound, VOLUMES.play));
    }
    if (lines.length > 0) {
      this.showNotice(this.joined(...lines), isBonus || isSoloEnd ? "score" : "diceScore");
    }
  }

  /** After the dice have landed, so that it doesn't reveal the result early. */
  private announceFiveKind(): void {
    const name = this.text("ui.categories.fiveKind");
    this.cancelAnnouncement = this.later(LANDING_MS, () =>
      this.showNotice(`${name}!`, "score", "feast"),
    );
  }
}
