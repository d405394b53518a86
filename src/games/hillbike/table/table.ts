/*
 * Connects the ride with the page: it builds the parts on the board, sends the player's choices as
 * commands, and turns states into panels, texts and sounds. afterLayout creates the parts that the
 * other methods use, so it has to run first. From then on, onFrame reports events, notices changes
 * of phase through `news` and paints the display during a ride, while `show` handles changes
 * outside a race and panelOf picks the page between rides. The texts in `advice` load late: some
 * methods wait for them through withAdvice, others do without them until they are there.
 */
import "./hillbike.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig } from "@/runtime/contract";
import { buildElement, writeText } from "@/runtime/markup";
import type { HeroScene } from "@/runtime/solo/heroStage";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { bitCount } from "../challenge";
import { HILL_COURSES } from "../courses";
import { type HillState, isRiding, nextCourseToRide, totalStars } from "../state";
import { type Callouts, createCallouts } from "./callouts";
import { addControls, type HillControls } from "./controls";
import { createGarage, type Garage } from "./garage";
import type { HillTable } from "./hillTable";
import { COACH_SECONDS, createHud, type HillHud } from "./hud";
import { type CourseMap, createMap } from "./map";
import { createResult, nextCourse, type Result } from "./result";
import { createLastEvents, reportEvents } from "./rideEvents";
import { createWarmUp } from "./warmUp";
import { stuntLines, trackName } from "./words";
import { HillScene } from "./world/scene";

const CUE_VOLUME = 0.4;
const FALL_SECONDS = 2.6;

/** Texts of rules, lesson and falls, loaded separately. */
const advice = lateModule(() => import("./advice/advice"));

export class HillModule extends RunModule<HillState, HillScene> implements HillTable {
  /**
   * This and the parts below are set in afterLayout, and only if there is a board. The types don't
   * show that they are undefined before.
   */
  private pads!: HillControls;
  private hud!: HillHud;
  private lesson!: { element: HTMLElement; line: HTMLElement };
  private garage!: Garage;
  private map!: CourseMap;
  private result!: Result;
  private callouts!: Callouts;
  private readonly news = createLastEvents();
  private readonly warmUp = createWarmUp();
  /** The lesson was finished just now, not skipped. */
  private lessonDone = false;

  shellConfig(): ShellConfig {
    return {
      boardWidth: 480,
      boardHeight: 600,
      boardSizing: "viewport",
      boardClass: "hill-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles(
        "light",
        "start",
        "engine",
        "land",
        "crash",
        "air",
        "heavy",
        "clean",
        "boost",
        "flip",
        "brake",
        "pass",
        "pop",
        "finish",
        "win",
        "star",
      ),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): HillScene {
    const { mode, simulation } = this.requireHost("createScene");
    if (mode !== "solo" || !simulation) throw new Error("Hill Bike requires device Solo");
    return new HillScene();
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.hud = createHud(this);
    this.pads = addControls(this);
    this.lesson = this.createLesson();
    this.garage = createGarage(this);
    this.map = createMap(this);
    this.result = createResult(this);
    this.callouts = createCallouts(this);
    board.append(this.callouts.element, this.hud.element, this.lesson.element, this.pads.element);
    // Where ResizeObserver doesn't exist, measureView is never called, and the view keeps the
    // limits it was created with.
    if (typeof ResizeObserver !== "undefined") {
      const observer = new ResizeObserver(() => this.measureView());
      for (const part of [board, this.hud.element, this.pads.element]) observer.observe(part);
      this.unsubscribers.push(() => observer.disconnect());
    }
  }

  private createLesson() {
    const line = buildElement(this.doc(), "p", {
      attrs: { role: "status", "aria-live": "polite" },
    });
    const skip = buildElement(this.doc(), "button", {
      className: "qeb-btn qeb-btn--ghost",
      attrs: { type: "button", "data-action": "skip" },
      text: this.text("ui.skip"),
    });
    const element = buildElement(this.doc(), "div", {
      className: "hill-lesson qeb-run-hud",
      attrs: { hidden: "" },
      children: [line, skip],
    });
    return { element, line };
  }

  /** Tells the camera which part of the board isn't covered by texts or pads. */
  private measureView(): void {
    const { els, scene, hud, pads } = this;
    const board = els.board?.getBoundingClientRect();
    const above = hud.element.getBoundingClientRect();
    const below = pads.element.querySelector(".hill-pad--brake")!.getBoundingClientRect();
    // An element that is hidden or not laid out yet measures 0. The previous limits are kept then,
    // since a board width of 0 would make the scale infinite.
    if (!board?.width || !scene || !above.height || !below.height) return;
    // Converts CSS pixels to board units. On a board 320 pixels wide the scale is 480 / 320 = 1.5,
    // so a display that ends 80 pixels below the board's top gives view.top = 80 * 1.5 + 12 = 132.
    const scale = this.cfg.boardWidth / board.width;
    scene.view.top = (above.bottom - board.top) * scale + 12;
    scene.view.bottom = (below.top - board.top) * scale - 8;
  }

  override heroScene(): HeroScene {
    const bike = { file: "garage-0.webp", className: "hill-hero", motion: "breathe" } as const;
    return { world: "stage.webp", figures: [bike] };
  }

  panelOf(state: HillState): PanelPage | null {
    if (isRiding(state)) return null;
    if (state.phase === "map") return this.map.page(state);
    if (state.phase === "finished") return this.result.page(state);
    // The flag makes the garage praise the player after a finished lesson.
    return this.garage.page(state, this.lessonDone);
  }

  show(state: HillState, change: StateChange): void {
    // During a race, `onFrame` updates the page.
    if (change === "moved" && state.phase === "racing") return;
    const isLesson = state.phase === "intro";
    this.lesson.element.hidden = !isLesson;
    if (isLesson) {
      // The texts may still be loading at the first call, so the line can stay empty for a moment
      // after the lesson has appeared.
      this.withAdvice(({ lessonText }) => writeText(this.lesson.line, lessonText(this, state)));
    }
    this.hud.refresh();
    // The display is hidden if the game opens between rides. After a ride, the last frame stays
    // visible for a moment.
    if (change !== "jumped" || isRiding(state)) this.hud.paint(state, this.pads.element);
  }

  override onFrame(state: HillState): void {
    // Read first, because reportEvents gets the same object: once the new phase is stored there,
    // the change can't be seen any more.
    const before = this.news.phase;
    reportEvents(this, state, this.news);
    this.warmUp(state);
    if (before !== state.phase) this.onPhase(state, before);
    if (!isRiding(state)) return;
    this.hud.paint(state, this.pads.element);
    // Sent on each frame until the state itself says `coached`, so no flag is needed here.
    if (!state.coached && state.elapsed >= COACH_SECONDS) this.control({ type: "coached" });
  }

  private onPhase(state: HillState, before: HillState["phase"] | null): void {
    // Set again at every change of phase, so the praise is gone once the player has left the
    // garage. tutorialDone alone isn't enough, as it can also be true after a skipped lesson;
    // `beat` makes the difference.
    this.lessonDone =
      before === "intro" && state.phase === "garage" && state.tutorialDone && state.beat === 3;
    if (state.phase === "lights") this.callouts.clear();
    this.playMusic(isRiding(state) ? "sfx-music.wav" : null);
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    const { state } = this;
    if (!state) return;
    switch (action) {
      case "course":
        // Data attributes are strings, but courses are identified by numbers.
        this.command({ type: "choose", course: Number(dataset.level) });
        break;
      case "start":
        // After a ride, this repeats the course just ridden, even if another one is selected.
        this.ride(state.phase === "finished" ? state.courseId : state.selectedCourseId);
        break;
      case "next":
        // `??` and not `||`, because 0 is a valid course id.
        this.ride(nextCourse(state) ?? nextCourseToRide(state));
        break;
      case "lesson":
      case "skip":
      case "map":
      case "garage":
      case "dismiss":
        // For these five buttons, the name of the action is also the type of the command.
        this.result.stop();
        this.command({ type: action });
        break;
    }
  }

  private ride(course: number): void {
    this.result.stop();
    this.command({ type: "start", course });
  }

  override letGo(): void {
    // Pads and engines come before the check of the phase, so that they are let go outside a ride
    // too.
    this.pads.clear();
    this.scene?.stopEngines();
    // Numbers are readable during a pause, so update them once more.
    const { state, hud } = this;
    if (!state || !isRiding(state)) return;
    hud.refresh();
    hud.paint(state, this.pads.element);
  }

  override focusGameplay(): void {
    // Hides the imported function of the same name within this method. It depends on the stage and
    // on open overlays, not on the phase.
    const isRiding = this.stage() === "playing" && !this.overlayOpen();
    if (isRiding) this.pads.throttle.focus({ preventScroll: true });
    else super.focusGameplay();
  }

  presentationOf(state: HillState, paused: boolean): RunPresentation {
    // The status asks the host about the pause, and only during a ride. The `paused` argument
    // affects just the tip.
    const isStopped = isRiding(state) && this.host?.soloLifecycle?.paused() === true;
    const key = isStopped ? "paused" : state.phase === "finished" ? "finished" : "status";
    const name = trackName(this, state.courseId);
    return {
      detail: this.starTotal(state),
      status: { text: this.text(`ui.${key}`, { name }), tone: "idle" },
      tip: tipFor(state, paused),
    };
  }

  /** Runs `action` now, or as soon as the texts have loaded. */
  private withAdvice(action: (words: typeof import("./advice/advice")) => void): void {
    advice.use((words) => {
      // The module may have lost its host while the texts were loading.
      if (this.host) action(words);
    });
  }

  override handleClick(target: Element): void {
    // `closest` also finds the button if the click hits an element inside it.
    const isGuide = target.closest('[data-action="rules"]') !== null;
    // Without these texts, the rules would open empty.
    if (isGuide) this.withAdvice(() => super.handleClick(target));
    else super.handleClick(target);
  }

  override ruleExamples(): RuleExample[] {
    // Empty until the texts have loaded. handleClick waits for them before it lets the rules open.
    return advice.get()?.padExamples(this) ?? [];
  }

  override rulesSheetHtml(
    bodyClass: string,
    _options?: unknown,
    examples?: readonly RuleExample[],
  ): string {
    // Replaces the options of the caller, which are ignored. Undefined as long as the texts are
    // missing.
    const options = advice.get()?.guideOptions(this);
    return super.rulesSheetHtml(`${bodyClass} hill-rules`, options, examples);
  }

  starTotal({ records }: HillState): string {
    const stars = totalStars(records);
    // Without any stars the text is empty, rather than a total that starts with zero.
    if (stars === 0) return "";
    const number = this.fmt();
    // Each course counts three stars, so ten courses would give 30.
    const total = number(3 * HILL_COURSES.length);
    return this.text("ui.starTotal", { stars: number(stars), total });
  }

  cue(key: string): void {
    this.cueSfx(key, CUE_VOLUME);
  }

  showStunt(state: HillState): void {
    const lines = stuntLines(this, state);
    // An empty list means that the stunt was too small to mention.
    if (lines.length > 0 && this.scene)
      this.callouts.showStunt(lines, this.scene.view, state.bikes[0]);
  }

  explainFall(state: HillState): void {
    this.callouts.clear();
    // Doesn't wait for the texts, because advice that appears later might no longer fit the fall.
    const why = advice.get()?.fallAdvice(this, state);
    if (why) this.say(why, FALL_SECONDS);
  }

  showPop({ popped, bikes }: HillState): void {
    // `popped` has one bit per balloon, so the text needs the number of set bits, not the value:
    // 0b1011 stands for 3 balloons.
    const text = this.text("ui.callout.pop", { n: this.fmt()(bitCount(popped)) });
    if (this.scene) this.callouts.showPop(text, this.scene.view, bikes[0]);
  }

  say(text: string, seconds: number): void {
    // The display gets the ride's own clock as the starting time, or 0 as long as there is no
    // state.
    this.hud.say(text, seconds, this.state?.elapsed ?? 0);
  }
}

/**
 * The garage and the map have a tip whether paused or not, the lights and the race only during a
 * pause. Null means no tip.
 */
function tipFor({ phase }: HillState, paused: boolean): string | null {
  if (phase === "garage") return "garage";
  if (phase === "map" || (paused && phase === "lights")) return "start";
  return paused && phase === "racing" ? "land" : null;
}
