/*
 * Connects the solo game to its page, dock and board scene. Button presses become moves sent to
 * the session, and each new view comes back through `show`, which refreshes the dock and compares
 * the view with the previous one to choose a sound. `presentationOf` turns the same view into the
 * status line, attempt counter and tip.
 */
import "@/runtime/table/styles/dock.css";
import type { ShellConfig, TableOutcome, TableStatus } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { type RunPresentation, SoloModule } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { MAX_GUESSES } from "../pegs";
import type { CodePegsView } from "../session";
import { dockElements, updateDock } from "./dock";
import { TRAY } from "./layout";
import { CodePegsBoard } from "./scene";
import { STYLES } from "./styles";
import { clueInWords, tipFor } from "./words";

export class CodePegsModule extends SoloModule<CodePegsView, CodePegsBoard> {
  shellConfig(): ShellConfig {
    return {
      boardWidth: TRAY.width,
      boardHeight: TRAY.height,
      boardLabelKey: "ui.board",
      sfxFiles: soundFiles("peg", "read", "win", "lose"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: '<div class="cp-dock" data-el="tools"></div>',
      extraCss: STYLES,
      navActions: ["rules", "exit"],
    };
  }

  createScene(): CodePegsBoard {
    return new CodePegsBoard();
  }

  /**
   * The `tools` element filled here is the one that `dockHtml` declares in `shellConfig`.
   */
  override afterLayout(): void {
    this.addOverlayLayer("sheet");
    this.hudSingleColumn();
    this.els.hud?.classList.add("cp-hud");
    this.els.tools?.append(...dockElements(this));
  }

  override onAction(type: string, { dataset }: HTMLElement): void {
    // Also drops actions that arrive before there is a state, since undefined isn't "guessing".
    if (this.state?.phase !== "guessing") return;
    if (type === "place") this.send({ type, shape: dataset.shape });
    else if (type === "undo" || type === "submit") this.send({ type });
  }

  override isOver({ phase }: GameState): boolean {
    return phase !== "guessing";
  }

  /** Only for the sound of the result: a lost game counts as won by another player. */
  override finishedStandings({ phase }: GameState): TableOutcome | null {
    if (phase === "guessing") return null;
    // The best seat comes first: a win lists only seat 1, a loss puts seat 2 ahead of it.
    return { ranking: phase === "won" ? [1] : [2, 1] };
  }

  show(view: CodePegsView, _change: StateChange, before: CodePegsView | null): void {
    updateDock(this, view);
    // Without an earlier view there is nothing to compare, so pegs already on the board make no
    // sound.
    if (!before) return;
    // Checked before the draft, so a submitted guess plays the clue sound. Undo shortens the draft
    // and matches neither branch, so it stays silent.
    if (view.guesses.length > before.guesses.length) {
      this.cueSfx("sfx-read", 0.45);
      this.host?.haptic("light");
    } else if (view.draft.length > before.draft.length) {
      this.cueSfx("sfx-peg", 0.42);
    }
  }

  presentationOf(view: CodePegsView): RunPresentation {
    if (view.phase !== "guessing") {
      return { status: { text: this.endOf(view), tone: "idle" } };
    }
    const number = this.fmt();
    const { guesses } = view;
    // Counts the guess being entered: after two guesses, `n` is 3.
    const count = { n: number(guesses.length + 1), total: number(MAX_GUESSES) };
    return {
      detail: this.text("ui.attempt", count),
      status: this.lastClue(view),
      tip: tipFor(view),
    };
  }

  /**
   * Before the first guess there is no clue, so the opening hint takes its place.
   */
  private lastClue({ guesses }: CodePegsView): TableStatus {
    const last = guesses.at(-1);
    const text = last ? clueInWords(this, last.clue) : this.text("ui.first");
    return { text, tone: "active" };
  }

  /**
   * Called only once the phase is no longer "guessing", so whatever isn't a win reads as a loss.
   */
  private endOf({ phase, guesses }: CodePegsView): string {
    return phase === "won" ? this.counted("ui.won", guesses.length) : this.text("ui.lost");
  }
}
