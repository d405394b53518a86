/*
 * Runs the table of a sea battle: it holds the layout that a player arranges, sends it ship by
 * ship, and then handles the shots. A new state passes through `handleState`, which fills in the
 * player's own ships, chooses the sea to show and trims the layout before the base class takes
 * over. Presses on the board and in the dock change the layout through `arrange`, and nothing
 * leaves the device until `sendFleet` starts the series. From then on, `sendNextShip` continues it
 * with each confirmation, guided by `lastShip`. After a shot, `nextSea` holds back the change of
 * sea until the scene has settled.
 */
import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import type { FleetShip } from "../board";
import type { FleetState } from "../rules";
import { DOCK_HTML, flashMini, prepareDock, renderDock } from "./dock";
import { BOARD_SIZE } from "./layout";
import type { SeaSide } from "./painting";
import { cellsOf, pictureSea, type SeaPicture } from "./picture";
import { present } from "./presentation";
import { FleetDuelSeaScene } from "./scene";
import { followGuns, seaOf, withOwnFleet } from "./seas";
import {
  dragTo,
  emptyStaging,
  isComplete,
  keepStaged,
  pickShip,
  pressCell,
  release,
  type Staging,
  scatter,
  turnShip,
} from "./staging";
import { STYLES } from "./styles";
import { isArranging, ownFleet, seaName, URGENT_MS, viewerOf } from "./view";

/**
 * In the order of `state.players`, because `show` uses an index into that list as the seat.
 */
const SEATS = [
  { color: "#4fa8d8", dark: "#1e5f86" },
  { color: "#d9704a", dark: "#8c3f22" },
] as const;

/** The player places a fleet and sends it when it is complete. Then both players shoot in turn. */
export class FleetDuelModule extends BoardModule<FleetState, FleetDuelSeaScene> {
  sea: SeaSide = "mine";
  /**
   * It is replaced and never changed in place. `arrange` relies on this when it compares the old
   * and new objects to see what has changed.
   */
  staging = emptyStaging();
  /**
   * While this is true, `arrange` refuses changes, so the layout stays as it was when the player
   * pressed ready.
   */
  isSending = false;
  /** The ship that was sent last. When the referee has it, the next one is sent automatically. */
  private lastShip: number | null = null;
  /** The sea to show when the shot has landed. */
  private nextSea: SeaSide | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles(
        "deploy",
        "fire",
        "miss",
        "hit",
        "sunk",
        "ready",
        "ping",
        "deny",
        "win",
        "lose",
        "urgent",
      ),
      seatColors: SEATS.map(({ color }) => color),
      seatDark: SEATS.map(({ dark }) => dark),
      urgentMs: URGENT_MS,
      toastMs: 2800,
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): FleetDuelSeaScene {
    // All callbacks can be connected for the whole match: `onCellTap` ignores the placement phase,
    // and `arrange` refuses changes outside it.
    return new FleetDuelSeaScene({
      onTap: (spot) => this.onCellTap(spot),
      onPress: (spot) => this.takeUp(spot),
      onDrag: (spot) => this.arrange((staging) => dragTo(staging, spot)),
      onRelease: (isCancelled) => this.layDown(isCancelled),
      onHover: (spot) => this.previewAt(spot),
      onTurn: () => this.arrange(turnShip),
    });
  }

  override afterLayout(): void {
    prepareDock(this);
    this.addTargets("ui.a11y.squares", (row, col) => {
      if (this.state?.phase === "deploy") {
        // A button can't be dragged, so one click takes the ship up and puts it down. On open
        // water this places the active ship, and on a placed ship it leaves that ship where it is.
        if (this.takeUp({ row, col })) this.layDown(false);
      } else this.onCellTap({ row, col });
    });
  }

  override handleClick(target: Element): void {
    const { action } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    const { ship } = target.closest<HTMLElement>("[data-ship]")?.dataset ?? {};
    // `ship` is still text here, so the id "0" counts as present. It becomes a number only in the
    // call.
    if (action === "flip") this.flipSea();
    else if (ship) this.arrange((staging) => pickShip(staging, Number(ship)));
    else if (action === "rotate") this.arrange(turnShip);
    else if (action === "scatter") this.scatterFleet();
    else if (action === "clear") this.clearFleet();
    else if (action === "ready") this.sendFleet();
    else super.handleClick(target);
  }

  override handleState(received: FleetState, meta: StateMeta): void {
    // Within a match the number doesn't fall, so a drop from 30 to 0, for example, means a new
    // match. Before the first state, the comparison is with 0, which isn't a restart.
    const isRestart = received.moveSeq < (this.state?.moveSeq ?? 0);
    const before = isRestart ? null : this.state;
    const viewer = viewerOf(this, received);
    const state = this.spectating()
      ? received
      : withOwnFleet(received, before, this.staging.staged, viewer);
    const change = this.changeTo(state, meta);
    if (change !== "repeated") {
      // If a switch is still waiting, the choice starts from the sea that it would lead to, not
      // from the one on screen. A repeated state skips this block, so it can't lose the waiting
      // switch.
      const shown = isRestart ? "mine" : (this.nextSea ?? this.sea);
      const choice = followGuns(shown, before, state, viewer, change === "moved");
      this.sea = choice.sea;
      this.nextSea = choice.next;
    }
    // This must come after `withOwnFleet`, which still needs the staged ships that are removed
    // here.
    this.keepStaging(state, isRestart);
    super.handleState(state, meta);
    if (this.nextSea) this.turnAfterShot(state);
    // It reads `this.state` and not the argument, so it has to follow the call to the base class.
    this.sendNextShip();
  }

  /**
   * With `lastShip` 1, a refusal is ignored if the state already holds two own ships, and shown if
   * it holds only one.
   */
  override handleEvent(event: GameEvent): void {
    // If a move was repeated although the first attempt had arrived, the second one is refused.
    // This isn't an error.
    if (event.type === "illegal_move" && this.hasLastShip()) return;
    super.handleEvent(event);
    if (event.type !== "illegal_move") return;
    this.cueSfx("sfx-deny", 0.5);
    this.host?.haptic("medium");
    this.repaint();
  }

  /**
   * A state can arrive while a move is still pending, and then `sendNextShip` does nothing. This
   * is its second chance.
   */
  override onSettled(): void {
    this.sendNextShip();
  }

  /**
   * `lastShip` is kept. If the ship did arrive, the next state that contains it still continues
   * the series.
   */
  override takeBackMove(): void {
    this.isSending = false;
    super.takeBackMove();
  }

  override onTurnUrgent(): void {
    super.onTurnUrgent();
    this.repaint();
  }

  override hintsFor(state: FleetState): SeaPicture {
    return pictureSea(this, state);
  }

  show(state: FleetState, change: StateChange, before: FleetState | null): void {
    renderDock(this, state);
    this.targets?.update(cellsOf(this, pictureSea(this, state)));
    const seat = state.turn === null ? 0 : state.players.indexOf(state.turn);
    this.setTurnColor(seat, state.turn !== null);
    this.setBoardLabel(() =>
      this.joined(this.text("ui.a11y.board"), seaName(this, state, this.sea)),
    );
    // A first or repeated state isn't a move, so it makes no sound.
    if (change === "moved") this.announceMove(state, before);
  }

  describe(): TablePresentation<FleetState> {
    return present(this);
  }

  // Shooting

  private onCellTap({ row, col }: Spot): void {
    const { state } = this;
    if (!state || state.phase === "deploy") return;
    // A tap on the player's own sea never shoots. It only brings up the other sea, even when the
    // match is over.
    if (this.sea === "mine") {
      this.flipSea();
      return;
    }
    if (state.phase === FINISHED_PHASE || !this.guardTap(state)) return;
    if (!pictureSea(this, state).targets.has(cellKey({ row, col }))) return;
    this.clearNotice();
    this.play({ type: "fire", row, col }, (scene) => scene.aimAt({ row, col }));
  }

  /** Shows the other sea, and cancels an automatic switch. */
  private flipSea(): void {
    if (!this.state || this.state.phase === "deploy") return;
    // Without this, a `turnAfterShot` that is still waiting would undo the player's choice.
    this.nextSea = null;
    this.sea = this.sea === "mine" ? "enemy" : "mine";
    this.repaint();
  }

  private async turnAfterShot({ moveSeq }: FleetState): Promise<void> {
    if (!(await this.scene?.whenSettled())) return;
    // Much can happen during the wait: the player may have flipped the sea, or a newer state may
    // have come, which starts its own wait if a switch is due.
    if (!this.nextSea || this.state?.moveSeq !== moveSeq) return;
    this.sea = this.nextSea;
    this.nextSea = null;
    this.repaint();
  }

  // Placing the fleet

  /** Changes the layout. Returns false if no fleet can be placed here now. */
  private arrange(change: (staging: Staging, deployed: readonly FleetShip[]) => Staging): boolean {
    const { state, staging } = this;
    if (!state || !isArranging(this, state) || this.isSending) return false;
    this.staging = change(staging, ownFleet(this, state));
    // A changed list of ships ends the series, so the new layout isn't sent without another press
    // on ready. Hovering or picking a ship keeps the same list and doesn't end it.
    if (this.staging.staged !== staging.staged) this.lastShip = null;
    if (this.staging !== staging) this.repaint();
    return true;
  }

  private takeUp(spot: Spot): boolean {
    this.arrange((staging, deployed) => pressCell(staging, deployed, spot));
    // The result of `arrange` isn't enough here: it is also true if the press fell on a ship that
    // is already deployed, and then nothing is held.
    if (!this.staging.held) return false;
    this.host?.haptic("light");
    return true;
  }

  private layDown(isCancelled: boolean): void {
    const { state } = this;
    if (!state || !this.staging.held) return;
    // This doesn't go through `arrange`, so a held ship can be put down even if the player may no
    // longer place ships.
    const { staging, outcome } = release(this.staging, ownFleet(this, state), isCancelled);
    this.staging = staging;
    if (outcome === "laid") {
      this.host?.haptic("light");
      this.cueSfx("sfx-deploy", 0.42);
    } else if (outcome === "refused") {
      this.host?.haptic("medium");
      this.cueSfx("sfx-deny", 0.45);
      this.showError("ui.badBerth", "ship");
    }
    this.repaint();
  }

  private previewAt(hover: Spot | null): void {
    const { staging } = this;
    // Mouse moves within one cell end here, which saves a repaint for each of them.
    if (staging.held || (hover && staging.hover && cellKey(hover) === cellKey(staging.hover)))
      return;
    if (hover !== staging.hover) this.arrange((shown) => ({ ...shown, hover }));
  }

  private scatterFleet(): void {
    if (!this.arrange((staging, deployed) => scatter(staging, deployed, Math.random))) return;
    this.host?.haptic("light");
    this.cueSfx("sfx-deploy", 0.5);
  }

  private clearFleet(): void {
    if (this.staging.staged.length === 0) return;
    // The direction survives the clearing. Ships that the referee has stay too, so with two of
    // them deployed, ship 2 becomes the active one.
    const isCleared = this.arrange(({ heading }, deployed) => ({
      ...emptyStaging(deployed),
      heading,
    }));
    if (isCleared) this.host?.haptic("medium");
  }

  private sendFleet(): void {
    const { state } = this;
    if (!state || !isArranging(this, state) || this.isSending || this.pending) return;
    if (!isComplete(this.staging, ownFleet(this, state))) return;
    // This makes `hasLastShip` true at once, so that the series can start. With no ship deployed
    // it is -1, and 0 > -1; with two deployed it is 1, and 2 > 1.
    this.lastShip = ownFleet(this, state).length - 1;
    this.host?.haptic("success");
    this.cueSfx("sfx-deploy", 0.5);
    this.sendNextShip();
  }

  private hasLastShip(): boolean {
    const { state, lastShip } = this;
    return state !== null && lastShip !== null && ownFleet(this, state).length > lastShip;
  }

  /**
   * The referee accepts one ship at a time, so the next one is sent when the previous one has been
   * confirmed.
   */
  private sendNextShip(): void {
    const { state, isSending } = this;
    if (!state || this.pending || !this.hasLastShip()) return;
    // Ships are deployed in the order of their ids, so the number of deployed ships is also the id
    // of the next one.
    const next = ownFleet(this, state).length;
    const ship = isArranging(this, state) && this.staging.staged.find(({ id }) => id === next);
    // After the last ship, or when the turn has passed, no ship is found. Both fields are then
    // reset and the series ends.
    this.isSending = !!ship;
    this.lastShip = ship ? next : null;
    if (ship) {
      const { row, col, dir } = ship;
      this.send({ type: "deploy", ship: next, row, col, dir });
    }
    if (this.isSending !== isSending) this.repaint();
  }

  /** Removes the ships that the referee has accepted, or the whole layout when the phase ends. */
  private keepStaging(state: FleetState, isRestart: boolean): void {
    // A new match also starts in the placement phase, so the phase alone wouldn't clear the old
    // layout.
    if (state.phase !== "deploy" || isRestart) {
      this.staging = emptyStaging();
      this.isSending = false;
      this.lastShip = null;
    } else this.staging = keepStaged(this.staging, ownFleet(this, state));
  }

  // Sounds and notices

  /** Announces a move. For a shot, waits until it has landed. */
  private announceMove(state: FleetState, before: FleetState | null): void {
    const { phase, lastShot, turn } = state;
    if (phase === "deploy") {
      // During a series `isSending` is still true here, because `sendNextShip` runs later. The
      // player hears one sound for the whole fleet, from `sendFleet`, and not one for each ship.
      if (!this.isSending) this.cueSfx("sfx-deploy", 0.32);
    } else if (!lastShot) {
      this.cueSfx("sfx-ready", 0.5);
      this.scene?.sweepSea();
    } else {
      // The shot fell in the sea that isn't on the big board, so the small one has to draw
      // attention to it.
      if (seaOf(lastShot.target, viewerOf(this, state)) !== this.sea) flashMini(this);
      this.announceShot(state, turn !== before?.turn);
    }
  }

  private async announceShot(state: FleetState, hasPassed: boolean): Promise<void> {
    if (!(await this.scene?.whenSettled())) return;
    const { lastShot, turn, moveSeq } = state;
    if (lastShot!.sunk) this.announceSinking(state);
    // A sinking is announced even if a newer state has come during the wait, but the sound for the
    // player's turn would then be out of date.
    const isCurrent = this.state?.moveSeq === moveSeq;
    if (hasPassed && isCurrent && turn !== null && this.controls(turn))
      this.cueSfx("sfx-ping", 0.45);
  }

  private announceSinking({ lastShot }: FleetState): void {
    const { player, sunk } = lastShot!;
    const own = this.actingSeat();
    // Spectators have no seat, so their text names the player who fired.
    const key = own === null ? "ui.sankBy" : own === player ? "ui.youSank" : "ui.theySank";
    const facts = { n: this.fmt()(sunk!), name: this.isolatedName(player) };
    this.host?.haptic(own === player ? "success" : "medium");
    this.showNotice(this.text(key, facts), "ship", "sink");
  }
}
