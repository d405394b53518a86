/*
 * Connects the die button, the board scene and the status texts of one table. A tap plays a roll
 * and spins the die; the state that brings the move lets the die land on its value. The promise of
 * that landing goes to the scene as a hint, so the pawn sets off afterwards. `rolled` holds what
 * the status may tell about the roll, and its value stays null until the die has landed. Both
 * fields must be up to date before the base class handles a state, because `show` and `hintsFor`
 * depend on them.
 */
import "@/runtime/table/styles/dock.css";
import type {
  GameEvent,
  HapticKind,
  ShellConfig,
  StateMeta,
  TablePresentation,
} from "@/runtime/contract";
import type { FeedbackIcon } from "@/runtime/feedbackIcons";
import { dieQuestionSvg, NIGHT_DIE } from "@/runtime/scene/dice/dieFace";
import { createDockDie, type DockDie } from "@/runtime/scene/dice/dockDie";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import type { LastMove, SnakesLaddersState } from "../rules";
import { BOARD } from "./layout";
import { describeBoard, present, type Rolled } from "./presentation";
import { SnakesLaddersScene, type TableHints } from "./scene";
import { STYLES } from "./styles";

const ROLL_MS = 450;
const READING_MS = 1850;
const DICE_VOLUME = 0.55;

interface Event {
  text: string;
  icon: FeedbackIcon;
  haptic: HapticKind;
}

export class SnakesLaddersModule extends BoardModule<SnakesLaddersState, SnakesLaddersScene> {
  private die!: DockDie;
  private landing: Promise<boolean> | null = null;
  private rolled: Rolled | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("roll", "step", "ladder", "snake", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: " ",
      extraCss: STYLES,
      hasBottomRow: true,
      urgentMs: 5000,
      toastMs: 3600,
    };
  }

  createScene(): SnakesLaddersScene {
    const square = this.fmt();
    return new SnakesLaddersScene({ square, start: this.text("ui.start") });
  }

  override afterLayout(): void {
    this.addOverlayLayer("sheet");
    const { hud } = this.els;
    if (!hud) return;
    hud.classList.add("snl-hud");
    const note = this.el("span", { attrs: { "data-el": "rollNote" } });
    const attrs = { type: "button", "data-action": "roll", "data-el": "die", "data-meaning": "" };
    const button = this.el("button", { className: "snl-die", attrs, children: [note] });
    hud.replaceChildren(button);
    // The button and its note have just been added, so `els` must be collected again before
    // `updateDock` can find them.
    this.refreshEls();
    this.die = createDockDie({
      button,
      skin: NIGHT_DIE,
      prompt: dieQuestionSvg({ skin: NIGHT_DIE }),
      ms: ROLL_MS,
      onThrow: () => this.cueSfx("sfx-roll", DICE_VOLUME),
      onChange: () => this.dieChanged(),
    });
    this.unsubscribers.push(() => this.die.drop());
  }

  override handleClick(target: Element): void {
    if (!target.closest('[data-action="roll"]')) {
      super.handleClick(target);
      return;
    }
    const { state } = this;
    // `guardTap` comes last, so it is asked just about taps that could really roll.
    if (!state || this.die.rolling || !this.mayAct(state) || !this.guardTap(state)) return;
    this.play({ type: "roll" }, () => {
      // The value isn't known yet, so `roll` is null. At `moveSeq` 4, the roll is filed under 5,
      // the number its resulting state will have.
      this.rolled = { player: state.turn!, roll: null, seq: state.moveSeq + 1 };
      this.die.spin();
    });
  }

  override handleState(state: SnakesLaddersState, meta: StateMeta): void {
    const change = this.changeTo(state, meta);
    const { lastMove, moveSeq } = state;
    // A move lands the die, and a repeated state leaves it alone, so that a second delivery can't
    // cut the roll short. Any other change drops the roll, as does a move without `lastMove`. This
    // must happen before the call to the base class.
    if (change === "moved" && lastMove) this.landRoll(lastMove, moveSeq);
    else if (change !== "repeated") this.dropRoll();
    super.handleState(state, meta);
  }

  /**
   * An illegal move drops the roll in any case, because the die was already set spinning by the
   * tap.
   */
  override handleEvent(event: GameEvent): void {
    // The end of the match is also announced after the winning roll: keep showing that roll.
    if (event.type === "illegal_move" || this.state?.winner === null) this.dropRoll();
    super.handleEvent(event);
  }

  override onLockExpired(): void {
    this.dropRoll();
    super.onLockExpired();
  }

  override hintsFor(state: SnakesLaddersState): TableHints {
    return { landing: this.landing, ready: this.mayAct(state) ? state.turn : null };
  }

  show(state: SnakesLaddersState, change: StateChange): void {
    const { players, turn, winner, lastMove } = state;
    this.updateDock(state);
    this.setTurnColor(players.indexOf(turn ?? winner ?? players[0]!), turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    if (change === "moved" && lastMove && this.landing) this.announceWhenSettled(state, lastMove);
  }

  describe(): TablePresentation<SnakesLaddersState> {
    return present(this, () => this.rolled);
  }

  private landRoll({ player, roll }: LastMove, seq: number): void {
    // The value is held back until the landing resolves, so the status can't give the result away
    // while the die still rolls.
    this.rolled = { player, roll: null, seq };
    this.landing = this.die.land(roll, READING_MS);
    void this.landing.then((lies) => {
      // If the landing gives false or the host has gone, `rolled` must stay as it is: writing it
      // here could bring back a roll that was dropped meanwhile.
      if (!lies || !this.host) return;
      this.rolled = { player, roll, seq };
      this.refreshPresentation();
    });
  }

  private dropRoll(): void {
    this.die.drop();
    this.landing = null;
    this.rolled = null;
  }

  private dieChanged(): void {
    // Once the die neither rolls nor counts as fresh, the time for reading the result is over and
    // the status stops showing this roll.
    if (!this.die.rolling && !this.die.fresh) this.rolled = null;
    if (this.state) this.updateDock(this.state);
    this.refreshPresentation();
  }

  private updateDock(state: SnakesLaddersState): void {
    const { die, rollNote } = this.els;
    if (!die || !rollNote) return;
    const ready = this.mayAct(state) && !this.die.rolling;
    const number = this.fmt();
    const { lastRoll } = state;
    this.die.show(lastRoll, ready);
    // `aria-disabled` instead of `disabled`: a disabled button would lose the keyboard focus.
    die.setAttribute("aria-disabled", String(!ready));
    // The order matters: a player who can roll sees the prompt even if there is a last roll to
    // report. The waiting text appears just before the first roll of the game.
    rollNote.textContent = this.die.rolling
      ? this.text("ui.rolling")
      : ready
        ? this.text("ui.roll")
        : lastRoll === null
          ? this.text("ui.dieWaiting")
          : this.text("ui.lastRoll", { roll: number(lastRoll) });
  }

  /** Waits for the pawn's animation before the notice and the vibration. */
  private async announceWhenSettled(state: SnakesLaddersState, move: LastMove): Promise<void> {
    // A plain move has no event and ends here without waiting. The host is checked after the wait,
    // since it may have gone by then.
    const event = eventOf(move, state);
    if (!event || !(await this.scene?.whenSettled()) || !this.host) return;
    const own = this.actingSeat(move.player) === move.player;
    if (own) this.host.haptic(event.haptic);
    // The platform's shell already shows this in its status line.
    if (!this.standalone) return;
    const number = this.fmt();
    const values = {
      from: number(move.landed),
      to: number(move.to),
      name: this.isolatedName(move.player),
    };
    // A rival's text uses the same key with `By` added, such as `ui.slidBy` for `ui.slid`, and can
    // also use the name.
    this.showNotice(this.text(own ? event.text : `${event.text}By`, values), event.icon);
  }
}

/**
 * The first match wins: a six that ends at a ladder's foot tells of the climb, not of the extra
 * roll. A plain move gives null, which means no notice and no vibration.
 */
function eventOf(
  { transition, overshoot, extraTurn }: LastMove,
  { turn }: SnakesLaddersState,
): Event | null {
  if (transition === "ladder") return { text: "ui.climbed", icon: "ladder", haptic: "success" };
  if (transition === "snake") return { text: "ui.slid", icon: "snake", haptic: "medium" };
  if (overshoot) return { text: "ui.overshoot", icon: "bounce", haptic: "light" };
  // With `turn` null nobody can roll any more, so a six then announces no extra roll.
  const again = extraTurn && turn !== null;
  return again ? { text: "ui.extraTurn", icon: "dice", haptic: "light" } : null;
}
