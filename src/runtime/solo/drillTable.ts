/*
 * Builds a subclass of a game's table that puts the drill menu in the dock and celebrates
 * successes. A choice in the menu goes out through `play` as a `practice` move. `handleState`
 * passes every state to the menu but holds its result back while the board moves; `onBoardRest`
 * then reveals it. `isSuccess` carries a new success from the first handler to the second.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { GameEvent, ShellConfig, StateMeta } from "../contract";
import type { GameMove, GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { burstAll } from "../scene/burst";
import type { BaseGameModule } from "../table/baseGameModule";
import { GAME_COLORS, hexColorToInt } from "../tokens";
import { addDrillMenu, type DrillMenu, type DrillRun, withPracticeDock } from "./drillMenu";

/** The members of a game's own table that drills extend. */
interface OwnTable extends BaseGameModule {
  scene: BoardScene | null;
  shellConfig(): ShellConfig;
  createGame(parent: HTMLElement): Engine.Game;
  handleState(state: GameState, meta: StateMeta): void;
  handleEvent(event: GameEvent): void;
  onBoardRest(): void;
  play(move: GameMove): boolean;
}

const SPARKS = [GAME_COLORS.action, GAME_COLORS.brass, GAME_COLORS.textHi].map(hexColorToInt);

/**
 * Extends a game's own table with drills, which are chosen in its dock:
 *
 *     export class PoolDrillModule extends drillTable(PoolModule, DRILLS) { … }
 */
export function drillTable<Table extends BaseGameModule, Drill extends string>(
  Own: new () => Table,
  drills: readonly Drill[],
): new () => Table {
  // TypeScript can't extend a class whose instance type is a type parameter, hence this cast and
  // the one at the return.
  class DrillTable extends (Own as unknown as new () => OwnTable) {
    private menu: DrillMenu<Drill> | null = null;
    /** The attempt has just succeeded. This is celebrated after its animation. */
    private isSuccess = false;

    override shellConfig(): ShellConfig {
      return withPracticeDock(super.shellConfig());
    }

    override afterLayout(): void {
      super.afterLayout();
      this.menu = addDrillMenu(this, drills, (drill) => this.play({ type: "practice", drill }));
    }

    override handleState(state: GameState & Partial<DrillRun<Drill>>, meta: StateMeta): void {
      const before = this.state as (GameState & Partial<DrillRun<Drill>>) | null;
      // Compares with the state before this one, so it must run before `super.handleState`. A
      // first state that is already a success has no predecessor and isn't celebrated.
      this.isSuccess = before?.feedback === "ready" && state.feedback === "success";
      super.handleState(state, meta);
      this.menu?.update(state as GameState & DrillRun<Drill>, !this.isMoving());
    }

    override onBoardRest(): void {
      super.onBoardRest();
      if (this.state) this.menu?.update(this.state as GameState & DrillRun<Drill>);
      if (!this.isSuccess || !this.scene) return;
      // Cleared before the burst, so that the next rest doesn't celebrate the same attempt again.
      this.isSuccess = false;
      const { boardWidth: width, boardHeight: height } = this.cfg;
      const places = [0.3, 0.5, 0.7].map((x, index) => ({
        x: width * x,
        y: height * (index === 1 ? 0.36 : 0.44),
        colors: SPARKS,
      }));
      void burstAll(this.scene, places, {
        depth: 100,
        reach: width / 3,
        ms: 1100,
        size: width / 24,
        fall: 90,
      });
      this.cueSfx("sfx-win", 0.4);
    }

    override handleClick(target: Element): void {
      // Also falls through to the game's own handling while `menu` is still null.
      if (!this.menu?.click(target)) super.handleClick(target);
    }
  }
  return DrillTable as unknown as new () => Table;
}
