import { afterPaint } from "@/core/defer/afterPaint";
import type { SpokenLine, StateMeta } from "../contract";
import type { Engine } from "../engine/engine";
import type { GameMove, GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { createHeroStage, type HeroScene } from "./heroStage";
import { MovingScene } from "./movingScene";
import { createRunPanel, type PanelPage, type RunPanel, type RunStage } from "./runPanel";
import { SoloModule } from "./soloModule";

/** A moving run announces at most this many lines at once. */
const LATEST_LINES = 4;

/**
 * The table of a full-screen game for one player. Between runs, a panel covers the board with a
 * menu, a map or the result.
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
 * Elements with the class `qeb-viewport-controls` or `qeb-run-hud` are hidden while the panel is
 * open.
 */
export abstract class RunModule<
  Run extends object,
  // biome-ignore lint/suspicious/noExplicitAny: the scene can have any type of state and hints.
  Scene extends BoardScene<any, any>,
> extends SoloModule<Run, Scene> {
  private panel: RunPanel | null = null;
  /** Music loads after everything else. */
  private hasFiles = false;
  private music: string | null = null;
  /** The last announcements of a moving run. */
  private lately: SpokenLine[] = [];
  private cancelFocusCheck = () => {};

  /** The page that covers the board; null during play. */
  abstract panelOf(run: Run): PanelPage | null;

  /** The picture above the panel's text. */
  heroScene(): HeroScene {
    return { world: "stage.webp", figures: [{ file: "hero.webp", motion: "breathe" }] };
  }

  /** Called before each frame of a moving run is drawn. Update only what has changed. */
  onFrame(_run: Run): void {}

  /**
   * Called when held keys and pads no longer count: at a pause, and at the end of a run. There is no
   * need to tell the session.
   */
  letGo(): void {}

  /** True if a run is being played and accepts input. */
  isPlaying(): boolean {
    return this.stage() === "playing" && this.takesInput();
  }

  stage(): RunStage {
    return this.panel?.stage() ?? "resting";
  }

  /** Sends a step in the menu or the run, and resumes a paused run. */
  command(intent: GameMove): void {
    const { soloLifecycle, simulation } = this.requireHost("command");
    if (soloLifecycle?.paused()) soloLifecycle.resume();
    void this.host?.sendIntent(intent, 0);
    // The host saves other runs after each step. Saving takes longer than a frame, so it waits for
    // the next paint.
    if (simulation) afterPaint(() => soloLifecycle?.checkpoint());
  }

  /** Tells a moving run what is held now. This takes effect in the next frame. */
  control(intent: GameMove): void {
    this.host?.simulation?.control(intent);
  }

  /** Sets the music of the run, a file of the game; null stops it. */
  playMusic(file: string | null): void {
    this.music = file;
    if (this.hasFiles || file === null) this.startMusic();
  }

  /** Tells the player that a picture or a sound is missing. */
  reportMissingFiles(): void {
    this.panel?.showNotice(this.text("ui.assetFallback"));
  }

  private startMusic(): void {
    this.host?.setMusic?.(this.music && this.assetBase() + this.music);
  }

  private assetBase(): string {
    return this.cfg.assetBase ?? `/game-assets/${this.host?.match.gameId}/`;
  }

  /**
   * Called when all pictures and sounds have loaded or failed; `missing` counts those that failed.
   * Scenes that aren't a `MovingScene` must call this themselves.
   */
  onFiles(missing: number): void {
    this.hasFiles = true;
    if (missing > 0) this.reportMissingFiles();
    if (this.music) this.startMusic();
  }

  pause(): void {
    const life = this.host?.soloLifecycle;
    if (life && !life.paused()) life.pause();
  }

  override createGame(parent: HTMLElement): Engine.Game {
    const { root } = this;
    if (root) {
      const heroScene = this.heroScene();
      const hero = createHeroStage(this.doc(), this.assetBase(), heroScene, () =>
        this.reportMissingFiles(),
      );
      // In wide windows, the landscape continues beside the board.
      root.style.setProperty("--qeb-world", `url("${this.assetBase()}${heroScene.world}")`);
      const panel = createRunPanel(root, parent, (stage) => this.onStage(stage), hero);
      this.panel = panel;
      this.unsubscribers.push(() => {
        panel.stop();
        this.cancelFocusCheck();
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
    // The same line may be announced again, even if no other line came in between.
    if (this.host?.simulation) this.spoken = this.lately.filter((line) => line.text !== text);
    super.speak(text);
    this.lately = this.spoken.slice(-LATEST_LINES);
  }

  override handleState(run: Run & GameState, meta: StateMeta): void {
    // A moving run sends states all the time, so they don't clear the announcements.
    if (this.host?.simulation) this.spoken = this.lately;
    this.panel?.show(this.panelOf(run));
    super.handleState(run, meta);
  }

  /** Override this if more than the panel and the controls depends on the stage. */
  onStage(stage: RunStage): void {
    if (this.scene instanceof MovingScene) this.scene.isFinale = stage === "finale";
    if (stage !== "playing") this.letGo();
    // The button that started the run had the focus, and is gone.
    else this.later(afterPaint, () => this.focusGameplay());
  }

  override onSoloPause(_paused: boolean): void {
    this.letGo();
  }

  /** Panels and sheets can also be used during a pause. */
  override takesPress(button: Element): boolean {
    const { panel } = this;
    if (button.closest(".qeb-open")) return true;
    return !this.overlayOpen() && (panel?.holds(button) || super.takesPress(button));
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    const button = target.closest("button");
    if (!button) return;
    this.cancelFocusCheck();
    this.cancelFocusCheck = this.later(afterPaint, () => this.keepFocus(button));
  }

  /** Moves the focus into the game if the pressed button is gone or hidden. */
  private keepFocus(pressed: HTMLElement): void {
    const { activeElement, body } = pressed.ownerDocument;
    if (activeElement !== pressed && activeElement !== body) return;
    if (!pressed.isConnected) {
      this.focusGameplay();
      return;
    }
    // The observer reports after the next layout. Reading the size here could force an extra one.
    const observer = new IntersectionObserver(([entry]) => {
      observer.disconnect();
      const { visibility } = getComputedStyle(pressed);
      if (entry!.boundingClientRect.width === 0 || visibility === "hidden") this.focusGameplay();
    });
    this.cancelFocusCheck = () => observer.disconnect();
    observer.observe(pressed);
  }

  override focusGameplay(): void {
    if (this.stage() === "resting" && !this.overlayOpen()) {
      this.panel?.focus();
      return;
    }
    const { board } = this.els;
    // Otherwise a screen reader would read everything over the board as its name.
    board?.setAttribute("role", "group");
    board?.setAttribute("aria-label", this.text("ui.title"));
    super.focusGameplay();
  }
}
