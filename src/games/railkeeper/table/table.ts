/*
 * Connects the run's state to the page: the map scene, the HUD, the switch buttons, the panels,
 * the sounds and the spoken messages. `afterLayout` creates the parts that the other methods use,
 * so it has to run before any state is shown. States come in through `show` and `onFrame`, and
 * both end in `paint`, which stops early if its signature is unchanged. Input leaves as commands
 * from `onAction` and as toggle controls from `flip`.
 */
import "./rail.css";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { ShellConfig } from "@/runtime/contract";
import { buildElement } from "@/runtime/markup";
import { watchMargins } from "@/runtime/solo/boardMargins";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { LEVELS, railLevel } from "../levels";
import { type RailState, switchLocked, totalStars } from "../state";
import { RULE_FIGURES } from "./figures";
import { BOARD } from "./fit";
import { createHud, departureCountdown, type RailHud } from "./hud";
import { createPages } from "./pages";
import { RailKeeperScene } from "./scene";
import { createSwitches, type Switches } from "./switches";
import { createVoice } from "./voice";
import { activeTrainsText } from "./words";

const VOLUME = 0.42;
/** Shakes a locked switch when it is pressed. */
const REFUSAL = { translate: ["0", "-4px", "4px", "-2px", "0"] };
const REFUSAL_MS = 320;

export class RailModule extends RunModule<RailState, RailKeeperScene> {
  private scenery!: HTMLImageElement;
  private hud!: RailHud;
  private switches!: Switches;
  private pages!: (state: RailState) => PanelPage;
  private voice!: (state: RailState) => void;
  /**
   * Signature of the painted state. The state object itself changes in place, so it can't be
   * compared.
   */
  private painted = "";
  /**
   * -1 until a first state has been painted. That state only sets the baseline, so joining a run
   * midway doesn't replay its last event.
   */
  private announcedSeq = -1;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardSizing: "viewport",
      boardClass: "rail-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles("switch", "departure", "delivery", "pickup", "failure", "end"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): RailKeeperScene {
    const scene = new RailKeeperScene(this.fmt());
    // Reads `this.switches` when a fit arrives, not now, because `afterLayout` sets that field. A
    // fit must therefore not come before the layout.
    scene.onFit = (fit) => this.switches.place(fit, scene.scale.height);
    return scene;
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.hud = createHud(this);
    this.switches = createSwitches(this, (id, button) => this.flip(id, button));
    this.pages = createPages(
      this,
      (state) => this.scene?.witnessExtent(state, board.getBoundingClientRect()) ?? null,
      () => this.cueSfx("sfx-pickup", VOLUME),
    );
    this.voice = createVoice(this);
    this.scenery = buildElement(this.doc(), "img", {
      className: "rail-scenery",
      attrs: { alt: "", draggable: false },
    });
    this.listen(this.scenery, "error", () => {
      this.scenery.hidden = true;
      this.reportMissingFiles();
    });
    // Undoes the hiding after an error, since a later chapter sets another picture on the same
    // element.
    this.listen(this.scenery, "load", () => {
      this.scenery.hidden = false;
    });
    board.prepend(this.scenery);
    // The order in the document is also the Tab order: upper HUD, switches, lower HUD.
    board.append(this.hud.above, this.switches.element, this.hud.below);
    watchMargins(this, this.hud, (margins) => {
      this.scene?.place(margins);
      // Margins can be reported before the first state has arrived, hence the check.
      if (this.state) this.scene?.applyState(this.state, true);
    });
  }

  private flip(id: string, button: HTMLElement): void {
    const { state } = this;
    // Comes before the playing check, so that a press in the briefing still points to the start
    // button while the game is paused.
    if (state?.phase === "briefing") this.hud.highlightStart();
    if (!state || !this.isPlaying() || state.phase !== "running") return;
    // There is no return here: the shake is only feedback, and the toggle is sent for a locked
    // switch too.
    if (switchLocked(state, id)) {
      if (!prefersReducedMotionIn(this.doc())) button.animate(REFUSAL, REFUSAL_MS);
    }
    this.control({ type: "toggle", switch: id });
    // Shows the result at once instead of with the next frame. If the control changed nothing in
    // the signature, this returns early.
    this.paint(state);
  }

  /**
   * Returns null while the map has to stay visible. In the other phases the panel gets a page
   * built from the state.
   */
  panelOf(state: RailState): PanelPage | null {
    const isOnMap = state.phase === "running" || state.phase === "briefing";
    return isOnMap ? null : this.pages(state);
  }

  show(state: RailState): void {
    const scenery = `/game-assets/railkeeper/scenery-${railLevel(state.level).chapter}.webp`;
    // Compares the attribute, because the `src` property returns the full address and would never
    // equal this path. Without the check, each call would set the picture again.
    if (this.scenery.getAttribute("src") !== scenery) this.scenery.src = scenery;
    this.paint(state);
  }

  override onFrame(state: RailState): void {
    this.paint(state);
  }

  /** Only updates the page if something visible changed. */
  private paint(state: RailState): void {
    const { level, phase, eventSeq, departure, trains } = state;
    const locks = trains.map(({ latch }) => latch?.switch);
    const seconds = departureCountdown(state);
    // Anything visible that can change must be represented here. Switch settings are not, so a
    // flip shows up only through `eventSeq`. A train without a latch adds an empty entry: no latch
    // followed by "a" joins to ",a".
    const signature = [level, phase, eventSeq, departure, locks, seconds].join();
    if (signature === this.painted) return;
    this.painted = signature;
    this.hud.paint(state);
    this.switches.paint(state);
    this.announceEvent(state);
    // Runs only after the check above, so the voice compares with the last painted state and not
    // with the last frame.
    this.voice(state);
  }

  private announceEvent(state: RailState): void {
    const { eventSeq, lastEvent, phase, tutorial, tutorialToggled } = state;
    // If the first state has `eventSeq` 7, nothing is announced; when 8 follows, it is news.
    const isNews = this.announcedSeq >= 0 && eventSeq !== this.announcedSeq;
    // Stored before the early return below, so that a skipped event doesn't count as news later.
    this.announcedSeq = eventSeq;
    if (phase === "briefing") this.hud.showMessage("");
    // The tutorial has badges, but doesn't show them.
    if (!isNews || !lastEvent || (tutorial && lastEvent === "pickup")) return;
    // These two events have no sound of their own. The others name their file, so "delivery" plays
    // "sfx-delivery"; only "complete" is mapped, to "sfx-end".
    if (lastEvent !== "locked" && lastEvent !== "dispatch") {
      this.cueSfx(lastEvent === "complete" ? "sfx-end" : `sfx-${lastEvent}`, VOLUME);
    }
    const isStart = lastEvent === "dispatch" || lastEvent === "departure";
    // Until the player has flipped a switch in the tutorial, the hint replaces the messages about
    // the start and about departures.
    const isHint = tutorial && !tutorialToggled && isStart;
    const news = this.text(isHint ? "ui.tutorialHint" : `ui.event.${lastEvent}`);
    const changesTrains = lastEvent === "departure" || lastEvent === "delivery";
    this.hud.showMessage(
      changesTrains && !isHint ? `${news} ${activeTrainsText(this, state)}` : news,
    );
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    switch (action) {
      case "choose":
        // Data attributes are strings, but the command carries a number.
        this.command({ type: action, level: Number(dataset.level) });
        break;
      case "levels":
        this.command({ type: "select" });
        break;
      case "play":
      case "retry":
      case "next":
      case "select":
      case "tutorial":
      case "menu":
      case "dispatch":
      case "skip":
        // The action names double as command types here, so a new button of this kind needs only
        // another case.
        this.command({ type: action });
        break;
    }
  }

  /** The briefing accepts presses even while the game is paused, because no trains run yet. */
  override takesPress(button: Element): boolean {
    const isBriefing = this.state?.phase === "briefing" && !this.overlayOpen();
    return isBriefing || super.takesPress(button);
  }

  override focusGameplay(): void {
    if (this.stage() !== "playing" || this.overlayOpen()) {
      super.focusGameplay();
    } else if (this.state?.phase === "briefing") {
      // In the briefing the useful next step is the start button, because flipping a switch has no
      // effect yet.
      const start = this.hud.below.querySelector<HTMLElement>('[data-action="dispatch"]');
      start?.focus({ preventScroll: true });
    } else {
      this.switches.focus();
    }
  }

  presentationOf({ phase, records }: RailState, paused: boolean): RunPresentation {
    const number = this.fmt();
    // Each level counts for up to three stars: with 8 levels, the maximum is 24.
    const score = { score: number(totalStars(records)), max: number(3 * LEVELS) };
    // In these phases the tip is "before" even if the game is paused; "pause" needs a paused run
    // with trains under way.
    const isBefore = phase === "menu" || phase === "select" || phase === "briefing";
    return {
      detail: this.text("ui.campaign", score),
      status: { text: this.text("ui.status"), tone: "idle" },
      tip: isBefore ? "before" : paused && phase === "running" ? "pause" : null,
    };
  }

  override ruleExamples(): RuleExample[] {
    return RULE_FIGURES.map(([name, figure]) => ({
      figure,
      caption: this.text(`ui.rules.example.${name}`),
    }));
  }
}
