/*
 * Connects the state of a race to the scene, the display, the touch controls, the sounds and the
 * spoken texts. Delivered states reach `show` and running frames reach `onFrame`; both use
 * `lastAnnounced` to tell what is new, so that a sound or text comes once per change.
 * `afterLayout` has to build the pads, the garage and the display before either of them runs.
 * Input goes the other way, as controls while driving and as commands from the panel's buttons.
 */
import { writeText } from "@/runtime/markup";
import "./drift.css";
import type { ShellConfig } from "@/runtime/contract";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { environmentAt } from "../road";
import { PASS_POINTS } from "../session";
import { type DriftPhase, type DriftState, driverPlace } from "../state";
import { addControls, type DriftControls } from "./controls";
import { createGarage, type Garage } from "./garage";
import { createHud, type DriftHud } from "./hud";
import { DriftScene } from "./scene";
import { WIDTH } from "./view";

const VOLUME = 0.48;
/** How long the first race highlights the drift pad. */
const COACH_SECONDS = 6;
/** A sound is played when its counter increases. */
const SOUNDS = {
  impactSeq: "sfx-impact",
  driftSeq: "sfx-drift",
  boostSeq: "sfx-boost",
  passSeq: "sfx-pass",
} as const;

export class DriftModule extends RunModule<DriftState, DriftScene> {
  private pads!: DriftControls;
  private garage!: Garage;
  private hud!: DriftHud;
  /** The last announced values. They are kept here because each race has a new state object. */
  private readonly lastAnnounced: { phase: DriftPhase | null; counts: Record<string, number> } = {
    phase: null,
    counts: {},
  };
  /**
   * True once the drift pad has charged in this race. It moves the lesson on from holding to
   * releasing.
   */
  private hasCharged = false;

  shellConfig(): ShellConfig {
    return {
      boardWidth: WIDTH,
      boardHeight: 490,
      boardSizing: "viewport",
      boardClass: "drift-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles(
        "engine",
        "start",
        "skid",
        "impact",
        "drift",
        "boost",
        "pass",
        "end",
        "win",
        "finish",
      ),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): DriftScene {
    // The left-to-right mark keeps the plus sign in front of the number in right-to-left text.
    return new DriftScene(`\u200e+${this.fmt()(PASS_POINTS)}`);
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.garage = createGarage(this);
    this.hud = createHud(this);
    this.pads = addControls(this, (held, steering) =>
      this.control({ type: "control", held, steering }),
    );
    board.append(this.hud.element, this.hud.lesson, this.pads.element);
  }

  panelOf(state: DriftState): PanelPage | null {
    return state.phase === "driving" ? null : this.garage.page(state);
  }

  show(state: DriftState): void {
    // The scene runs no frames before the first race, so `onFrame` would miss its start.
    if (this.lastAnnounced.phase === null) this.announcePhase(state);
    const isDriving = state.phase === "driving";
    // A missing host or life cycle gives undefined, which counts as not paused.
    this.pads.allow(isDriving && this.host?.soloLifecycle?.paused() !== true);
    this.hud.paint(state);
  }

  override onFrame(state: DriftState): void {
    const { lastAnnounced } = this;
    const { phase, driftCharge, tutorialDone, elapsed } = state;
    if (phase !== lastAnnounced.phase) this.announcePhase(state);
    for (const [count, sound] of Object.entries(SOUNDS)) {
      const now = state[count as keyof typeof SOUNDS];
      // The first value seen is only a starting point. A saved race that opens with `passSeq` 3
      // stays silent, and the step to 4 is heard.
      const before = lastAnnounced.counts[count] ?? now;
      lastAnnounced.counts[count] = now;
      // A new race may set a counter back. Going from 5 to 0 is silent but is stored above, so the
      // next 1 is heard.
      if (now <= before) continue;
      this.cueSfx(sound, VOLUME);
      this.host?.haptic("light");
      if (count === "passSeq") this.speak(this.text("ui.cleanPass"));
      // A boost earned by drifting shows that the player has learned the move.
      if (count === "boostSeq" && state.boostKind === "drift") this.endLesson(state);
    }
    // This comes after the counters, so an impact in the last frame of a race is still heard.
    if (phase !== "driving") return;
    this.hud.paint(state);
    // Stays true when the charge falls back to 0, so the lesson doesn't return to its first line.
    this.hasCharged ||= driftCharge > 0;
    this.pads.paintCharge(driftCharge, !tutorialDone && elapsed < COACH_SECONDS);
    this.showLesson(
      tutorialDone ? "" : this.text(this.hasCharged ? "ui.introRelease" : "ui.introHold"),
    );
  }

  private showLesson(lesson: string): void {
    const { lesson: line } = this.hud;
    // `onFrame` calls this again and again, so the shown text serves as memory. Without this check
    // the lesson would be spoken on each frame.
    if (line.textContent === lesson) return;
    writeText(line, lesson);
    if (lesson) this.speak(lesson);
  }

  private announcePhase(state: DriftState): void {
    const { phase, route, routeBests } = state;
    const before = this.lastAnnounced.phase;
    // The old phase is read first and the new one stored at once, so the next frame finds no
    // change.
    this.lastAnnounced.phase = phase;
    const isDriving = phase === "driving";
    this.playMusic(isDriving ? "sfx-music.wav" : null);
    if (isDriving) {
      this.hasCharged = false;
      // Passes the route's best time as it stands at the start, or null for a free race or a route
      // without one.
      this.garage.noteBest(route === null ? null : (routeBests[route] ?? null));
      // With no earlier phase, this is a saved race that continues, so it has no starting sound.
      if (before !== null) this.cueSfx("sfx-start", VOLUME);
    } else if (before === "driving") {
      // The end of a race also ends the lesson, even if the player never boosted.
      this.endLesson(state);
      this.host?.haptic("medium");
      // A crash plays two sounds, this one and "sfx-end" below.
      if (phase === "crashed") this.cueSfx("sfx-impact", VOLUME);
      const isWon = phase === "finished" && driverPlace(state) === 1;
      this.cueSfx(phase === "crashed" ? "sfx-end" : isWon ? "sfx-win" : "sfx-finish", VOLUME);
    }
  }

  private endLesson({ tutorialDone }: DriftState): void {
    if (!tutorialDone) this.control({ type: "tutorial", done: true });
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    const { state } = this;
    if (!state || state.phase === "driving") return;
    // Skipping sends two commands: it marks the lesson as done here and then starts the race in
    // the branch below.
    if (action === "skip") this.command({ type: "tutorial", done: true });
    if (action === "garage") {
      this.command({ type: action });
    } else if (action === "start" || action === "skip") {
      // Repeats the current route. Without a route the key is left out, because spreading `false`
      // adds nothing.
      this.command({ type: "start", ...(state.route !== null && { route: state.route }) });
    } else if (action === "route") {
      const { route } = dataset;
      // Data attributes are strings, so "2" becomes 2, while "free" leaves the route out.
      this.command({ type: "start", ...(route !== "free" && { route: Number(route) }) });
    }
  }

  override letGo(): void {
    this.pads.letGo();
    this.scene?.stopLoops();
  }

  override focusGameplay(): void {
    const isDriving = this.stage() === "playing" && !this.overlayOpen();
    if (isDriving) this.pads.pad.focus({ preventScroll: true });
    else super.focusGameplay();
  }

  presentationOf(state: DriftState, paused: boolean): RunPresentation {
    const { phase, distance, environment } = state;
    const isPaused = paused && phase === "driving";
    const { from } = environmentAt(distance, environment);
    const names = { environment: this.text(`ui.environment.${from}`) };
    // The key "finished" belongs to a crash. A race driven to its end uses "raceFinished".
    const key =
      phase === "finished"
        ? "raceFinished"
        : phase === "crashed"
          ? "finished"
          : isPaused
            ? "paused"
            : "driveHint";
    return {
      detail: this.garage?.records(state),
      status: { text: this.text(`ui.${key}`, names), tone: "idle" },
      tip: phase === "garage" ? "before" : isPaused ? "pause" : null,
    };
  }
}
