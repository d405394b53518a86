/*
 * Connects the snake session to the page: it builds the controls, passes input to the session and
 * turns its states into panels, sounds and vibration. Pad and swipes both go through `turn`, while
 * panel buttons arrive in `onAction` as commands. Coming back, `onFrame` compares each state with
 * the last announced values, so an event is announced once however many frames show it. The record
 * before the run is stored when a run starts and decides later how the result is worded.
 */
import "./snake.css";
import { afterPaint } from "@/core/defer/afterPaint";
import type { ShellConfig } from "@/runtime/contract";
import type { Direction } from "@/runtime/grid/directions";
import { buildElement } from "@/runtime/markup";
import { watchMargins } from "@/runtime/solo/boardMargins";
import { addDirectionPad, type DirectionPad } from "@/runtime/solo/directionPad";
import { goalFigure } from "@/runtime/solo/goalFigure";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { ARENAS, isOpposite, ROWS } from "../arena";
import { GOALS, goalReached, goalsCrossed, nextGoal, type SnakePhase, stepMs } from "../run";
import type { SnakeView } from "../session";
import { createHud, type SnakeHud } from "./hud";
import { BOARD } from "./layout";
import { createMenu } from "./menu";
import { SnakeScene } from "./scene";

/** Delay before the panel covers the end of the run. */
const FINALE_MS = 600;
/** The retro appearance is quieter. */
const VOLUME = { retro: 0.42, color: 0.46 };

export class SnakeModule extends RunModule<SnakeView, SnakeScene> {
  /**
   * This and the next three fields are set in `afterLayout`, so methods that use them must not run
   * earlier.
   */
  private hud!: SnakeHud;
  private pad!: DirectionPad;
  private menu!: ReturnType<typeof createMenu>;
  private result!: { element: HTMLElement; summary: HTMLElement; record: HTMLElement };
  /** The last announced values. */
  private lastAnnounced = { phase: null as SnakePhase | null, foods: 0, turns: 0 };
  /**
   * Record before this run; 0 if it isn't known. Infinite if the run was over when the table opened,
   * so that no new record is announced.
   */
  private runBest = Number.POSITIVE_INFINITY;

  /**
   * The sounds listed here are the ones cued below with the prefix "sfx-"; a new cue needs its
   * file in this list.
   */
  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardSizing: "viewport",
      boardClass: "snake-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles("start", "food", "speed", "end", "best", "win"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  /**
   * Arrow functions keep `this`, because the scene passes them on separately from their object.
   */
  createScene(): SnakeScene {
    return new SnakeScene({
      turn: (direction) => this.turn(direction),
      isPlaying: () => this.isPlaying(),
      pause: () => this.pause(),
    });
  }

  /**
   * Creates everything that is reused for the table's lifetime. The HUD and pad must be in the
   * board before `watchSize` measures the room between them.
   */
  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.hud = createHud(this);
    this.menu = createMenu(this);
    this.result = this.createResult();
    this.pad = addDirectionPad(this, {
      label: this.text("ui.controlPad"),
      nameOf: (direction) => this.text(`ui.direction.${direction}`),
      press: (direction) => this.turn(direction),
    });
    // The handler is told about press and release; only the press pauses.
    bindHeldKeys(this, { KeyP: "pause" }, (_source, held) => held && this.pause());
    board.append(this.hud.element, this.hud.line, this.pad.element);
    this.watchSize();
  }

  /**
   * One element serves all results. `resultPage` rewrites both lines each time.
   */
  private createResult() {
    const line = (className = "") => buildElement(this.doc(), "p", { className });
    const [summary, record] = [line("snake-quiet"), line("snake-record")];
    const element = buildElement(this.doc(), "div", {
      className: "snake-result",
      children: [summary, record],
    });
    return { element, summary, record };
  }

  /** Fits the grid between texts and pad. Rotating the phone pauses the run. */
  private watchSize(): void {
    const view = this.doc().defaultView;
    // A resize outside a running game is ignored, so it doesn't pause a menu or a result.
    if (view) this.listen(view, "resize", () => this.isPlaying() && this.pause());
    const { element: above, line: below } = this.hud;
    // The measured margins get 10 units of air. The current state is then applied again, so the
    // grid moves at once and not with the next step.
    watchMargins(this, { above, below }, ({ top, bottom, unit }) => {
      const { scene, state } = this;
      if (!scene) return;
      scene.margins = { top: top + 10 * unit, bottom: bottom + 10 * unit, side: 14 * unit };
      if (state) scene.applyState(state, true);
    });
  }

  /**
   * Common path for pad and swipes. Input outside a running game is dropped.
   */
  private turn(direction: Direction): void {
    const { state: run } = this;
    if (!run || !this.isPlaying()) return;
    const { queued, heading, inputSeq } = run;
    // A turn is compared with the last queued one, or with the heading if none is queued. Heading
    // up with left queued, a press to the right gets the explanation, but down doesn't. With two
    // turns queued nothing is explained. The input goes to the session in any case.
    if (queued.length < 2 && isOpposite(queued.at(-1) ?? heading, direction)) {
      this.hud.explainRefusal(direction);
    }
    this.control({ type: "direction", direction });
    // Compares the same object before and after the control, so this relies on the session
    // changing its state in place. Vibration then confirms only input that was counted.
    if (run.inputSeq > inputSeq) this.host?.haptic("light");
    this.paintTurns(run);
  }

  /**
   * Shows the queued turns on HUD and pad. It also stores the queue length, by which `onFrame`
   * notices that a turn was taken.
   */
  private paintTurns(run: SnakeView): void {
    this.lastAnnounced.turns = run.queued.length;
    this.hud.paint(run);
    for (const [direction, button] of Object.entries(this.pad.buttons)) {
      button.setAttribute("aria-pressed", `${run.queued.includes(direction as Direction)}`);
    }
  }

  /**
   * Null while running means that no panel covers the board.
   */
  panelOf(run: SnakeView): PanelPage | null {
    const { phase } = run;
    if (phase === "running") return null;
    return phase === "menu" ? this.menu.page(run) : this.resultPage(run);
  }

  /**
   * A new record goes into the page's own `record` field and the line in the body stays empty;
   * otherwise the line has the text and the field is left out. The place of the crash is computed
   * only when `spares` is called, first from the scene and then by estimate.
   */
  private resultPage(run: SnakeView): PanelPage {
    const { phase, reason, points, foods, arena, best } = run;
    const number = this.fmt();
    const values = { score: number(points), best: number(best[arena]) };
    this.result.summary.textContent = this.counted("ui.summary", foods, values);
    this.result.record.textContent = points > this.runBest ? "" : this.recordText(run);
    return {
      name: "result",
      title: this.text(phase === "cleared" ? "ui.cleared" : "ui.gameOver"),
      note: this.text(`ui.reason.${reason ?? "wall"}`),
      ...(points > this.runBest && { record: this.recordText(run) }),
      body: this.result.element,
      points: { value: points, text: number },
      finaleMs: FINALE_MS,
      ...(phase === "cleared"
        ? { mood: "cheer" as const }
        : { spares: () => this.scene?.crashExtent(run) ?? this.crashRow(run) }),
      actions: [
        { action: "start", label: this.text("ui.replay") },
        { action: "menu", label: this.text("ui.settings") },
      ],
      back: "menu",
    };
  }

  /**
   * Estimate for a run that was already over when it was opened, while the scene isn't ready yet.
   */
  private crashRow({ body, reason }: SnakeView): { top: number; bottom: number } | null {
    const { board } = this.els;
    const [head] = body;
    if (!board || !head || reason === null) return null;
    // Treats the rows as if they filled the whole board height and ignores the margins, with 20
    // pixels of room on each side.
    const { top, height } = board.getBoundingClientRect();
    const y = top + (height * (head.y + 0.5)) / ROWS;
    return { top: y - 20, bottom: y + 20 };
  }

  /**
   * With an earlier record of 300, a run of 310 gives a gain of 10 and a run of 250 a gap of 50.
   * While `runBest` is infinite the first branch is never taken.
   */
  private recordText({ points, arena, best }: SnakeView): string {
    const { runBest } = this;
    const number = this.fmt();
    if (points > runBest) {
      if (runBest === 0) return this.text("ui.newBest");
      return this.text("ui.recordGain", { gain: number(points - runBest) });
    }
    // The stored best may already include this run, so the gap can be 0. That reads as a tie, or
    // as nothing for a run without points.
    const gap = best[arena] - points;
    if (gap > 0) return this.text("ui.recordShort", { gap: number(gap) });
    return points > 0 ? this.text("ui.recordTie") : "";
  }

  show(run: SnakeView): void {
    this.paintTurns(run);
  }

  /**
   * The phase comes first, because it may reset the food count and the record that the food check
   * uses. The new count is stored only after `announceFood` has read the old one.
   */
  override onFrame(run: SnakeView): void {
    const { lastAnnounced } = this;
    if (run.phase !== lastAnnounced.phase) this.announcePhase(run);
    if (run.foods > lastAnnounced.foods) this.announceFood(run);
    lastAnnounced.foods = run.foods;
    // A queued turn was taken.
    if (run.queued.length < lastAnnounced.turns) this.paintTurns(run);
  }

  private announcePhase({ phase, points, arena, best, appearance, foods }: SnakeView): void {
    const before = this.lastAnnounced.phase;
    this.lastAnnounced.phase = phase;
    // On entering from a menu, a finished run or a fresh page, the count is taken over silently,
    // so a restored run with 12 foods makes no bite sound. When a run ends the count is kept, so
    // its last food is still handled.
    if (before !== "running") this.lastAnnounced.foods = foods;
    const cue = (key: string) => this.cueSfx(key, VOLUME[appearance]);
    if (phase === "running") {
      // If a restored run already holds the record, the earlier one is unknown: it isn't saved.
      this.runBest = best[arena] > points ? best[arena] : 0;
      this.hud.clear();
      cue("sfx-start");
    } else if (before === "running") {
      cue(phase === "cleared" ? "sfx-win" : "sfx-end");
      // `runBest` still has the record from before the run here, even if the session has already
      // updated its own.
      if (points > this.runBest) cue("sfx-best");
      this.host?.haptic("medium");
    }
  }

  /**
   * Handles one or more foods since the last announcement.
   */
  private announceFood(run: SnakeView): void {
    const { foods, points, appearance } = run;
    const before = this.lastAnnounced.foods;
    this.host?.haptic("light");
    this.paintTurns(run);
    // Saves after every apple, because the system may close the page without notice.
    this.later(afterPaint, () => this.host?.soloLifecycle?.checkpoint());
    // The food that ends a run is saved, but the sound for the end has already been cued.
    if (run.phase !== "running") return;
    const cue = (key: string) => this.cueSfx(key, VOLUME[appearance]);
    cue("sfx-food");
    // A food is worth 10 points, so 7 earlier foods mean 70 points before this one. If several
    // goals were crossed, only the last is shown.
    const goal = goalsCrossed(this.runBest, before * 10, points).at(-1);
    if (goal !== undefined) {
      this.hud.showGoal(goal, run);
      cue("sfx-best");
    }
    // Sounds only when the new food count shortens the step time.
    if (stepMs(foods) < stepMs(before)) cue("sfx-speed");
  }

  /**
   * Receives clicks on elements with `data-action`. Choices bring their value in `data-value`;
   * other actions are ignored here.
   */
  override onAction(action: string, { dataset }: HTMLElement): void {
    if (action === "start" || action === "menu") this.command({ type: action });
    else if (action === "arena" || action === "appearance") {
      this.command({ type: action, value: dataset.value });
    }
  }

  /**
   * `closest` also finds the button when the click hits an element inside it. The click is then
   * handled as usual, which opens the rules.
   */
  override handleClick(target: Element): void {
    if (target.closest('[data-action="rules"]')) this.markGuideSeen();
    super.handleClick(target);
  }

  /** Saves that the rules were opened. The command resumes a paused run, so pause it again. */
  private markGuideSeen(): void {
    // Once the state has the flag, opening the rules again sends no command and leaves the run as
    // it is.
    if (!this.state || this.state.tutorialSeen) return;
    this.command({ type: "tutorial" });
    if (this.state.phase === "running") this.pause();
  }

  /**
   * After the pad is released, its buttons are painted again from the queue, since queued turns
   * remain.
   */
  override letGo(): void {
    this.pad.letGo();
    if (this.state) this.paintTurns(this.state);
  }

  /**
   * Text for a run outside its board. A pause counts only in the running phase; a menu or a
   * finished run keeps its own text.
   */
  presentationOf(run: SnakeView, paused: boolean): RunPresentation {
    const { phase, arena, best } = run;
    const isPaused = paused && phase === "running";
    let key = "swipeHint";
    if (phase === "menu") key = "controls";
    else if (phase === "cleared") key = "cleared";
    else if (phase === "lost") key = `reason.${run.reason ?? "wall"}`;
    else if (isPaused) key = "paused";
    const score = this.fmt()(best[arena]);
    return {
      detail: this.text("ui.personal", { arena: this.text(`ui.arena.${arena}`), score }),
      status: { text: this.text(`ui.${key}`), tone: "idle" },
      tip: phase === "menu" ? "before" : isPaused ? "pause" : null,
    };
  }

  override ruleExamples(): RuleExample[] {
    const { state } = this;
    if (!state) return [];
    const number = this.fmt();
    return ARENAS.map((arena) => {
      // The number of goals reached fills the marks from the left: 2 of 5 gives two filled marks
      // and three empty ones, whichever goals they were.
      const reached = GOALS.filter((goal) => goalReached(state.best, arena, goal)).length;
      const next = nextGoal(state.best[arena]);
      const name = this.text(`ui.arena.${arena}`);
      const caption =
        next === null
          ? this.text("ui.allGoals", { arena: name })
          : this.text("ui.goalProgress", {
              arena: name,
              reached: number(reached),
              total: number(GOALS.length),
              score: number(next),
            });
      const marks = GOALS.map((_, index) => goalFigure(index < reached, "tile")).join("");
      return { figure: `<span class="snake-goal-marks">${marks}</span>`, caption };
    });
  }
}
