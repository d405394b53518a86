import "./football.css";
import { afterPaint } from "@/core/defer/afterPaint";
import type { ShellConfig } from "@/runtime/contract";
import { watchMargins } from "@/runtime/solo/boardMargins";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { FOOTBALL_CUES, FOOTBALL_FIELD } from "../field";
import type { FootballPhase, FootballState } from "../state";
import { addControls, type FootballControls } from "./controls";
import { createHud, type FootballHud } from "./hud";
import { createPages, type FootballPages } from "./pages";
import { HeadFootballScene } from "./scene";

export class FootballModule extends RunModule<FootballState, HeadFootballScene> {
  private pads!: FootballControls;
  private hud!: FootballHud;
  private pages!: FootballPages;
  /** Values of the previous frame. */
  private seen: { phase: FootballPhase; step: number; goals: number; hits: number } | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: FOOTBALL_FIELD.width,
      boardHeight: FOOTBALL_FIELD.height,
      boardSizing: "viewport",
      boardClass: "football-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles(...FOOTBALL_CUES, "end"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): HeadFootballScene {
    return new HeadFootballScene();
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.pages = createPages(this);
    this.hud = createHud(this);
    this.pads = addControls(this, (key, active) => this.control({ type: "control", key, active }));
    const { element: above, lesson } = this.hud;
    const { element: below } = this.pads;
    board.append(above, lesson, this.hud.cry, below);
    watchMargins(this, { above, below: [lesson, below] }, (margins) => this.scene?.fit(margins));
  }

  panelOf(state: FootballState): PanelPage | null {
    const isResting = state.phase === "ready" || state.phase === "result";
    return isResting ? this.pages.page(state) : null;
  }

  show(state: FootballState): void {
    this.paintWords(state);
    this.pads.paint(state);
  }

  private paintWords(state: FootballState): void {
    this.hud.paint(state, state.phase === "result" ? this.pages.heading(state) : "");
  }

  override onFrame(state: FootballState): void {
    const { phase, tutorialStep: step, cues, kicks, misses } = state;
    const { seen } = this;
    const now = { phase, step, goals: cues.goal, hits: kicks[0] - misses[0] };
    this.seen = now;
    const isNew = phase !== seen?.phase;
    const hasScored = seen !== null && now.goals > seen.goals;
    // Controls that are held at the end of the kick-off stay held.
    if ((isNew && phase !== "playing") || hasScored) this.pads.letGo();
    if (isNew) {
      const isResting = phase === "ready" || phase === "result";
      this.playMusic(isResting ? null : "sfx-music.wav");
      // Saves after each goal, while play is interrupted anyway.
      if (seen && phase === "goal")
        this.later(afterPaint, () => this.host?.soloLifecycle?.checkpoint());
    }
    if (isNew || hasScored || step !== seen.step) this.paintWords(state);
    if (seen) {
      const isWon = hasScored && phase === "result" && state.scorer === 0;
      if (isWon) this.host?.haptic("success");
      else if (hasScored) this.host?.haptic("medium");
      else if (now.hits > seen.hits) this.host?.haptic("light");
    }
    this.pads.paint(state);
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    const { state } = this;
    switch (action) {
      case "drills":
        this.showSheet(this.pages.drills());
        break;
      case "drill":
        this.closeSheet();
        this.command({ type: "start", drill: dataset.drill });
        break;
      case "start": {
        const isComeback = state?.phase === "result" && state.drill === "comeback";
        this.command({ type: "start", ...(isComeback && { drill: "comeback" }) });
        break;
      }
      case "practice":
        this.command({ type: "start", practice: true });
        break;
      case "menu":
        this.command({ type: "ready" });
        break;
      case "skip":
      case "match":
      case "practice-reset":
        this.pads.letGo();
        this.command({ type: action });
        // Moves the focus away from the button, or the next jump by key would press it again.
        this.later(afterPaint, () => this.focusGameplay());
        break;
    }
  }

  override letGo(): void {
    this.pads.letGo();
  }

  presentationOf(state: FootballState, paused: boolean): RunPresentation {
    const { phase, drill } = state;
    const isResting = phase === "ready" || phase === "result";
    const key =
      paused && !isResting
        ? "paused"
        : phase === "practice"
          ? drill
            ? `drills.${drill}.name`
            : "practice"
          : phase === "tutorial"
            ? "tutorial"
            : "firstToFive";
    return {
      detail: this.pages?.records(state),
      status: { text: this.text(`ui.${key}`), tone: "idle" },
      tip: phase === "ready" ? "before" : paused && !isResting ? "pause" : null,
    };
  }
}
