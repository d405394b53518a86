import { afterPaint } from "@/core/defer/afterPaint";
import type { SpokenLine, StateMeta } from "../contract";
import type { Engine } from "../engine/engine";
import type { GameMove, GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { createHeroStage, type HeroScene } from "./heroStage";
import { MovingScene } from "./movingScene";
import { createRunPanel, type PanelPage, type RunPanel, type RunStage } from "./runPanel";
import { SoloModule } from "./soloModule";

/** As many as may come at once. */
const LATEST_LINES = 4;

/**
 * The table of a game that has the whole screen for itself: one panel covers its board with a menu, a
 * map and the end of each run, and between them one plays.
 *
 *     panelOf({ phase }) {
 *       if (phase === "riding") return null;
 *       if (phase === "over") return { name: "end", title, finaleMs: 700, actions: [AGAIN, MENU] };
 *       return { name: "menu", title, body: this.garage, actions: [START] };
 *     }
 *     onAction(action) { if (action === "start") this.command({ type: "start" }); }
 *     onFrame({ speed }) { this.hud.paint(speed); }
 *     letGo() { this.held.clear(); }
 *
 * On the board, `qeb-viewport-controls` and `qeb-run-hud` are there until the panel opens.
 */
export abstract class RunModule<
  Run extends object,
  // biome-ignore lint/suspicious/noExplicitAny: a scene that draws runs, whichever they are.
  Scene extends BoardScene<any, any>,
> extends SoloModule<Run, Scene> {
  private panel: RunPanel | null = null;
  /** Music comes after everything that one plays with. */
  private hasFiles = false;
  private music: string | null = null;
  /** What was told of a moving run last. */
  private lately: SpokenLine[] = [];

  /** What covers the board; null while a run is played. */
  abstract panelOf(run: Run): PanelPage | null;

  /** Who is seen above the words of the panel, and where. */
  heroScene(): HeroScene {
    return { world: "stage.webp", figures: [{ file: "hero.webp", motion: "breathe" }] };
  }

  /** The run has moved on and is drawn next. Only what has changed is written here. */
  onFrame(_run: Run): void {}

  /** Nothing is held any more: a pause, a sheet, or the end of a run. The run knows already. */
  letGo(): void {}

  /** A run is played, and what is pressed now counts. */
  isPlaying(): boolean {
    return this.stage() === "playing" && this.takesInput();
  }

  stage(): RunStage {
    return this.panel?.stage() ?? "resting";
  }

  /** Takes a step in menu or run, as often as one likes. A paused run goes on. */
  command(intent: GameMove): void {
    const { soloLifecycle, simulation } = this.requireHost("command");
    if (soloLifecycle?.paused()) soloLifecycle.resume();
    void this.host?.sendIntent(intent, 0);
    // Runs that do not move are saved with each step; to save one takes longer than a frame has.
    if (simulation) afterPaint(() => soloLifecycle?.checkpoint());
  }

  /** Tells a moving run what is held now: it acts in the next frame, and nothing else is drawn anew. */
  control(intent: GameMove): void {
    this.host?.simulation?.control(intent);
  }

  /** What is heard while the run goes on: a file of the game, or null. */
  playMusic(file: string | null): void {
    this.music = file;
    if (this.hasFiles || file === null) this.startMusic();
  }

  /** A picture or sound never came. */
  tellMissing(): void {
    this.panel?.tell(this.text("ui.assetFallback"));
  }

  private startMusic(): void {
    this.host?.setMusic?.(this.music && this.assetBase() + this.music);
  }

  private assetBase(): string {
    return this.cfg.assetBase ?? `/game-assets/${this.host?.match.gameId}/`;
  }

  /** All pictures and sounds are there, or so many never came. Scenes that do not move say so themselves. */
  onFiles(missing: number): void {
    this.hasFiles = true;
    if (missing > 0) this.tellMissing();
    if (this.music) this.startMusic();
  }

  /** Stops the run, as a look away does. */
  pause(): void {
    const life = this.host?.soloLifecycle;
    if (life && !life.paused()) life.pause();
  }

  override createGame(parent: HTMLElement): Engine.Game {
    const { root } = this;
    if (root) {
      const heroScene = this.heroScene();
      const hero = createHeroStage(this.doc(), this.assetBase(), heroScene, () =>
        this.tellMissing(),
      );
      // Wide windows continue the landscape beside the board.
      root.style.setProperty("--qeb-world", `url("${this.assetBase()}${heroScene.world}")`);
      const panel = createRunPanel(root, parent, (stage) => this.onStage(stage), hero);
      this.panel = panel;
      this.unsubscribers.push(() => {
        panel.stop();
        this.panel = null;
        if (this.music) this.playMusic(null);
      });
    }
    const game = super.createGame(parent);
    const { scene } = this;
    if (scene instanceof MovingScene) {
      scene.simulation = this.host?.simulation ?? null;
      scene.onFrame = (run: Run) => this.onFrame(run);
      scene.onFiles = (missing) => this.onFiles(missing);
    }
    return game;
  }

  override speak(text: string): void {
    // The same may happen again before anything else does.
    if (this.host?.simulation) this.spoken = this.lately.filter((line) => line.text !== text);
    super.speak(text);
    this.lately = this.spoken.slice(-LATEST_LINES);
  }

  override handleState(run: Run & GameState, meta: StateMeta): void {
    // A run that moves brings states all the time: what was told of it isn't over with them.
    if (this.host?.simulation) this.spoken = this.lately;
    this.panel?.show(this.panelOf(run));
    super.handleState(run, meta);
  }

  /** A new stage of the run: also for whoever shows more than panel and controls. */
  onStage(stage: RunStage): void {
    if (this.scene instanceof MovingScene) this.scene.isFinale = stage === "finale";
    if (stage !== "playing") this.letGo();
    // The button that began the run has gone, and keys go where the focus is.
    else this.later(afterPaint, () => this.focusGameplay());
  }

  override onSoloPause(_paused: boolean): void {
    this.letGo();
  }

  /** Panels and sheets lie above a pause. */
  override takesPress(button: Element): boolean {
    const { panel } = this;
    if (button.closest(".qeb-open")) return true;
    return !this.overlayOpen() && (panel?.holds(button) || super.takesPress(button));
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    const button = target.closest("button");
    if (button) this.later(afterPaint, () => this.keepFocus(button));
  }

  /** The pressed button may be gone, and keys go where the focus is. */
  private keepFocus(pressed: HTMLElement): void {
    const { activeElement, body } = pressed.ownerDocument;
    const isLost = activeElement === pressed || activeElement === body;
    if (isLost && pressed.getClientRects().length === 0) this.focusGameplay();
  }

  override focusGameplay(): void {
    if (this.stage() === "resting" && !this.overlayOpen()) {
      this.panel?.focus();
      return;
    }
    const { board } = this.els;
    // Or all that lies over the board would be read out as its name.
    board?.setAttribute("role", "group");
    board?.setAttribute("aria-label", this.text("ui.title"));
    super.focusGameplay();
  }
}
