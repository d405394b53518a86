/*
 * Connects the Ludo state with what the player sees and taps. Taps on the board and in the dock
 * end in `roll` or `movePawn`, which check that the tap is due and send the move with `play`. New
 * states come in through `handleState`, which lets the die land after a roll, or stops it, before
 * the base class goes on. The dock is drawn from the state and the mutable `dock` object, so a
 * changed flag shows only after the next `updateDock`. `afterLayout` must have created the die
 * before a roll can land.
 */
import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { setHtml } from "@/runtime/markup";
import type { PlayerId } from "@/runtime/rules/state";
import { createDiceRoller, type DiceRoller } from "@/runtime/scene/dice/diceRoller";
import { dieFaceSvg } from "@/runtime/scene/dice/dieFace";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { ENTRY_ROLL } from "./board";
import { type DockView, dockElements, updateDock } from "./dock";
import { BOARD_SIZE } from "./layout";
import { placeNotice } from "./notices";
import { present } from "./presentation";
import { homeCount } from "./race";
import type { LudoState } from "./rules";
import { LudoScene, type TableHints } from "./scene";
import { STYLES } from "./styles";
import {
  captureInWords,
  describeBoard,
  lostRollInWords,
  moveInWords,
  named,
  pawnHomeInWords,
} from "./words";

/** A roll that came to nothing is read a little longer, before the die asks to be thrown again. */
const READING_MS = { played: 850, lost: 1600 };
const DICE_VOLUME = 0.55;

/** The ludo table: the die is thrown in the dock, and pawns are tapped on the board or beside the die. */
export class LudoModule extends BoardModule<LudoState, LudoScene> {
  private dice: DiceRoller | null = null;
  /**
   * The landing of the latest roll, handed to the scene through `hintsFor`; a new state that isn't
   * the result of a roll resets it to null.
   */
  private landing: Promise<boolean> | null = null;
  private readonly dock: DockView = { rolling: false, justLanded: false, sentPiece: null };
  private reading: ReturnType<typeof setTimeout> | undefined;
  /** The latest move in words, by the count of the state that it led to. */
  private told = { seq: -1, text: "" };

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: { ...soundFiles("dice", "move", "capture"), "sfx-win": "sfx-win.mp3" },
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: " ",
      extraCss: STYLES,
      hasBottomRow: true,
      urgentMs: 5000,
      toastMs: 4200,
    };
  }

  createScene(): LudoScene {
    return new LudoScene({
      onPawnTap: (player, piece) => this.movePawn(player, piece),
      onCapture: (mover, victim, heights) => {
        placeNotice(this, heights);
        this.showNotice(captureInWords(this, mover, victim), "capture", "capture");
      },
      pieceLabel: (piece) => this.fmt()(piece + 1),
    });
  }

  override afterLayout(): void {
    this.addOverlayLayer("sheet");
    const { hud } = this.els;
    if (!hud) return;
    hud.classList.add("ludo-hud");
    // The order matters: `refreshEls` must find the new dock elements, for `die` and `face` are
    // used below without a check.
    hud.replaceChildren(...dockElements(this));
    this.refreshEls();
    const { die, face } = this.els;
    this.dice = createDiceRoller({
      element: die!,
      showFaces: ([value]) => setHtml(face!, dieFaceSvg(value!)),
      onThrow: () => this.cueSfx("sfx-dice", DICE_VOLUME),
    });
  }

  override onDispose(): void {
    this.dice?.stop();
    // Otherwise the timer from `landRoll` could still fire after the table is gone.
    clearTimeout(this.reading);
  }

  override handleClick(target: Element): void {
    const piece = target.closest<HTMLElement>("[data-piece]")?.dataset.piece;
    const { state } = this;
    if (!state) return;
    if (piece !== undefined) {
      if (state.turn !== null) this.movePawn(state.turn, Number(piece));
    } else if (target.closest('[data-action="roll"]')) {
      this.roll(state);
    } else if (state.turn !== null || !target.closest('[data-action="resign"]')) {
      // A tap on the resign button gets here only while the game runs; after the end it is
      // swallowed.
      super.handleClick(target);
    }
  }

  override handleState(state: LudoState, meta: StateMeta): void {
    // A repeated state leaves the dock alone, so a landing under way goes on. The dock and
    // `landing` are settled before `super` runs, so that whatever it triggers reads the new
    // values.
    const change = this.changeTo(state, meta);
    const before = this.state;
    if (change !== "repeated") {
      this.dock.sentPiece = null;
      this.landing = null;
      if (change === "moved" && before && isRoll(before, state)) this.landRoll(before.turn!, state);
      else this.dropRoll();
      if (change === "moved" && before) this.tellMove(before, state);
    }
    super.handleState(state, meta);
  }

  override handleEvent(event: GameEvent): void {
    this.dropRoll();
    super.handleEvent(event);
  }

  override onLockExpired(unanswered: boolean): void {
    this.dock.sentPiece = null;
    // Also clears `rolling`, which would otherwise keep `roll` and `movePawn` blocked.
    this.dropRoll();
    super.onLockExpired(unanswered);
  }

  override hintsFor({ winner }: LudoState): TableHints {
    const celebrates = winner !== null && (this.spectating() || this.controls(winner));
    return { landing: this.landing, sent: this.dock.sentPiece !== null, celebrates };
  }

  show(state: LudoState, change: StateChange, before: LudoState | null): void {
    const { players, turn, winner } = state;
    updateDock(this, state, this.dock);
    this.setTurnColor(players.indexOf(turn ?? winner ?? players[0]!), turn !== null);
    this.setBoardLabel(describeBoard(this, state));
    // The winning pawn is left out, since `winner` is then set.
    if (change === "moved" && before && winner === null) this.announceHome(before, state);
  }

  describe(): TablePresentation<LudoState> {
    // The words belong to one state only; for any other count the answer is null.
    return present(this, ({ moveSeq }) => (moveSeq === this.told.seq ? this.told.text : null));
  }

  private roll(state: LudoState): void {
    if (this.dock.rolling || state.phase !== "roll" || !this.guardTap(state)) return;
    this.play({ type: "roll" }, () => this.startRolling());
  }

  private movePawn(player: PlayerId, piece: number): void {
    const { state } = this;
    if (!state || this.dock.rolling || state.phase !== "move" || player !== state.turn) return;
    if (!this.controls(player) || !this.guardTap(state)) return;
    // Set before `play`, so that code run during the call already sees the piece as sent, and
    // taken back if `play` reports failure.
    this.dock.sentPiece = piece;
    if (!this.play({ type: "move", piece })) this.dock.sentPiece = null;
  }

  private startRolling(): void {
    this.dice?.spin();
    this.dock.rolling = true;
    if (this.state) updateDock(this, this.state, this.dock);
  }

  /** The die shows the roll when it lies, and only then what it means. */
  private landRoll(player: PlayerId, state: LudoState): void {
    // A timer left from the roll before would clear `justLanded` too early.
    clearTimeout(this.reading);
    this.dock.rolling = true;
    this.landing = this.dice!.land();
    void this.landing.then((lies) => {
      // Goes on only if the die lies and the table still has its host, as either may have changed
      // during the wait.
      if (!lies || !this.host) return;
      // Right after a roll the phase is `roll` again only if no piece could play it. This is
      // tested before the six below, so an unplayable six is reported as lost and not as "6!".
      const lost = state.phase === "roll";
      const { lastRoll } = state;
      Object.assign(this.dock, { rolling: false, justLanded: true });
      this.dice!.say(this.text("ui.a11y.rolled", { n: this.fmt()(lastRoll!) }));
      this.updateDock();
      this.reading = setTimeout(
        () => {
          this.dock.justLanded = false;
          this.updateDock();
        },
        lost ? READING_MS.lost : READING_MS.played,
      );
      if (lost) {
        placeNotice(this);
        this.showNotice(lostRollInWords(this, state, player), "blocked", "nomove");
      } else if (lastRoll === ENTRY_ROLL) {
        placeNotice(this);
        this.showNotice(`${this.fmt()(ENTRY_ROLL)}!`, "dice", "six");
      }
    });
  }

  private dropRoll(): void {
    clearTimeout(this.reading);
    this.dice?.stop();
    Object.assign(this.dock, { rolling: false, justLanded: false });
  }

  private updateDock(): void {
    // The bare name is the imported function, not this method.
    if (this.state) updateDock(this, this.state, this.dock);
  }

  private tellMove(before: LudoState, state: LudoState): void {
    const { turn, pieces } = before;
    // Finds the moved pawn by comparing the positions of the player who was on turn: from [3, 20,
    // -1, -1] to [5, 20, -1, -1] it is 0. A roll or a resignation changes none, so `told` keeps
    // its older count and `describe` passes it over.
    const piece = pieces[turn!]!.findIndex((at, index) => at !== state.pieces[turn!]![index]);
    if (piece < 0) return;
    const text = `${named(this, turn!)}, ${moveInWords(this, before, piece)}`;
    this.told = { seq: state.moveSeq, text };
  }

  private async announceHome(before: LudoState, state: LudoState): Promise<void> {
    const player = before.turn!;
    const count = homeCount(state.pieces[player]!);
    if (count === homeCount(before.pieces[player]!)) return;
    if (!(await this.scene?.whenSettled())) return;
    placeNotice(this);
    this.showNotice(pawnHomeInWords(this, player, count), "home", "six");
  }
}

/** The action between them was a roll: the pawns stand where they stood. */
function isRoll(before: LudoState, { finished }: LudoState): boolean {
  // A resignation before the roll also starts from the phase `roll`, so `finished` has to be empty
  // too.
  return before.phase === "roll" && finished.length === 0;
}
