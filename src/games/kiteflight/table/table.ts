import "./kite.css";
import type { ShellConfig } from "@/runtime/contract";
import type { HeroScene } from "@/runtime/solo/heroStage";
import { RunModule } from "@/runtime/solo/runModule";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { RunPresentation } from "@/runtime/solo/soloModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { KITE_TUTORIAL, LEVELS } from "../levels";
import { isInMenu, journeyStars, type KiteState } from "../session";
import { createHud, type KiteHud } from "./hud";
import { createPages } from "./pages";
import { KiteFlightScene } from "./scene";
import { addSteering, type Steering } from "./steering";

/** More than the kite climbs in one frame. */
const NEAR_FINISH = 20;

export class KiteModule extends RunModule<KiteState, KiteFlightScene> {
  private hud!: KiteHud;
  private steering!: Steering;
  private pages!: ReturnType<typeof createPages>;
  /** The tutorial was finished, not skipped, so the next menu congratulates once. */
  private lessonDone = false;

  shellConfig(): ShellConfig {
    return {
      boardWidth: 480,
      boardHeight: 780,
      boardSizing: "viewport",
      boardClass: "kite-board",
      boardLabelKey: "ui.canvasLabel",
      sfxFiles: soundFiles("wind", "marker", "gate", "crash", "end"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      navActions: ["rules", "exit"],
    };
  }

  createScene(): KiteFlightScene {
    return new KiteFlightScene();
  }

  override afterLayout(): void {
    const { board } = this.els;
    if (!board) return;
    this.addOverlayLayer("sheet");
    this.hud = createHud(this);
    this.pages = createPages(this, () => this.scene?.cue("sfx-marker"));
    this.steering = addSteering(this, (value) => this.control({ type: "steer", value }));
    board.append(this.hud.element, this.hud.lesson, this.steering.element);
  }

  override heroScene(): HeroScene {
    const kite = { file: "hero.webp", motion: "sway" } as const;
    return { world: "stage.webp", figures: [kite] };
  }

  panelOf(state: KiteState): PanelPage | null {
    return state.phase === "flying" ? null : this.pages(state, this.lessonDone);
  }

  show(state: KiteState): void {
    this.hud.paint(state);
    this.steering.paint();
  }

  override onFrame(state: KiteState): void {
    const { phase, activity, flight } = state;
    if (phase === "flying") {
      this.lessonDone = activity === "tutorial" && flight.y > KITE_TUTORIAL.finish - NEAR_FINISH;
    }
    this.hud.paint(state);
  }

  override onAction(action: string, { dataset }: HTMLElement): void {
    this.lessonDone = false;
    switch (action) {
      case "choose":
        this.command({ type: action, level: Number(dataset.level) });
        break;
      case "play":
      case "retry":
      case "next":
      case "select":
      case "practice":
      case "tutorial":
      case "menu":
      case "skip":
        this.command({ type: action });
        break;
    }
  }

  override letGo(): void {
    this.steering.letGo();
    this.scene?.stopWind();
  }

  override focusGameplay(): void {
    const isFlying = this.stage() === "playing" && !this.overlayOpen();
    if (isFlying) this.steering.first.focus({ preventScroll: true });
    else super.focusGameplay();
  }

  presentationOf(state: KiteState, paused: boolean): RunPresentation {
    const { phase, levelId, records } = state;
    const number = this.fmt();
    const isFlying = phase === "flying";
    let key = "status";
    if (isFlying && paused) key = "paused";
    else if (phase === "crashed" || phase === "finished") key = phase;
    const values = { score: number(journeyStars(records)), max: number(3 * LEVELS) };
    return {
      detail: this.text("ui.score", values),
      status: { text: this.text(`ui.${key}`, { n: number(levelId) }), tone: "idle" },
      tip: isInMenu(state) ? "before" : isFlying && paused ? "pause" : null,
    };
  }
}
