import "@/runtime/table/styles/dock.css";
import "../../rolling/table/rail.css";
import "./cueTable.css";
import { onceSeen } from "@/core/defer/onceSeen";
import type {
  GameEvent,
  IntentAnswer,
  ResyncOutcome,
  ShellConfig,
  StateMeta,
  TablePresentation,
  TableStatus,
} from "@/runtime/contract";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { inSlices, rehearseShots, type TickByTick } from "../../rolling/rehearsal";
import type { BallPosition } from "../approach";
import type { TableShots } from "../tableShots";
import { type AimingRules, canPlaceHere, originOf } from "./aiming";
import type { CueState } from "./cueState";
import { type AimingDock, type DockShot, openAimingDock } from "./dock";
import type { TableLook } from "./look";
import { CueTableScene } from "./scene";
import { boardHeightPx, boardWidthPx, type Place } from "./units";
import type { TableView } from "./view";

/** A shot that waits until the cue moves, and until the white lies where it is played from. */
interface QueuedShot {
  shot: GameMove;
  actor: PlayerId;
  /** The state's `moveSeq` from which it is played. */
  seq: number;
  /** Where the white is put before it; null where it lies already. */
  place: Place | null;
  /** Nothing is awaited any more: by now the white lies where it should, or never will. */
  isDue: boolean;
}

/** An aim that nobody has changed for so long may be meant. */
const LET_BE_MS = 100;
/** Where nothing moves, the next strike is ready before the second half of a double tap. */
const DOUBLE_TAP_MS = 400;

/** By then, all that happens at the beginning of a shot has happened. */
const SCATTERED_MS = 1000;

/** What a game adds to the view of the table: what may be hit, and what is to be named. */
export type OwnView = Pick<
  TableView,
  "guide" | "callPockets" | "nominations" | "nominated" | "showNominations"
>;

/**
 * The table that pool and snooker share: it takes aims from the table and from the dock beside it, sends
 * a placement and its shot one after the other, and shows each shot until all balls rest.
 */
export abstract class CueTableModule<State extends CueState> extends BoardModule<
  State,
  CueTableScene<State>
> {
  dock: AimingDock<State> | null = null;
  private queued: QueuedShot | null = null;
  /** Nothing has been sent yet: the cue is to be seen moving first. */
  private isStriking = false;
  private struckAt = Number.NEGATIVE_INFINITY;
  private callOff: () => void = () => {};
  private callOffRehearsal: (() => void) | null = null;
  private callOffShot: () => void = () => {};
  private isSending = false;
  /** Shows what a strike has led to. */
  private arrival: (() => void) | null = null;
  private callOffArrival: () => void = () => {};
  private callOffAiming: () => void = () => {};
  /** The dock still has the strike that has just been played: the next one is set up while balls roll. */
  private isAimSpent = false;
  private warning: "short" | "wrong" | null = null;

  abstract readonly look: TableLook;
  /** Those that the rules play. */
  abstract readonly shots: TableShots;
  abstract aimingRules(): AimingRules<State>;
  /** What the aim would do. `canAim`: this player may still change it. */
  abstract ownView(state: State, dock: AimingDock<State>, canAim: boolean): OwnView;
  /** Where every ball lies, in words. */
  abstract describeTable(state: State): string;
  /** What the screen around the table says of a state. */
  abstract present(): TablePresentation<State>;

  /** Another position, for which nothing has been set up yet. */
  positionChanged(_state: State): void {}
  /** The strike is another one: called before the table and the dock show it. */
  aimChanged(_state: State, _dock: AimingDock<State>): void {}
  /** The player has named a ball on the table. */
  nominateBall(_id: number): void {}
  /** Keeps the game's own controls up to date. */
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
    // A finger may aim wherever nothing else is.
    this.els.stage?.setAttribute("data-table-space", "");
    this.dock = openAimingDock(this, this.aimingRules(), {
      changed: () => this.showAim(),
      shoot: (shot) => this.strike(shot),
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

  /** This player may set up a strike: the board rests, and nothing is on its way. */
  canAct(): boolean {
    const { state, scene } = this;
    if (!state || !scene?.isReady || this.queued || this.isAimSpent || this.isMoving())
      return false;
    return this.mayAct(state);
  }

  canEdit(): boolean {
    return this.canAct() && !this.overlayOpen();
  }

  override hintsFor(state: State): TableView {
    const { dock } = this;
    const isPlacing = state.phase === "place";
    const isAimed = isPlacing || state.phase === "play" || state.phase === "break";
    // What covers the table for a while takes nothing away from it.
    const canAim = dock !== null && isAimed && this.canAct();
    if (canAim) this.aimChanged(state, dock);
    const own = dock && this.ownView(state, dock, canAim);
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

  /** A shot from before the board stood is over by now: to show it would only hold up the next one. */
  override changeTo(state: State, meta: StateMeta): StateChange {
    const change = super.changeTo(state, meta);
    return change === "moved" && !this.scene?.isReady ? "jumped" : change;
  }

  override isMoving(): boolean {
    return this.arrival !== null || super.isMoving();
  }

  override handleState(state: State, meta: StateMeta): void {
    this.takeArrival();
    if (!this.isSending) {
      this.takeState(state, meta);
      return;
    }
    // Where this device referees, the move has filled this frame, and the cue is still on its way.
    this.arrival = () => this.takeState(state, meta);
    this.callOffArrival = onceSeen(() => {
      this.takeArrival();
      // Only here: a newer state may have changed what the shot was aimed for.
      this.playQueued();
    });
  }

  private takeArrival(): void {
    const { arrival } = this;
    this.arrival = null;
    this.callOffArrival();
    arrival?.();
  }

  private takeState(state: State, meta: StateMeta): void {
    const change = this.changeTo(state, meta);
    if (change !== "repeated" && !this.queued) {
      this.callOffAiming();
      this.isAimSpent = change === "moved" && state.lastShot?.seq === state.moveSeq;
      if (this.isAimSpent) {
        // Whatever becomes of the picture, the next strike can be set up.
        const timer = setTimeout(() => this.aimNext(), SCATTERED_MS);
        this.callOffAiming = () => clearTimeout(timer);
      } else this.aimAnew(state);
    }
    super.handleState(state, meta);
    if (this.isMoving()) {
      // The line above the board says so.
      this.refreshPresentation();
    } else if (this.isAimSpent) {
      this.onBoardRest();
      // Without motion there is no frame to keep free, and the dock would go for one.
      this.callOffAiming();
      this.showHints();
    }
    this.playSoon();
  }

  override handleEvent(event: GameEvent): void {
    const { state } = this;
    // The other player has left: there is nothing more to aim at or to choose.
    if (event.type === "match.ended" && state?.winner === null) this.aimAnew(state);
    super.handleEvent(event);
  }

  override handleClick(target: Element): void {
    super.handleClick(target);
    // What has come meanwhile may open now.
    if (target.closest('[data-action="close-sheet"]')) this.repaint();
  }

  show(state: State, _change: StateChange): void {
    const { dock } = this;
    if (this.arrival) return;
    const canAct = this.canAct();
    const passFocus = holdFocus(this, this.els.hud!);
    dock?.update(state, canAct);
    if (canAct) {
      this.callOffRehearsal ??= this.rehearse();
      this.awaitAim();
    }
    // Of balls that roll there is nothing to say.
    if (!this.queued && !this.isMoving()) this.setBoardLabel(() => this.describeTable(state));
    this.updateControls(state, this.canEdit());
    passFocus(dock?.aimControl());
  }

  /** The balls rest: the next strike can be set up once that has been seen, for it fills a frame of its own. */
  override onBoardRest(): void {
    this.callOffAiming();
    this.aimNext();
    super.onBoardRest();
    this.callOffAiming = onceSeen(() => this.showHints());
  }

  describe(): TablePresentation<State> {
    const own = this.present();
    return {
      ...own,
      meanwhile: this.isMoving() ? { text: this.text("ui.rolling"), tone: "idle" } : null,
      status: (state) => this.warningText() ?? own.status(state),
    };
  }

  /** While the player looks for a first aim. */
  private rehearse(): () => void {
    return rehearseShots(
      (number) => this.foresee(100 - number),
      () => {
        const { state } = this;
        if (state && this.canAct()) this.scene?.rehearse(this.hintsFor(state));
      },
    );
  }

  /** Once the aim is let be, the dock tells it, and its shot is played ahead. */
  private awaitAim(): void {
    this.callOffShot();
    const timer = setTimeout(() => {
      this.dock?.show();
      this.prepareShot();
    }, LET_BE_MS);
    this.callOffShot = () => clearTimeout(timer);
  }

  /** The cue that comes leaves no time to work out a whole shot. */
  private prepareShot(power?: number): void {
    this.callOffShot();
    this.callOffShot = inSlices(this.foresee(power));
  }

  private foresee(power?: number): TickByTick {
    const { state, dock } = this;
    const white = dock && originOf(dock.aiming);
    if (!state || !white) return () => false;
    const balls: BallPosition[] = [[0, ...white], ...state.balls.filter(([id]) => id !== 0)];
    const { strike } = dock.aiming;
    return this.shots.playAhead(balls, { ...strike, power: power ?? strike.power });
  }

  private warningText(): TableStatus | null {
    if (this.isDelayed) return { text: this.text("ui.sending"), tone: "idle" };
    return this.warning && { text: this.text(`ui.touch.${this.warning}`), tone: "alert" };
  }

  /** Only the table itself is drawn anew: the screen around it hears of what it has to say. */
  showAim(): void {
    const { state, dock, scene } = this;
    if (!state || !dock) return;
    const view = this.hintsFor(state);
    scene?.applyHints(view);
    if (view.mode !== "watch") this.awaitAim();
    const isTold = view.mode !== "watch" && dock.isPreviewing() && this.host?.mode !== "solo";
    const { short, hit } = view.guide ?? { short: false, hit: null };
    const warning = !isTold ? null : short ? "short" : hit?.legal === false ? "wrong" : null;
    if (warning === this.warning) return;
    this.warning = warning;
    this.refreshPresentation();
  }

  /** The line above the board says what is aimed at as soon as the balls rest. */
  private aimNext(): void {
    const { state, dock } = this;
    if (!this.isAimSpent || !state) return;
    this.aimAnew(state);
    if (dock && this.mayMove(state)) this.aimChanged(state, dock);
  }

  private aimAnew(state: State): void {
    this.isAimSpent = false;
    this.warning = null;
    this.positionChanged(state);
    this.dock?.reset(state);
  }

  /**
   * The cue goes at once: where this device referees, the first shots take longer than a frame. With the
   * white in hand, its place is sent before the shot.
   */
  private strike({ place, shot, power }: DockShot): void {
    const { state, scene } = this;
    if (!state || state.turn === null || !this.canEdit() || !this.guardTap(state)) return;
    const now = performance.now();
    if (now - this.struckAt < DOUBLE_TAP_MS) return;
    this.struckAt = now;
    scene?.release(power);
    this.prepareShot(power);
    const seq = state.moveSeq + (place ? 1 : 0);
    this.queued = { shot, actor: state.turn, seq, place, isDue: false };
    this.isStriking = true;
    this.callOff = onceSeen(() => this.sendStrike());
  }

  private sendStrike(): void {
    const { queued, state } = this;
    this.isStriking = false;
    if (!queued || !state) return;
    const { place, actor, seq } = queued;
    if (place && actor === state.turn && seq === state.moveSeq + 1) {
      const [x, y] = place;
      if (!this.sendMove({ type: "place", x, y })) this.queued = null;
    } else {
      queued.isDue = true;
      this.playQueued();
    }
  }

  private sendMove(move: GameMove): boolean {
    this.isSending = this.play(move);
    // By then its state has come, or will take its time.
    queueMicrotask(() => {
      this.isSending = false;
    });
    return this.isSending;
  }

  /** In a frame of its own: what came of placing the white has filled this one. */
  private playSoon(): void {
    if (!this.queued || this.isStriking) return;
    this.callOff();
    this.callOff = onceSeen(() => this.playQueued());
  }

  /** Plays the shot that waits, if the table is as it was aimed for; else the shot is forgotten. */
  private playQueued(): void {
    const { queued, state } = this;
    if (!queued || !state || this.pending || this.arrival) return;
    if (state.moveSeq < queued.seq && !queued.isDue) return;
    this.queued = null;
    const { seq, actor, place, shot } = queued;
    const white = state.balls.find(([id]) => id === 0);
    const isReady =
      state.moveSeq === seq &&
      state.turn === actor &&
      this.controls(actor) &&
      (state.phase === "break" || state.phase === "play") &&
      (!place || (white?.[1] === place[0] && white[2] === place[1]));
    if (isReady && this.sendMove(shot)) return;
    this.scene?.clearPending();
    this.aimAnew(state);
    this.repaint();
  }

  /** What was set up stays as it is: whoever lost the line for a moment only has to strike again. */
  override takeBackMove(): void {
    this.queued = null;
    super.takeBackMove();
  }

  override onSettled(answer: IntentAnswer, detail?: ResyncOutcome): void {
    const { queued, state, host } = this;
    super.onSettled(answer, detail);
    // A state that waits for its frame goes on by itself.
    if (!queued || !state || this.arrival) return;
    if (answer === "refused") {
      this.aimAnew(state);
      return;
    }
    const goOn = () => {
      queued.isDue = true;
      this.playSoon();
    };
    // The white may have been put down although its state has not come.
    const isAwaited = answer === "accepted" && state.moveSeq < queued.seq;
    if (isAwaited) host?.resync?.().then(goOn, goOn);
    else goOn();
  }

  override onDispose(): void {
    this.callOff();
    this.callOffArrival();
    this.callOffAiming();
    this.callOffRehearsal?.();
    this.callOffShot();
    this.dock?.dispose();
    this.dock = null;
    this.queued = null;
  }
}
