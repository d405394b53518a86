/*
 * Connects the Ludo rules state to the dock, the die, the scene and the spoken or shown notices.
 * Taps on the board, on the move buttons and on the die end in `roll` or `movePawn`, which check
 * the state and send an action. Each new state passes through `handleState`, which first settles
 * the die and the unacknowledged piece and then hands over to the base class. `show` brings the
 * dock, turn colour and board label up to date. Results are announced late, after the die has
 * landed or the scene has settled, so that the words don't run ahead of the picture.
 */
import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { createDockDie, type DockDie } from "@/runtime/scene/dice/dockDie";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { ENTRY_ROLL } from "../board";
import { homeCount } from "../race";
import type { LudoState } from "../rules";
import { dockElements, PROMPT, updateDock } from "./dock";
import { BOARD_SIZE } from "./layout";
import { placeNotice } from "./notices";
import { present } from "./presentation";
import { LudoScene, type TableHints } from "./scene";
import { STYLES } from "./styles";
import {
  captureInWords,
  describeBoard,
  lostRollInWords,
  pawnHomeInWords,
  wayInWords,
} from "./words";

/** How long a roll is shown before play continues. A roll that can't be played is shown longer. */
const READING_MS = { played: 850, lost: 1600 };
const DICE_VOLUME = 0.55;

export class LudoModule extends BoardModule<LudoState, LudoScene> {
  private die!: DockDie;
  /**
   * Set while the latest new state came from a roll, and null after any other new state. The scene
   * receives it through `hintsFor`.
   */
  private landing: Promise<boolean> | null = null;
  /** The piece in the move that was sent and not acknowledged yet. */
  private sentPiece: number | null = null;
  /** The latest move in words, with the `moveSeq` of the state after it. */
  private lastMove = { seq: -1, text: "" };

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
      // A tap on the board takes the same path as a move button, so both pass the same checks in
      // `movePawn`.
      onPawnTap: (player, piece) => this.movePawn(player, piece),
      controls: (player) => this.controls(player),
      onCapture: (mover, victim, heights) => {
        // The notice is positioned from the heights of the capture before it is shown, so that it
        // doesn't cover the pawns involved.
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
    hud.replaceChildren(...dockElements(this));
    // The hud's children were just replaced, so the element lookup must be renewed before
    // `this.els.die` is read below.
    this.refreshEls();
    this.die = createDockDie({
      button: this.els.die!,
      prompt: PROMPT,
      onThrow: () => this.cueSfx("sfx-dice", DICE_VOLUME),
      // The die may change before the first state has arrived; there is nothing to draw in the
      // dock then.
      onChange: () => this.state && this.updateDock(this.state),
    });
    this.unsubscribers.push(() => this.die.drop());
  }

  override handleClick(target: Element): void {
    const piece = target.closest<HTMLElement>("[data-piece]")?.dataset.piece;
    const { state } = this;
    if (!state) return;
    // A move button carries only the piece index, so the player is taken from the turn. `movePawn`
    // still checks that this client controls that player.
    if (piece !== undefined) {
      if (state.turn !== null) this.movePawn(state.turn, Number(piece));
    } else if (target.closest('[data-action="roll"]')) {
      this.roll(state);
    } else if (state.turn !== null || !target.closest('[data-action="resign"]')) {
      // A click on the resign action is dropped when nobody is on turn. Other clicks that are
      // neither a piece nor the die go to the base class.
      super.handleClick(target);
    }
  }

  override handleState(state: LudoState, meta: StateMeta): void {
    const change = this.changeTo(state, meta);
    // Kept before the base class handles the new state, because the comparisons below need the
    // position before the action.
    const before = this.state;
    // A repeated state must leave the die and the sent piece alone; otherwise a redelivery would
    // cut off a landing in progress.
    if (change !== "repeated") {
      this.sentPiece = null;
      this.landing = null;
      // The roll belongs to the player who was on turn before it. After a lost roll, `state.turn`
      // already names the next player.
      if (change === "moved" && before && isRoll(before, state)) this.landRoll(before.turn!, state);
      else this.die.drop();
      if (change === "moved" && before) this.rememberMove(before, state);
    }
    super.handleState(state, meta);
  }

  override handleEvent(event: GameEvent): void {
    this.die.drop();
    super.handleEvent(event);
  }

  override onLockExpired(): void {
    // Without an acknowledgement, the piece must stop counting as sent before the base class
    // continues.
    this.sentPiece = null;
    this.die.drop();
    super.onLockExpired();
  }

  override hintsFor({ winner }: LudoState): TableHints {
    // Spectators see the celebration for any winner, players only if they control the winner.
    const celebrates = winner !== null && (this.spectating() || this.controls(winner));
    return { landing: this.landing, sent: this.sentPiece !== null, celebrates };
  }

  show(state: LudoState, change: StateChange, before: LudoState | null): void {
    const { players, turn, winner } = state;
    this.updateDock(state);
    // The colour follows the player on turn, then the winner, then the first player. With players
    // [1, 2], no turn and winner 2, the seat index is 1.
    this.setTurnColor(players.indexOf(turn ?? winner ?? players[0]!), turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    // The winning move gets no separate notice for the pawn that came home.
    if (change === "moved" && before && winner === null) this.announceHome(before, state);
  }

  describe(): TablePresentation<LudoState> {
    // The remembered text is returned only for the state that directly followed that move. Any
    // other `moveSeq` gives null instead of an outdated description.
    return present(this, ({ moveSeq }) =>
      moveSeq === this.lastMove.seq ? this.lastMove.text : null,
    );
  }

  private roll(state: LudoState): void {
    // `guardTap` comes last, so it is reached only by a tap that could really be a roll. The
    // `rolling` check ignores taps while the die is still turning.
    if (this.die.rolling || state.phase !== "roll" || !this.guardTap(state)) return;
    this.play({ type: "roll" }, () => this.die.spin());
  }

  private movePawn(player: PlayerId, piece: number): void {
    const { state } = this;
    if (!state || this.die.rolling || state.phase !== "move" || player !== state.turn) return;
    if (!this.controls(player) || !this.guardTap(state)) return;
    // Set before sending, so that a dock update made during the call can already mark the button,
    // and taken back if nothing was sent.
    this.sentPiece = piece;
    if (!this.play({ type: "move", piece })) this.sentPiece = null;
  }

  /** Lands the die, and announces the result only after it has landed. */
  private landRoll(player: PlayerId, state: LudoState): void {
    const roll = state.lastRoll!;
    // A playable roll changes the phase to "move". If the phase is still "roll", the turn has
    // passed without a move, and the result stays visible for 1600 ms instead of 850.
    const isLost = state.phase === "roll";
    this.landing = this.die.land(roll, isLost ? READING_MS.lost : READING_MS.played);
    void this.landing.then((lies) => {
      // The landing may have been called off, or the table closed, while this was waiting. Nothing
      // is announced then.
      if (!lies || !this.host) return;
      const number = this.fmt()(roll);
      const rolled = this.text("ui.a11y.rolled", { n: number });
      this.speak(this.controls(player) ? rolled : `${this.isolatedName(player)}: ${rolled}`);
      // An ordinary playable roll is only spoken. A lost roll also gets a notice with the reason,
      // and a playable entry roll gets one with its number.
      if (!isLost && roll !== ENTRY_ROLL) return;
      placeNotice(this);
      if (isLost) this.showNotice(lostRollInWords(this, state, player), "blocked", "nomove");
      else this.showNotice(`${number}!`, "dice", "six");
    });
  }

  private updateDock(state: LudoState): void {
    updateDock(this, state, this.die, this.sentPiece);
  }

  private rememberMove(before: LudoState, state: LudoState): void {
    const { turn, pieces } = before;
    // Finds the piece whose position changed. After a roll no piece has moved, so the index is -1
    // and the earlier text is kept.
    const piece = pieces[turn!]!.findIndex((at, index) => at !== state.pieces[turn!]![index]);
    if (piece < 0) return;
    // The captured player is named in a separate notice.
    const who = `${this.isolatedName(turn!)}${this.text("ui.listSeparator")}`;
    // Uses the earlier state, which still has the starting square and the die number of this move.
    const text = who + wayInWords(this, before, piece);
    this.lastMove = { seq: state.moveSeq, text };
  }

  private async announceHome(before: LudoState, state: LudoState): Promise<void> {
    const player = before.turn!;
    const count = homeCount(state.pieces[player]!);
    // Compares the mover's pawns at home before and after, so a move that brought none home ends
    // here.
    if (count === homeCount(before.pieces[player]!)) return;
    // Waits until the pawn has visibly arrived. A false result, or a missing scene, cancels the
    // notice.
    if (!(await this.scene?.whenSettled())) return;
    placeNotice(this);
    this.showNotice(pawnHomeInWords(this, player, count), "home", "six");
  }
}

/** Whether the action between two states was a roll, so that no pawn has moved. */
function isRoll(before: LudoState, { finished }: LudoState): boolean {
  // An action taken in the "roll" phase counts as a roll unless the new state has entries in
  // `finished`; those are not shown as a landing die.
  return before.phase === "roll" && finished.length === 0;
}
