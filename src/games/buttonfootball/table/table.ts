import "@/runtime/table/styles/dock.css";
import "../../rolling/table/rail.css";
import "./pitch.css";
import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import { afterPaintOrHidden } from "@/core/defer/afterPaintOrHidden";
import { listenTo } from "@/core/events";
import { isolateText } from "@/core/format";
import { registerInPage } from "@/core/inPageLayer";
import type { PlayTip, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { explainEarlyTaps } from "../../rolling/table/earlyTaps";
import { warmUpShots } from "../../rolling/warmUp";
import { warmUpFlick } from "../flick";
import { kickoffLayout, TEAM_SIZE } from "../pitch";
import type { ButtonFootballState } from "../rules";
import { DOCK_HTML, openDock, type Pulled, paintDock, paintMeter } from "./dock";
import { newFineAim, resetFineAim, setDegrees, setPower, turnFineAim } from "./fineAim";
import { DISC_PX } from "./painting";
import { present } from "./presentation";
import type { FlickPlan } from "./pull";
import { ButtonFootballScene, type PitchHints } from "./scene";
import { BOARD, toBoard } from "./view";

/** The disc that is selected if the player opens the fine aim without choosing one. */
const USUAL_PIECE = 4;

/** On these screens, a dock below the pitch would make the pitch too small. */
const LOW_PHONES =
  "(orientation: portrait) and (min-width: 340px) and (max-width: 480px) and (min-height: 600px) and (max-height: 700px)";

/** Players pull a disc back and release it, or set up a flick in the fine aim beside the pitch. */
export class ButtonFootballModule extends BoardModule<ButtonFootballState, ButtonFootballScene> {
  private readonly fine = newFineAim();
  /** The first aim of the fine aim, in heading steps from straight ahead. */
  readonly aside: number = 0;
  private pulled: Pulled = null;
  /** The element that had the focus when a button opened the fine aim. */
  private opener: HTMLElement | null = null;
  private isWarmedUp = false;
  private stopWarmUp = () => {};
  /** A disc has just been flicked. The move is sent after the next paint. */
  private isLeaving = false;
  private readonly besideMotion = latestAfterPaint();

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      boardClass: "bf-board",
      sfxFiles: soundFiles(
        "flick",
        "clack",
        "kick",
        "board",
        "post",
        "net",
        "goal",
        "win",
        "lose",
        "tie",
        "urgent",
      ),
      seatColors: seatColors().slice(0, 2),
      seatDark: seatDarkColors().slice(0, 2),
      dockHtml: DOCK_HTML,
      urgentMs: 8000,
      toastMs: 2500,
    };
  }

  createScene(): ButtonFootballScene {
    return new ButtonFootballScene({
      inputBlocked: () => this.overlayOpen(),
      select: (body) => {
        this.fine.body = body;
        this.showAim();
      },
      pull: (pulled) => {
        this.pulled = pulled;
        paintMeter(this, pulled, this.fine);
      },
      flick: (plan) => this.flick(plan),
      cancelled: () => this.explain("ui.cancelled"),
      pulledInVain: () => this.explain(`ui.status.${this.fine.isOpen ? "tapAim" : "aim"}`),
      aimAt: (body, heading) => {
        this.fine.heading = heading;
        this.openFine(body, this.fine.isOpen ? this.fine.field : "power");
      },
      haptic: (kind) => this.host?.haptic(kind),
      ready: () => this.warmUpOnce(),
    });
  }

  override afterLayout(): void {
    // A pull can begin anywhere on the stage, except where there are other controls.
    this.els.stage?.setAttribute("data-table-space", "");
    this.placeDock();
    explainEarlyTaps(this);
    this.unsubscribers.push(
      registerInPage({ isOpen: () => this.fine.isOpen, close: () => this.closeFine() }),
    );
    this.addTargets("ui.a11y.discs", (_row, piece) => {
      const body = this.flickable().find((each) => each % TEAM_SIZE === piece);
      if (body !== undefined) this.openFineByButton(body);
    });
    openDock(this, {
      aim: (degrees) => {
        setDegrees(this.fine, this.isTurned(), degrees);
        this.showAim();
      },
      power: (power) => {
        setPower(this.fine, power);
        this.showAim();
      },
    });
  }

  private placeDock(): void {
    const lowPhones = window.matchMedia?.(LOW_PHONES);
    const place = () =>
      this.els.board?.classList.toggle("qeb-beside-rail", lowPhones?.matches === true);
    place();
    this.unsubscribers.push(listenTo(lowPhones, "change", place));
  }

  /** Warms up the simulation while the player looks for the first aim. */
  private warmUpOnce(): void {
    const { scene } = this;
    if (this.isWarmedUp || !scene?.isReady || this.flickable().length === 0) return;
    this.isWarmedUp = true;
    const layout = kickoffLayout(0);
    this.stopWarmUp = warmUpShots(
      (number) => warmUpFlick(layout, USUAL_PIECE, 40 * number, 100),
      () => {
        const { body } = this.fine;
        scene.warmUp();
        if (this.fine.body === body) return;
        this.fine.body = body;
        this.showAim();
      },
    );
    this.unsubscribers.push(this.stopWarmUp);
  }

  /** The second seat sees the pitch from its own side. */
  isTurned(): boolean {
    const { state, host } = this;
    return !this.spectating() && state?.players[1] === host?.match.myPlayerId;
  }

  isFineOpen(): boolean {
    return this.fine.isOpen;
  }

  /** Unlike `isMoving`, also true while a flick on the pitch isn't confirmed yet. */
  isRolling(): boolean {
    return this.isMoving() || this.scene?.isAwaited() === true;
  }

  flickable(state = this.state): number[] {
    if (!state || this.isLeaving || this.isMoving() || !this.mayAct(state)) return [];
    const first = state.players.indexOf(state.turn!) * TEAM_SIZE;
    return Array.from({ length: TEAM_SIZE }, (_, piece) => first + piece);
  }

  tip(): PlayTip | null {
    return this.playTip(this.fine.isOpen ? "fine" : "flick");
  }

  replayGoal(done: () => void): boolean {
    return this.scene?.replayGoal(done) ?? false;
  }

  override hintsFor(state: ButtonFootballState): PitchHints {
    const { fine } = this;
    const { score, lastFlick, turn, players, phase } = state;
    const number = this.fmt();
    const mover = phase === FINISHED_PHASE || turn === null ? null : players.indexOf(turn);
    const flickable = this.flickable(state);
    const { body, heading: aim, power } = fine;
    const isAimed = fine.isOpen && body !== null && flickable.includes(body);
    return {
      isTurned: this.isTurned(),
      mover: mover as PitchHints["mover"],
      scores: score.map(number),
      scoresBefore: score.map((goals, seat) => number(goals - (lastFlick?.goal === seat ? 1 : 0))),
      // The canvas writes from left to right, which would put the punctuation at the wrong end.
      goalText: (isOwn) => isolateText(this.text(isOwn ? "ui.ownGoal" : "ui.goal")),
      flickable,
      selected: body,
      preview: isAimed ? { body, aim, power } : null,
    };
  }

  override handleState(state: ButtonFootballState, meta: StateMeta): void {
    if (this.changeTo(state, meta) !== "repeated") {
      resetFineAim(this.fine, state.turn === null ? null : state.players.indexOf(state.turn));
      this.fine.heading += this.aside;
    }
    super.handleState(state, meta);
    // The line above the board shows that pieces are moving.
    if (this.isMoving()) this.refreshPresentation();
  }

  show(state: ButtonFootballState): void {
    if (this.flickable().length === 0) this.fine.isOpen = false;
    if (this.isMoving()) this.besideMotion(() => this.host && this.paintControls());
    else this.paintControls();
    const [red, blue] = state.score.map(this.fmt());
    const isSeated = !this.spectating() && this.host?.match.myPlayerId != null;
    this.setBoardLabel(() =>
      this.joined(
        this.text(isSeated ? "ui.a11y.board" : "ui.a11y.boardWatch"),
        this.text("ui.a11y.score", { red, blue }),
      ),
    );
    this.targets?.update(() => this.discTargets(state));
    this.warmUpOnce();
  }

  override onBoardRest(): void {
    this.showHints();
    super.onBoardRest();
  }

  describe(): TablePresentation<ButtonFootballState> {
    return present(this);
  }

  override handleClick(target: Element): void {
    const { action, step } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    const { fine } = this;
    const deeds: Record<string, () => void> = {
      fine: () => (fine.isOpen ? this.closeFine() : this.openFineByButton(fine.body)),
      field: () => {
        fine.field = fine.field === "aim" ? "power" : "aim";
        this.showAim();
        this.els[fine.field]?.focus();
      },
      turn: () => {
        if (fine.field === "aim") turnFineAim(fine, Number(step));
        else setPower(fine, fine.power + Number(step));
        this.showAim();
        this.speak(this.els.fieldValue?.textContent ?? "");
      },
      shoot: () => {
        const plan = this.state && this.hintsFor(this.state).preview;
        if (plan) this.flick(plan);
      },
    };
    const deed = deeds[action ?? ""];
    if (!deed) super.handleClick(target);
    else if (!this.overlayOpen()) deed();
  }

  private flick(plan: FlickPlan): void {
    const { state } = this;
    const { body, aim, power } = plan;
    if (!state || !this.guardTap(state) || !this.flickable().includes(body)) return;
    this.fine.isOpen = false;
    // On a slow phone, the warm-up may still be running. It would slow down the animation.
    this.stopWarmUp();
    this.scene?.release(plan);
    this.host?.haptic("light");
    this.isLeaving = true;
    this.later(afterPaintOrHidden, () => {
      this.isLeaving = false;
      const move = { type: "flick", piece: body % TEAM_SIZE, aim, power };
      // The same state may have arrived again, as a new object.
      const isCurrent = this.state?.moveSeq === state.moveSeq;
      if (!isCurrent || !this.send(move)) {
        this.takeBackMove();
        this.repaint();
      }
      // If this device is the referee, the answer has arrived by then.
      this.later(afterPaint, () => this.pending && this.repaint());
    });
  }

  /** The press that causes a message may still close it, so it appears after the next paint. */
  private explain(key: string): void {
    this.later(afterPaint, () => this.showToast(this.text(key), "restore"));
  }

  private openFine(body: number | null, field: "aim" | "power"): void {
    if (!this.canAim() || this.overlayOpen()) return;
    const flickable = this.flickable();
    const { fine } = this;
    this.opener = null;
    fine.isOpen = true;
    fine.field = field;
    fine.body = flickable.find((each) => each === body) ?? flickable.at(-1)!;
    this.repaint();
  }

  /**
   * Also focuses the slider. After a tap on the pitch, the slider isn't focused, because it would
   * show its focus ring.
   */
  private openFineByButton(body: number | null): void {
    const opener = this.doc().activeElement as HTMLElement | null;
    this.openFine(body, "aim");
    this.opener = opener;
    this.els.aim?.focus({ preventScroll: true });
  }

  private closeFine(): void {
    this.fine.isOpen = false;
    this.repaint();
    this.opener?.focus({ preventScroll: true });
  }

  /** Updates only the pitch and the dock. Nothing else depends on the aim. */
  private showAim(): void {
    if (!this.state) return;
    this.scene?.applyHints(this.hintsFor(this.state));
    this.paintControls();
  }

  /** While a flick isn't confirmed yet, the positions aren't certain, so nothing can be aimed. */
  private canAim(): boolean {
    return this.flickable().length > 0 && !this.scene?.isAwaited();
  }

  /** The pieces move at once, and their new positions are certain only with the answer. */
  override showsAhead(): boolean {
    return this.scene?.isAwaited() ?? false;
  }

  private paintControls(): void {
    const { fine, els } = this;
    const passFocus = holdFocus(this, els.hud!);
    paintDock(this, fine, this.isTurned(), this.canAim());
    paintMeter(this, this.pulled, fine);
    passFocus(fine.isOpen ? els[fine.field] : els.fineToggle);
  }

  private discTargets({ turn, players, bodies }: ButtonFootballState): BoardTarget[] {
    const seat = turn === null ? 0 : players.indexOf(turn);
    const flickable = this.flickable();
    const size = 2 * DISC_PX;
    return Array.from({ length: TEAM_SIZE }, (_, piece) => {
      const body = seat * TEAM_SIZE + piece;
      const [x, y] = toBoard(this.isTurned(), bodies[body]!);
      const name = this.text(`ui.pieces.${piece}`);
      return {
        row: 0,
        col: piece,
        x: x - DISC_PX,
        y: y - DISC_PX,
        width: size,
        height: size,
        label: this.text("ui.a11y.disc", { piece: name }),
        available: flickable.includes(body),
      };
    });
  }
}
