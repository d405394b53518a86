/*
 * Connects the states of the match with the scene, the dice and the dock. Taps, drops and move
 * buttons are matched against `allowedMoves`, and a match goes through `playChecker`; until then
 * the chosen checker is kept in `selected`. States come in through `handleState` and `show`, which
 * lands or stops the dice and schedules `updateDock`. While the dice roll, hints and dock texts
 * are held back so that they don't give the result away, and `landDice` repaints once the roll has
 * landed.
 */
import { writeText } from "@/runtime/markup";
import "@/runtime/table/styles/dock.css";
import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { createDiceRoller, type DiceRoller } from "@/runtime/scene/dice/diceRoller";
import { BoardModule } from "@/runtime/table/boardModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import type { BackgammonMove, BarOrPoint, OffOrPoint, Seat } from "../board";
import { type BackgammonState, type DicePair, mayDouble, seatOfPlayer } from "../state";
import { goalsOf, mustEnter, originsOf, pickMove } from "./choice";
import { playedDice, renderDice, WAITING_DICE } from "./diceTray";
import { DOCK, renderCube, renderMoves } from "./dock";
import { BOARD, type Slot } from "./layout";
import type { Playable } from "./marks";
import { present } from "./presentation";
import { BackgammonScene } from "./scene";
import { viewerSlot } from "./stacks";
import { STYLES } from "./styles";
import { describeBoard, diceLabel, hitLine, noMoveLine, noteFor, titleFor } from "./words";

const REMARK_MS = 2600;
const DICE_VOLUME = 0.5;

export class BackgammonModule extends BoardModule<BackgammonState, BackgammonScene> {
  /**
   * Created in `afterLayout` because it needs the dice element, so nothing may use it earlier.
   */
  private dice!: DiceRoller;
  /** The chosen checker. With `carriesOn` it was preselected because it has just moved. */
  private selected: BarOrPoint | null = null;
  private carriesOn = false;
  private readonly updateLater = latestAfterPaint();
  /**
   * Takes the place of the ordinary note in the hint as long as it isn't empty.
   */
  private remark = "";
  private cancelRemarkEnd = () => {};
  /**
   * Keeps an unplayable roll visible while its message is shown, although the next player may roll.
   */
  private showsLostRoll = false;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      boardClass: "bg-board",
      sfxFiles: soundFiles("move", "hit", "dice", "off", "win", "lose", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK,
      extraCss: STYLES,
      urgentMs: 10_000,
      toastMs: 2500,
    };
  }

  createScene(): BackgammonScene {
    return new BackgammonScene(this.viewer, {
      // `onSlotTap` takes the viewer's slot and converts it itself, whereas `pickUp` and `landOn`
      // expect board numbering.
      onTap: (slot) => this.onSlotTap(slot),
      onPick: (slot) => this.pickUp(viewerSlot(this.viewer, slot)),
      onDrop: (slot) => this.landOn(viewerSlot(this.viewer, slot)),
      onHit: (seat) => this.onBoardHit(seat),
      onGammon: () => this.onGammon(),
      formatNumber: this.fmt(),
    });
  }

  override afterLayout(): void {
    const { hud, dice } = this.els;
    hud?.classList.add("bg-hud");
    this.dice = createDiceRoller({
      element: dice!,
      count: 2,
      showFaces: (faces) => renderDice(dice!, { faces }, this.fmt()),
      onThrow: () => {
        this.cueSfx("sfx-dice", DICE_VOLUME);
        attempt(() => this.host?.haptic("light"));
      },
    });
    this.unsubscribers.push(() => this.dice.stop());
  }

  /** Spectators and players on a shared device see the board from seat 0. */
  private get viewer(): Seat {
    const { players = [], myPlayerId = null } = this.host?.match ?? {};
    return players.find(({ id }) => id === myPlayerId)?.seat === 1 ? 1 : 0;
  }

  /**
   * Tries three meanings in order: play the chosen checker to this place, choose the checker that
   * stands here, or explain why neither works. Tapping the chosen checker again drops the choice.
   */
  onSlotTap(slot: Slot): void {
    const state = this.playableState();
    if (!state) return;
    const place = viewerSlot(this.viewer, slot);
    const { allowedMoves } = state;
    const from = this.chosen(state);
    const isOrigin = place !== "off" && originsOf(allowedMoves).includes(place);
    // A point can be both a destination and an origin. If 8 is selected because it has just moved
    // there, a tap on a movable checker on 6 chooses that one; if the player chose 8, the same tap
    // plays 8 to 6.
    const changesChecker = this.carriesOn && isOrigin && place !== from;
    const move = changesChecker ? null : pickMove(allowedMoves, from, place);
    if (move) {
      this.playChecker(move);
    } else if (isOrigin) {
      this.select(place === from ? null : place);
    } else {
      // `from` can be null although `selected` still names a checker that can't move now. This
      // forgets it.
      if (from === null) this.select(null);
      const reason = from === null ? "ui.invalidOrigin" : "ui.invalidTarget";
      this.say(this.text(mustEnter(allowedMoves) ? "ui.barFirst" : reason));
    }
  }

  /**
   * False refuses the drag. Unlike a tap, picking up the chosen checker again keeps it chosen.
   */
  private pickUp(place: BarOrPoint | OffOrPoint): boolean {
    const state = this.playableState();
    if (!state || place === "off" || !originsOf(state.allowedMoves).includes(place)) return false;
    this.select(place);
    return true;
  }

  /**
   * False tells the scene to put the dragged checker back on its stack.
   */
  private landOn(place: BarOrPoint | OffOrPoint): boolean {
    const state = this.playableState();
    const move = state && pickMove(state.allowedMoves, this.chosen(state), place);
    if (move) this.playChecker(move);
    return !!move;
  }

  /** Returns the state if a checker may be moved now. A roll animation that still runs is ended. */
  private playableState(): BackgammonState | null {
    const { state } = this;
    if (state?.phase !== "move" || !this.isOwnTurn(state) || !this.guardTap(state)) return null;
    // Hints and dock were held back during the roll, so ending it early needs a repaint.
    if (this.dice.rolling) {
      this.dice.stop();
      this.repaint();
    }
    return state;
  }

  /**
   * Moves the selection along before the move is sent: after 13 to 11, 11 is selected when the
   * next state arrives. If that checker can't go on, `chosen` ignores the selection.
   */
  private playChecker({ from, to, die }: BackgammonMove): void {
    this.selected = to === "off" ? null : to;
    this.carriesOn = this.selected !== null;
    this.play({ type: "move", from, to, die });
  }

  private select(place: BarOrPoint | null): void {
    this.selected = place;
    this.carriesOn = false;
    this.clearRemark();
    this.repaint();
  }

  /** The selected checker, or the only movable one. */
  private chosen({ allowedMoves }: BackgammonState): BarOrPoint | null {
    // `selected` is checked against the current moves at each call, so an outdated one has no
    // effect. If 6 was selected but only the bar can move, the bar is returned.
    const origins = originsOf(allowedMoves);
    if (this.selected !== null && origins.includes(this.selected)) return this.selected;
    return origins.length === 1 ? origins[0]! : null;
  }

  override handleClick(target: Element): void {
    const { state } = this;
    const button = target.closest<HTMLElement>("[data-slot], [data-action]");
    const { slot, role, action } = button?.dataset ?? {};
    if (slot !== undefined) {
      // Dataset values are strings, so "13" has to become 13 to match the places in moves. They
      // use board numbering, unlike the slots from the scene.
      const place = slot === "bar" || slot === "off" ? slot : Number(slot);
      if (role === "land") this.landOn(place);
      else this.onSlotTap(viewerSlot(this.viewer, place));
    } else if (state && action && this.offers(state, action)) {
      // If the answer came during `send`, `this.state` has changed and `show` has dealt with the
      // dice. Spinning them now would start a roll with no result to follow.
      if (this.send({ type: action }) && action === "roll" && this.state === state) {
        this.dice.spin();
        this.repaint();
      }
    } else {
      super.handleClick(target);
    }
  }

  /** Whether the player at this device may take `action` now. */
  private offers(state: BackgammonState, action: string): boolean {
    // An action that isn't named below gives false, and its click goes on to the base class.
    const { phase, turn } = state;
    if (turn === null || !this.mayAct(state)) return false;
    if (action === "roll") return phase === "roll";
    if (action === "double") return mayDouble(state, turn);
    return phase === "double" && (action === "take" || action === "drop");
  }

  override handleState(state: BackgammonState, meta: StateMeta): void {
    // A different move number means another turn, so the old choice is dropped. The comparison has
    // to come before `super`, while `this.state` is still the previous state.
    if (state.moveNumber !== this.state?.moveNumber) this.selected = null;
    super.handleState(state, meta);
  }

  override handleEvent(event: GameEvent): void {
    // `playChecker` has already moved the selection to the destination, but after a refusal the
    // checker still stands at its origin.
    if (event.type === "illegal_move") this.selected = null;
    super.handleEvent(event);
  }

  override onLockExpired(): void {
    // Dice set spinning by `handleClick` wait for an answer. If they kept rolling, hints and roll
    // button would stay blocked.
    this.dice.stop();
    super.onLockExpired();
  }

  override hintsFor(state: BackgammonState): Playable | null {
    const { phase, turn, allowedMoves } = state;
    // Glowing checkers would reveal the roll, so there are no hints until the dice rest.
    if (phase !== "move" || turn === null || !this.mayAct(state) || this.dice.rolling) return null;
    const slotOf = (place: BarOrPoint | OffOrPoint) => viewerSlot(this.viewer, place);
    const from = this.chosen(state);
    return {
      seat: seatOfPlayer(state, turn),
      origins: originsOf(allowedMoves).map(slotOf),
      selected: from === null ? null : slotOf(from),
      goals: goalsOf(allowedMoves, from).map(slotOf),
    };
  }

  show(state: BackgammonState, change: StateChange, before: BackgammonState | null): void {
    // A repeated state neither lands nor stops the dice, so a roll in progress continues. Other
    // states without a new roll end it.
    const roll = change === "repeated" ? null : newRoll(state, before);
    if (roll) void this.landDice(roll);
    else if (change !== "repeated") this.dice.stop();
    // Reads `this.state` when it runs, because a newer state may have arrived or the host may be
    // gone by then.
    this.updateLater(() => this.host && this.state && this.updateDock(this.state));
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<BackgammonState> {
    return present(this, (state) => this.chosen(state));
  }

  private updateDock(state: BackgammonState): void {
    const { turn, hint, uses, hud, dice } = this.els;
    const { rolling } = this.dice;
    hud!.classList.toggle("qeb-hud--ready", !rolling && this.offers(state, "roll"));
    // Any text or button could reveal the roll before the dice have landed.
    if (rolling && !this.pending) return;
    // Rebuilding the buttons can remove the focused one. Focus is therefore noted first and passed
    // on at the end, to the button that `renderMoves` returns or else to the dice.
    const passFocus = holdFocus(this, hud!);
    // During a roll this point is reached just with an intent pending. The roller then draws the
    // faces itself.
    if (!rolling) this.showDice(state);
    const from = this.chosen(state);
    const isMoving = state.phase === "move" && this.isOwnTurn(state);
    const n = this.fmt()(state.remainingDice.length);
    writeText(turn!, titleFor(this, state, from));
    writeText(hint!, this.remark || noteFor(this, state, from));
    writeText(uses!, isMoving ? this.text("ui.movesLeft", { n }) : "");
    const next = renderMoves(this, state, { from, carriesOn: this.carriesOn });
    renderCube(this, state);
    passFocus(next ?? dice);
    this.setTurnColor(this.seatsOnTurn(state)[0] ?? 0, state.turn !== null);
  }

  /**
   * Lets the dice come to rest on a new roll, then reads it aloud and explains it if it can't be
   * played. A roll that doesn't land is neither read nor explained.
   */
  private async landDice({ dice, by }: Roll): Promise<void> {
    const landing = this.dice.land();
    // `hintsFor` gives null as long as the dice roll, so this removes the marks until the repaint
    // below.
    if (this.state) this.scene?.applyHints(this.hintsFor(this.state));
    if (!(await landing) || !this.state) return;
    this.speak(diceLabel(this, dice));
    const line = by === null ? null : noMoveLine(this, by);
    if (line) {
      this.say(line);
      // Must follow `say`, which resets this flag through `clearRemark`.
      this.showsLostRoll = true;
    }
    this.repaint();
  }

  private showDice(state: BackgammonState): void {
    const button = this.els.dice as HTMLButtonElement;
    // Once `dice` is empty, the previous roll is used, so it stays visible until this player may
    // roll.
    const roll = state.dice ?? state.lastRoll?.dice ?? null;
    const canRoll = this.offers(state, "roll");
    // Being able to roll normally hides the old faces. During the message about a lost roll they
    // stay, although the button is already enabled.
    const isHidden = !roll || (canRoll && !this.showsLostRoll);
    renderDice(button, isHidden ? WAITING_DICE : playedDice(roll, state.remainingDice), this.fmt());
    button.disabled = !canRoll;
    button.classList.toggle("qeb-dice-ready", canRoll);
    button.setAttribute("aria-label", canRoll ? this.text("ui.roll") : diceLabel(this, roll));
  }

  private onBoardHit(hitter: Seat): void {
    attempt(() => this.host?.haptic("medium"));
    const { state } = this;
    // The hit animation starts in this frame; updating the text would delay it.
    if (state) this.later(afterPaint, () => this.say(hitLine(this, state, hitter)));
  }

  private onGammon(): void {
    this.showNotice(this.text(`ui.winType.${this.state!.winType}`), "score", "feast");
  }

  /** Replaces the hint for `REMARK_MS` and reads the text aloud. */
  private say(text: string): void {
    const { hint } = this.els;
    if (!hint) return;
    // Also cancels the timer of an earlier remark, which would otherwise cut this one short.
    this.clearRemark();
    this.remark = text;
    writeText(hint, text);
    this.speak(text);
    this.cancelRemarkEnd = this.later(REMARK_MS, () => {
      this.clearRemark();
      this.repaint();
    });
  }

  private clearRemark(): void {
    this.cancelRemarkEnd();
    this.remark = "";
    this.showsLostRoll = false;
  }
}

interface Roll {
  dice: DicePair;
  /** The player who could not play the roll; null when it can be played. */
  by: number | null;
}

/** The roll that happened between the two states; for a new match, the opening roll. */
function newRoll(state: BackgammonState, before: BackgammonState | null): Roll | null {
  const { phase, dice, lastRoll, moveNumber, moveSeq } = state;
  // With both counters at 0 the match has just begun. Joining a match later also has no `before`,
  // but the opening roll isn't replayed then.
  const isOpening = before === null && moveNumber + moveSeq === 0;
  if (phase === "move" && dice && (isOpening || before?.phase === "roll")) {
    return { dice, by: null };
  }
  // An unplayable roll never reaches the "move" phase, so it is recognised by `lastRoll`. It must
  // belong to the player who was about to roll, and the move number must have grown: from turn 1
  // at number 4 to number 5 with `by` 1. Otherwise `lastRoll` may be an older one.
  const isLost = before?.phase === "roll" && lastRoll?.noMove && lastRoll.by === before.turn;
  return isLost && moveNumber > before.moveNumber ? { dice: lastRoll.dice, by: lastRoll.by } : null;
}
