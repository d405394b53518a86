/*
 * Connects the workshop's rules to the screen. Taps, the direction pad, held keys and buttons end
 * in `command`, apart from hints and the confirmation sheet, which are handled here. Each state
 * that comes back passes through `handleState`, and `show` paints it and schedules the texts for
 * screen readers. Between states the module keeps the current hint, which both the message line
 * and the marks in the scene read. `afterLayout` has to run before the first `show`, because it
 * creates the HUD and the map that painting uses.
 */
import "./workshop.css";
import { afterPaint } from "@/core/defer/afterPaint";
import type { ShellConfig, StateMeta } from "@/runtime/contract";
import { DIRECTIONS, type Direction } from "@/runtime/grid/directions";
import { escapeHtml } from "@/runtime/markup";
import type { GameState } from "@/runtime/rules/state";
import { watchMargins } from "@/runtime/solo/boardMargins";
import { addDirectionPad, type DirectionPad } from "@/runtime/solo/directionPad";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import type { HeroScene } from "@/runtime/solo/heroStage";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { campaignScore } from "../campaign";
import { hintPositionKey, type WorkshopHint, workshopHint } from "../hint";
import { pullDirections } from "../puzzle";
import { neighbourCell } from "../room";
import { currentRoom, isAtWork, type WorkshopState } from "../session";
import { type BoardMap, createBoardMap } from "./boardMap";
import { createHud, type WorkshopHud } from "./hud";
import { BOARD } from "./layout";
import { HALLS } from "./marks";
import { createPages } from "./pages";
import { type ShownHint, type WorkshopMarks, WorkshopScene } from "./scene";
import { aroundText, cellText, goalsText, summaryText } from "./words";

const VOLUME = 0.4;
/**
 * Feedback that `messageFor` may replace with the `noPull` line. Other feedback, such as `push`,
 * stays visible even if nothing can be pulled.
 */
const QUIET: readonly WorkshopState["feedback"][] = ["ready", "walk"];

export class WorkshopModule extends RunModule<WorkshopState, WorkshopScene> {
  /**
   * This field and the next three are assigned in `afterLayout`, not in a constructor, so nothing
   * may read them earlier.
   */
  private hud!: WorkshopHud;
  private pad!: DirectionPad;
  private map!: BoardMap;
  private pages!: (state: WorkshopState) => PanelPage;
  /** The first request shows where a crate belongs, the second also the next move. */
  private hint: { key: string; found: WorkshopHint; isFull: boolean } | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardSizing: "viewport",
      boardClass: "mw-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles("walk", "push", "pull", "pickup", "end"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): WorkshopScene {
    const scene = new WorkshopScene((cell) => this.tap(cell));
    scene.onFiles = (missing) => this.onFiles(missing);
    return scene;
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    // The pad has to exist before the HUD, which receives it.
    this.pad = addDirectionPad(this, {
      label: this.text("ui.controlPad"),
      nameOf: (direction) => this.text(`ui.direction.${direction}`),
      press: (direction) => this.move(direction),
    });
    // The callback can also arrive without a type, and then no command is sent.
    bindHeldKeys(this, { KeyM: "magnet", KeyZ: "undo" }, (_source, type) => {
      if (type) this.command({ type });
    });
    this.hud = createHud(this, this.pad);
    this.map = createBoardMap(this);
    this.pages = createPages(this, () => this.scene?.cue("sfx-pickup"));
    // This is also the order in the document: the map stands between the two parts of the HUD.
    board.append(this.hud.above, this.map.element, this.hud.below);
    watchMargins(this, this.hud, (margins) => this.scene?.fit(margins));
  }

  private move(direction: Direction): void {
    this.command({ type: "direction", direction });
  }

  /** A tap on a cell next to the robot moves it there. */
  private tap(cell: number): void {
    const { state } = this;
    if (!state || !this.isPlaying()) return;
    const room = currentRoom(state);
    // A tap on the robot itself or two cells away matches no neighbour and is ignored. Obstacles
    // aren't checked here, so a tap on a wall beside the robot still sends the direction.
    const way = DIRECTIONS.find((each) => neighbourCell(room, state.puzzle.robot, each) === cell);
    if (way) this.move(way);
  }

  override heroScene(): HeroScene {
    return { world: "workshop.webp", figures: [{ file: "robot.webp", motion: "breathe" }] };
  }

  panelOf(state: WorkshopState): PanelPage | null {
    return isAtWork(state) ? null : this.pages(state);
  }

  /**
   * Any change of the position discards the hint, even if the player returns to the position later.
   */
  override handleState(state: WorkshopState & GameState, meta: StateMeta): void {
    // This has to come before `super.handleState`, so that whatever it paints no longer finds a
    // hint for the old position.
    if (this.hint?.key !== hintPositionKey(state)) this.hint = null;
    super.handleState(state, meta);
  }

  override hintsFor(state: WorkshopState): WorkshopMarks {
    return { hint: this.shownHint(), isFinale: !isAtWork(state) };
  }

  private shownHint(): ShownHint | null {
    const { hint } = this;
    // Hints of other kinds name no crate or dock to mark, so they appear only in the message line.
    if (hint?.found.kind !== "route") return null;
    const { crate, dock, action } = hint.found;
    return { crate, dock, direction: hint.isFull ? action.direction : null };
  }

  show(state: WorkshopState, change: StateChange, before: WorkshopState | null): void {
    const { board } = this.els;
    const room = currentRoom(state);
    board?.style.setProperty("--mw-hall", `url("${HALLS[room.chapter]}")`);
    const line = this.messageFor(state);
    this.hud.paint(state, line);
    // Texts for screen readers are written once the step has been drawn.
    this.later(afterPaint, () => this.state === state && this.describeRoom(state));
    // Sounds and announcements compare two states, so they need a move and an earlier state.
    if (change !== "moved" || !before) return;
    this.cueMove(state, before);
    // Queued after `describeRoom`, and without its check for a newer state.
    if (isAtWork(state)) this.later(afterPaint, () => this.announceMove(state, before));
  }

  private describeRoom(state: WorkshopState): void {
    this.map.paint(state);
    this.setPositionText("mw", isAtWork(state) ? summaryText(this, state) : "");
  }

  private cueMove(state: WorkshopState, before: WorkshopState): void {
    const { feedback, phase, puzzle } = state;
    // Opening a room from a page is silent, because there was no work in progress before.
    if (!isAtWork(before)) return;
    if (["walk", "push", "pull", "pickup"].includes(feedback)) {
      // The feedback is also the name of the sound: `push` plays `sfx-push`. The move count must
      // differ, or feedback left over from the last move would sound again.
      if (puzzle.moves !== before.puzzle.moves) this.cueSfx(`sfx-${feedback}`, VOLUME);
    }
    // Since `before` was at work, this is the moment when the room or lesson ends. A final push
    // can therefore cue both `sfx-push` and `sfx-end`.
    if (!isAtWork(state) && (phase === "complete" || phase === "tutorial")) {
      this.cueSfx("sfx-end", VOLUME);
      this.host?.haptic("light");
    }
  }

  /**
   * Announces the result of a move and the surroundings of the robot, or the whole layout of a new
   * room.
   */
  private announceMove(state: WorkshopState, before: WorkshopState): void {
    const { phase, level, feedback, tutorialStep, armed, puzzle } = state;
    // A room counts as new after a page, after a switch between lesson and play, or on another
    // level. A further lesson step in the same phase isn't new: its text is spoken, but the layout
    // isn't repeated.
    const isNew = !isAtWork(before) || before.phase !== phase || before.level !== level;
    if (phase === "tutorial" && (isNew || before.tutorialStep !== tutorialStep)) {
      this.speak(this.text(`ui.lesson.${tutorialStep}`));
    }
    if (isNew) {
      const names = { level: this.fmt()(level), name: this.text(`ui.level.${level}`) };
      if (phase === "play") this.speak(this.text("ui.levelTitle", names));
      this.speak(summaryText(this, state));
      this.speak(goalsText(this, state));
    } else {
      this.speak(this.text(`ui.feedback.${feedback}`));
    }
    // With the magnet armed, the possible pull directions take the place of the surroundings.
    // Otherwise the surroundings are repeated only if the room is new or the move count has
    // changed.
    if (armed) {
      const pulls = pullDirections(currentRoom(state), puzzle);
      const names = pulls.map((each) => this.text(`ui.direction.${each}`));
      this.speak(this.text("ui.pullDirection", { direction: this.listed(names) }));
    } else if (isNew || puzzle.moves !== before.puzzle.moves) {
      this.speak(aroundText(this, state));
    }
  }

  /**
   * The first match wins: a finished room, then a pause, then a hint, then the feedback. A hint
   * therefore hides the feedback until it is discarded.
   */
  private messageFor(state: WorkshopState): string {
    const { feedback, armed, puzzle } = state;
    if (!isAtWork(state)) return this.text("ui.finished");
    if (this.host?.soloLifecycle?.paused()) return this.text("ui.paused");
    const hint = this.hintText(state);
    if (hint) return hint;
    const canPull = armed || pullDirections(currentRoom(state), puzzle).length > 0;
    // After 3 moves, `walk` with nothing to pull becomes `noPull`. With 0 moves, `ready` stays as
    // it is, and an armed magnet also keeps the original feedback.
    const isIdle = puzzle.moves > 0 && QUIET.includes(feedback) && !canPull;
    return this.text(`ui.feedback.${isIdle ? "noPull" : feedback}`);
  }

  private hintText(state: WorkshopState): string | null {
    const { hint } = this;
    if (!hint) return null;
    const { found, isFull } = hint;
    if (found.kind !== "route") return this.text(`ui.hint.${found.kind}`);
    if (!isFull) return this.text("ui.hint.route");
    const direction = this.text(`ui.direction.${found.action.direction}`);
    const key = found.action.pull ? "pull" : "step";
    // A pull with the magnet already armed gives `ui.hint.pullArmed`, and a plain step without it
    // gives `ui.hint.step`.
    return this.text(`ui.hint.${key}${state.armed ? "Armed" : ""}`, { direction });
  }

  private askHint(state: WorkshopState): void {
    const key = hintPositionKey(state);
    // A hint still present here belongs to the current position, because `handleState` drops
    // outdated ones. The second request can therefore reuse the route without another search, and
    // further requests change nothing.
    this.hint = this.hint
      ? { ...this.hint, isFull: true }
      : { key, found: workshopHint(currentRoom(state), state.puzzle), isFull: false };
    // Asking for a hint sends no command, so no new state arrives to trigger painting or speech.
    // Both have to be started here.
    this.repaint();
    this.speak(this.messageFor(state));
    const { found } = this.hint;
    if (found.kind !== "route") return;
    for (const cell of [found.crate, found.dock]) this.speak(cellText(this, state, cell));
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    const { state } = this;
    if (!state) return;
    switch (action) {
      case "hint":
        this.askHint(state);
        break;
      case "choose":
        // A finished room has no progress to lose, so it needs no confirmation.
        if (state.phase === "play") this.showSheet(this.questionHtml());
        break;
      case "confirm-select":
        this.closeSheet();
        this.command({ type: "select", confirmed: true });
        break;
      case "level":
        // Data attributes are strings, but the command carries the level as a number.
        this.command({ type: "play", level: Number(dataset.level) });
        break;
      case "magnet":
      case "undo":
      case "play":
      case "next":
      case "replay":
      case "select":
      case "menu":
      case "tutorial":
      case "skip":
        // For these buttons the action name is also the command type, so a new one needs only
        // another `case` above.
        this.command({ type: action });
        break;
    }
  }

  private questionHtml(): string {
    // The texts are inserted into markup, so characters such as `<` have to be escaped.
    const text = (key: string) => escapeHtml(this.text(key));
    const button = (action: string, key: string, kind: string) =>
      `<button type="button" class="qeb-btn qeb-btn--${kind}" data-action="${action}">${text(key)}</button>`;
    return (
      `<div class="qeb-results-card"><h3>${text("ui.select")}</h3>` +
      `<p class="qeb-sheet-copy">${text("ui.selectWarning")}</p><div class="qeb-results-actions">` +
      `${button("close-sheet", "ui.keepPuzzle", "primary")}${button("confirm-select", "ui.select", "ghost")}</div></div>`
    );
  }

  override letGo(): void {
    this.pad.letGo();
  }

  presentationOf(state: WorkshopState, paused: boolean): RunPresentation {
    const score = this.fmt()(campaignScore(state.records));
    const isResting = state.phase === "menu" || state.phase === "select";
    // In the menu and the level selection the tip is `before`, even while paused. `pause` needs a
    // room in progress, and otherwise there is no tip.
    return {
      detail: this.text("ui.campaignScore", { score }),
      status: null,
      tip: isResting ? "before" : paused && isAtWork(state) ? "pause" : null,
    };
  }
}
