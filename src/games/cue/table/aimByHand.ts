import type { Engine } from "@/runtime/engine/engine";
import { pointerTravel } from "@/runtime/scene/pointerTravel";
import { bindTableDrag, type TablePoint } from "@/runtime/scene/tableDrag";
import { aimVector } from "../../rolling/aim";
import { aimOf, type BallPosition } from "../tablePhysics";
import { onBoard } from "./aids";
import type { TableLook } from "./look";
import { boardHeightPx, boardWidthPx, clampNumber, type Place, UNITS_PER_PX } from "./units";
import type { TableView } from "./view";

/** Callbacks for input on the table. Places are in table units. */
export interface TableCallbacks {
  inputBlocked(): boolean;
  aim(aim: number): void;
  place(x: number, y: number): void;
  pocket(index: number): void;
  nominate(id: number): void;
}

export interface HandAiming {
  /** Where the aiming finger is, for the magnifier. Null until it is clearly a drag. */
  finger(): Place | null;
  /** Ends the press without any callback. */
  drop(): void;
}

/** A press that turns the aim around the cue ball. Angles are in radians. */
interface AimPress {
  kind: "aim";
  onCanvas: boolean;
  start: number;
  angle: number;
  /** The finger's last angle as seen from the cue ball, and its last position. */
  last: number;
  at: Place;
  dragged: boolean;
  pocket: number | null;
  began: number;
  samples: { time: number; at: Place; aim: number }[];
}

interface BallPress {
  kind: "ball";
  origin: Place;
  dragged: boolean;
  pocket: number | null;
}

// Distances are in screen pixels.
const TAP_PX = 10;
const SLOW_DRAG = { px: 4, ms: 120 };
const POCKET_PX = 26;
const BALL_PX = 30;
const NOMINATE_PX = 22;
/** Closer to the cue ball than this, the finger's angle is too unsteady to use. */
const DEAD_PX = 22;
const STEP_PX = 0.75;
/**
 * From this distance on, the aim turns as far as the finger does. Closer to the cue ball it turns
 * less.
 */
const FULL_GAIN_PX = 110;
const MIN_GAIN = 0.4;
/**
 * Fingers slip a little when they are lifted. If the last movement was that small, the aim from
 * `ms` earlier is restored.
 */
const LIFT = { ms: 60, px: 2.5 };
const MAX_SAMPLES = 16;

export function aimByHand(
  scene: Engine.Scene,
  { table }: TableLook,
  callbacks: TableCallbacks,
  shown: () => { view: TableView; balls: readonly BallPosition[]; isRolling: boolean },
): HandAiming {
  let press: AimPress | BallPress | null = null;

  const between = ([x, y]: Place, [downX, downY]: Place) =>
    pointerTravel(scene, { x, y, downX, downY }).distance;
  const cueAt = () => onBoard(shown().view.cue!);
  const angleFrom = ([x, y]: Place, [fromX, fromY]: Place) => Math.atan2(y - fromY, x - fromX);

  bindTableDrag(scene, { down, move, up, cancel });
  return {
    finger() {
      if (press?.kind !== "aim" || !press.dragged) return null;
      return performance.now() - press.began >= SLOW_DRAG.ms ? press.at : null;
    },
    drop() {
      press = null;
    },
  };

  function down({ x, y, time }: TablePoint, onCanvas: boolean): boolean {
    const { view, isRolling } = shown();
    if (isRolling || view.mode === "watch" || !view.cue || callbacks.inputBlocked()) return false;
    const at: Place = [x, y];
    const cue = cueAt();
    const toCue = between(at, cue);
    const isPlacing = view.mode === "place";
    const reach = isPlacing ? Math.min(POCKET_PX, toCue) : POCKET_PX;
    const pocket = onCanvas && view.callPockets ? pocketNear(at, reach) : null;
    if (onCanvas && isPlacing && toCue <= BALL_PX) {
      press = { kind: "ball", origin: view.cue, dragged: false, pocket };
      return true;
    }
    const [dx, dy] = aimVector(view.aim);
    press = {
      kind: "aim",
      onCanvas,
      start: view.aim,
      angle: Math.atan2(dy, dx),
      last: angleFrom(at, cue),
      at,
      dragged: false,
      pocket,
      began: time,
      samples: [{ time, at, aim: view.aim }],
    };
    return true;
  }

  function move(point: TablePoint): void {
    if (!press || isStopped(point)) return;
    if (press.kind === "ball") dragBall(press, point);
    else dragAim(press, point);
  }

  function up(point: TablePoint): void {
    if (!press || isStopped(point)) return;
    const ended = press;
    if (ended.kind === "ball") {
      dragBall(ended, point);
      press = null;
      if (!ended.dragged && ended.pocket !== null) callbacks.pocket(ended.pocket);
      return;
    }
    press = null;
    if (ended.dragged) steady(ended, point);
    else if (ended.onCanvas && isOnBoard(point)) tap(ended, [point.x, point.y]);
  }

  /** Cancels the press if input is blocked or if the cue ball was dragged off the board. */
  function isStopped(point: TablePoint): boolean {
    const isLost = callbacks.inputBlocked() || (press?.kind === "ball" && !isOnBoard(point));
    if (isLost) cancel();
    return isLost;
  }

  function cancel(): void {
    const ended = press;
    press = null;
    if (!ended?.dragged) return;
    if (ended.kind === "ball") callbacks.place(...ended.origin);
    else callbacks.aim(ended.start);
  }

  function dragBall(held: BallPress, point: TablePoint): void {
    held.dragged ||= pointerTravel(scene, point).distance > TAP_PX;
    if (!held.dragged) return;
    const [x, y] = held.origin;
    callbacks.place(
      x + (point.x - point.downX) * UNITS_PER_PX,
      y + (point.y - point.downY) * UNITS_PER_PX,
    );
  }

  function dragAim(held: AimPress, point: TablePoint): void {
    const { time } = point;
    const travelled = pointerTravel(scene, point).distance;
    const isSlow = travelled > SLOW_DRAG.px && time - held.began >= SLOW_DRAG.ms;
    held.dragged ||= travelled > TAP_PX || isSlow;
    if (!held.dragged) return;
    const at: Place = [point.x, point.y];
    const cue = cueAt();
    const toCue = between(at, cue);
    const angle = angleFrom(at, cue);
    if (toCue >= DEAD_PX) {
      if (between(at, held.at) < STEP_PX) return;
      const turned = Math.atan2(Math.sin(angle - held.last), Math.cos(angle - held.last));
      held.angle += turned * clampNumber(toCue / FULL_GAIN_PX, MIN_GAIN, 1);
    }
    held.last = angle;
    held.at = at;
    const aim = aimOf(Math.cos(held.angle), Math.sin(held.angle));
    held.samples = [...held.samples.slice(1 - MAX_SAMPLES), { time, at, aim }];
    if (aim !== shown().view.aim) callbacks.aim(aim);
  }

  function steady({ samples }: AimPress, { x, y, time: lifted }: TablePoint): void {
    const meant = samples.findLast(({ time }) => time <= lifted - LIFT.ms);
    const isWobble = meant && between([x, y], meant.at) < LIFT.px;
    // Called even if the aim is unchanged, because the magnifier has to disappear.
    callbacks.aim(isWobble ? meant.aim : shown().view.aim);
  }

  function tap({ pocket }: AimPress, at: Place): void {
    const { view, balls } = shown();
    if (pocket !== null) {
      callbacks.pocket(pocket);
      return;
    }
    const named = ballNear(at, view, balls);
    if (named !== null) {
      callbacks.nominate(named);
      return;
    }
    const [x, y] = cueAt();
    const [dx, dy] = [at[0] - x, at[1] - y];
    if (Math.hypot(dx, dy) <= (2 * table.radius) / UNITS_PER_PX) return;
    const aim = aimOf(dx, dy);
    if (aim !== view.aim) callbacks.aim(aim);
  }

  /** The nearest ball under the finger that can be nominated. Null if it already is. */
  function ballNear(
    at: Place,
    { nominations = [], nominated }: TableView,
    balls: readonly BallPosition[],
  ): number | null {
    const near = balls
      .filter(([id]) => nominations.includes(id))
      .map(([id, x, y]) => ({ id, way: between(at, onBoard([x, y])) }))
      .filter(({ way }) => way < NOMINATE_PX)
      .sort((one, other) => one.way - other.way)[0];
    return near && near.id !== nominated ? near.id : null;
  }

  function pocketNear(at: Place, reach: number): number | null {
    const ways = table.pockets.map((pocket) => between(at, onBoard(pocket)));
    const least = Math.min(...ways);
    return least <= reach ? ways.indexOf(least) : null;
  }

  function isOnBoard({ x, y }: TablePoint): boolean {
    return x >= 0 && y >= 0 && x <= boardWidthPx(table) && y <= boardHeightPx(table);
  }
}
