import "@/runtime/table/styles/dock.css";
import "../../rolling/table/rail.css";
import "./cueTable.css";
import type {
  GameEvent,
  IntentAnswer,
  ShellConfig,
  StateMeta,
  TablePresentation,
  TableStatus,
} from "@/runtime/contract";
import { BoardModule } from "@/runtime/table/boardModule";
import { DELAY_MS } from "@/runtime/table/commands";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { watchCover } from "@/runtime/table/watchCover";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { explainEarlyTaps } from "../../rolling/table/earlyTaps";
import type { TableShots } from "../tableShots";
import { type AimingRules, canPlaceHere, originOf } from "./aiming";
import type { CueState } from "./cueState";
import { type AimingDock, openAimingDock } from "./dock";
import type { TableLook } from "./look";
import { CueTableScene } from "./scene";
import { playShotsAhead, type ShotsAhead } from "./shotsAhead";
import {
  AIMING,
  awaitedShot,
  enterStage,
  type Stage,
  type StagedTable,
  settlePlace,
  strike,
  takeArrival,
} from "./stages";
import { boardHeightPx, boardWidthPx } from "./units";
import type { TableView } from "./view";

export type OwnView = Pick<
  TableView,
  "guide" | "callPockets" | "nominations" | "nominated" | "showNominations"
>;

/**
 * The table that pool and snooker share. Players aim on the table and in the dock beside it. A
 * placement and its shot are sent one after the other, and each shot is animated until all balls
 * rest.
 */
export abstract class CueTableModule<State extends CueState>
  extends BoardModule<State, CueTableScene<State>>
  implements StagedTable<State>
{
  dock: AimingDock<State> | null = null;
  shotsAhead: ShotsAhead | null = null;
  stage: Stage<State> = AIMING;
  leaveStage: () => void = () => {};
  struckAt = Number.NEGATIVE_INFINITY;
  /** What the line above the board says about the strike, in place of the usual status. */
  private warning: "touch.short" | "touch.wrong" | null = null;

  abstract readonly look: TableLook;
  /** Must be the ones that the rules use, so that a shot simulated in advance is reused. */
  abstract readonly shots: TableShots;
  abstract aimingRules(): AimingRules<State>;
  /** `canAim`: this player can still change the aim. */
  abstract ownView(state: State, dock: AimingDock<State>, canAim: boolean): OwnView;
  abstract describeTable(state: State): string;
  abstract present(): TablePresentation<State>;

  /** Called for each new position, before a strike is set up. */
  positionChanged(_state: State): void {}
  /** Called when the strike has changed, before the table and the dock show it. */
  aimChanged(_state: State, _dock: AimingDock<State>): void {}
  nominateBall(_id: number): void {}
  updateControls(_state: State, _isEditable: boolean): void {}

  shellConfig(): ShellConfig {
    const { table } = this.look;
    return {
      boardWidth: boardWidthPx(table),
      boardHeight: boardHeightPx(table),
      boardLabelKey: "ui.a11y.board",
      boardClass: "pool-table qeb-beside-rail",
      sfxFiles: soundFiles(
        "strike",
        "break",
        "pocket",
        "click",
        "clack",
        "cushion",
        "win",
        "lose",
        "tie",
        "urgent",
      ),
      seatColors: seatColors().slice(0, 2),
      seatDark: seatDarkColors().slice(0, 2),
      dockHtml:
        '<div class="pool-controls" data-el="poolControls" data-play="all" data-table-space hidden></div>',
    };
  }

  override afterLayout(): void {
    // The whole stage can be used for aiming, except where it has other controls.
    this.els.stage?.setAttribute("data-table-space", "");
    explainEarlyTaps(this);
    this.dock = openAimingDock(this, this.aimingRules(), {
      changed: () => this.showAim(),
      shoot: (shot) => {
        strike(this, shot);
        this.showAim();
      },
    });
    this.shotsAhead = playShotsAhead(this, this.dock, this.shots);
    watchCover(this, () => {
      if (!this.overlayOpen()) this.repaint();
    });
  }

  createScene(): CueTableScene<State> {
    const dock = this.dock!;
    return new CueTableScene<State>(this.look, {
      inputBlocked: () => !this.canEdit(),
      aim: dock.setAim,
      place: dock.setPlacement,
      pocket: dock.choosePocket,
      nominate: (id) => this.nominateBall(id),
      ready: () => this.repaint(),
    });
  }

  /** Whether this player can set up a strike: the balls rest, and nothing is being sent. */
  canAct(): boolean {
    const { state, scene, stage } = this;
    if (!state || !scene?.isReady || stage.name !== "aiming" || this.isMoving()) return false;
    return this.mayAct(state);
  }

  /** Whether it's this player's turn to strike, and no strike is waiting for its placement. */
  isToStrike(state: State): boolean {
    return this.isOwnTurn(state) && awaitedShot(this.stage) === null;
  }

  /** Counts the placement and its shot as one wait, so that the status line stays the same. */
  override get isDelayed(): boolean {
    const isWaiting = awaitedShot(this.stage) !== null;
    return this.isLate || (isWaiting && performance.now() - this.struckAt >= DELAY_MS);
  }

  canEdit(): boolean {
    return this.canAct() && !this.overlayOpen();
  }

  override hintsFor(state: State): TableView {
    const { dock } = this;
    const isPlacing = state.phase === "place";
    const isAimed = isPlacing || state.phase === "play" || state.phase === "break";
    // An open overlay blocks input, but doesn't remove the aiming aids.
    const canAim = dock !== null && isAimed && this.canAct();
    if (canAim) this.aimChanged(state, dock);
    const own = dock && this.ownView(state, dock, canAim);
    this.warning = canAim ? this.warningAbout(own) : null;
    return {
      callPockets: false,
      guide: null,
      ...own,
      mode: canAim ? (isPlacing ? "place" : "aim") : "watch",
      cue: dock && originOf(dock.aiming),
      placeable: dock !== null && canPlaceHere(dock.aiming),
      aim: dock?.aiming.strike.aim ?? 0,
      draw: dock?.drawn() ?? 0,
      pocket: dock?.aiming.pocket ?? null,
      magnify: canAim && dock.isMagnifying(),
    };
  }

  /**
   * A shot that arrived before the scene was ready isn't animated: this would only delay the next
   * one.
   */
  override changeTo(state: State, meta: StateMeta): StateChange {
    const change = super.changeTo(state, meta);
    return change === "moved" && !this.scene?.isReady ? "jumped" : change;
  }

  override isMoving(): boolean {
    return this.stage.name === "arriving" || super.isMoving();
  }

  override handleState(state: State, meta: StateMeta): void {
    takeArrival(this);
    const { stage } = this;
    if (stage.name !== "sending") this.takeState(state, meta);
    else enterStage(this, { name: "arriving", shot: stage.shot, state, meta });
  }

  takeState(state: State, meta: StateMeta): void {
    const change = this.changeTo(state, meta);
    if (change !== "repeated" && !awaitedShot(this.stage)) {
      const isShot = change === "moved" && state.lastShot?.seq === state.moveSeq;
      enterStage(this, isShot ? { name: "scattering" } : AIMING);
      if (!isShot) this.aimAnew(state);
    }
    super.handleState(state, meta);
    const { stage } = this;
    if (this.isMoving()) {
      // The line above the board says that balls are rolling.
      this.refreshPresentation();
    } else if (stage.name === "scattering") {
      // Without an animation, the dock doesn't wait for a later frame: it would disappear until
      // then.
      this.aimNext();
      super.onBoardRest();
      this.showHints();
    }
    // Starts the timer again: the shot may be played from this state.
    if (stage.name === "waiting") enterStage(this, stage);
  }

  override handleEvent(event: GameEvent): void {
    const { state } = this;
    // The other player has left, so this player can't aim or choose anything any more.
    if (event.type === "match.ended" && state?.winner === null) this.aimAnew(state);
    super.handleEvent(event);
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    // While the sheet was open, the game's own controls couldn't be used.
    if (target.closest('[data-action="close-sheet"]')) this.repaint();
  }

  show(state: State, _change: StateChange): void {
    const { dock } = this;
    if (this.stage.name === "arriving") return;
    const canAct = this.canAct();
    const passFocus = holdFocus(this, this.els.hud!);
    dock?.update(state, canAct);
    if (canAct) this.shotsAhead?.aimed();
    // The label describes the balls only while they rest.
    if (!awaitedShot(this.stage) && !this.isMoving()) {
      this.setBoardLabel(() => this.describeTable(state));
    }
    this.updateControls(state, this.canEdit());
    passFocus(dock?.aimControl());
  }

  /**
   * The aiming aids of the next strike appear one frame after the balls come to rest, because they
   * fill a frame.
   */
  override onBoardRest(): void {
    this.aimNext();
    super.onBoardRest();
    if (this.stage.name === "aiming") enterStage(this, { name: "aiming", isShown: false });
  }

  describe(): TablePresentation<State> {
    const own = this.present();
    return {
      ...own,
      meanwhile: () => this.text(this.isMoving() ? "ui.rolling" : "ui.sending"),
      status: (state) => this.strikeStatus() ?? own.status(state),
    };
  }

  /** Also busy between a placement and its shot, so that the line above the board stays the same. */
  override presentation(): TablePresentation<State> {
    const shown = super.presentation();
    const isBusy = () =>
      shown.isBusy?.() === true || (awaitedShot(this.stage) !== null && !this.isDelayed);
    return { ...shown, isBusy };
  }

  private strikeStatus(): TableStatus | null {
    const { warning } = this;
    if (this.isDelayed) return { text: this.text("ui.sending"), tone: "idle" };
    return warning && { text: this.text(`ui.${warning}`), tone: "alert" };
  }

  private warningAbout(view: OwnView | null): typeof this.warning {
    if (!view?.guide || !this.dock?.isPreviewing() || this.host?.mode === "solo") return null;
    const { short, hit } = view.guide;
    return short ? "touch.short" : hit?.legal === false ? "touch.wrong" : null;
  }

  /** Redraws only the table. The screen around it is updated only when its line changes. */
  showAim(): void {
    const { state, dock, scene, warning } = this;
    if (!state || !dock) return;
    const view = this.hintsFor(state);
    scene?.applyHints(view);
    if (view.mode !== "watch") this.shotsAhead?.aimed();
    if (warning !== this.warning) this.refreshPresentation();
  }

  /**
   * Also updates the aim, because the line above the board names the target as soon as the balls
   * rest.
   */
  aimNext(): void {
    const { state, dock, stage } = this;
    if (stage.name !== "scattering" || !state) return;
    this.aimAnew(state);
    if (dock && this.isOwnTurn(state)) this.aimChanged(state, dock);
  }

  aimAnew(state: State): void {
    if (this.stage.name === "scattering") enterStage(this, AIMING);
    this.warning = null;
    this.positionChanged(state);
    this.dock?.reset(state);
  }

  /** Keeps the strike: after a short loss of connection, the player only has to shoot again. */
  override takeBackMove(): void {
    const { stage } = this;
    if (stage.name === "arriving") enterStage(this, { ...stage, shot: null });
    else if ("shot" in stage) enterStage(this, AIMING);
    super.takeBackMove();
  }

  /** True while a shot is waiting for its placement. */
  override showsAhead(): boolean {
    const shot = awaitedShot(this.stage);
    return shot !== null && this.state!.moveSeq < shot.seq;
  }

  override onSettled(answer: IntentAnswer): void {
    settlePlace(this, answer);
  }
}
