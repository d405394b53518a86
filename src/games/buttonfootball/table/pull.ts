import type { Engine } from "@/runtime/engine/engine";
import { pointerTravel } from "@/runtime/scene/pointerTravel";
import { bindTableDrag, type TableDragHandlers, type TablePoint } from "@/runtime/scene/tableDrag";
import {
  BALL,
  CORNER_CUT,
  PITCH_LENGTH,
  PITCH_WIDTH,
  type PitchLayout,
  type Point,
} from "../pitch";
import { BALL_PX, DISC_PX } from "./painting";
import { fromBoard, pullPower, screenHeading, toBoard } from "./view";

/** A planned flick. `body` is the index among all pieces of the pitch. */
export interface FlickPlan {
  body: number;
  aim: number;
  power: number;
}

export interface PullField {
  layout: PitchLayout;
  isTurned: boolean;
  flickable: readonly number[];
  selected: number | null;
  /** The fine aim is open, so taps set the aim and pulls are ignored. */
  isFine: boolean;
}

export interface PullCallbacks {
  inputBlocked(): boolean;
  select(body: number): void;
  /**
   * Called when the pull changes, and with null when it ends. `plan` is null while releasing it
   * would cancel it.
   */
  pull(state: { plan: FlickPlan | null } | null): void;
  flick(plan: FlickPlan): void;
  /** Called when a pull was cancelled after it had aimed. */
  cancelled(): void;
  /** Called when the player tried to move something that can't be pulled now. */
  pulledInVain(): void;
  aimAt(body: number, heading: number): void;
  haptic(kind: "light" | "medium"): void;
}

export interface Press {
  body: number;
  /** Where the press began, if that wasn't on the disc. */
  origin: Point | null;
  plan: FlickPlan | null;
  /** The distance from the start: `dx` and `dy` in board pixels, `travel` in screen pixels. */
  dx: number;
  dy: number;
  travel: number;
  canPull: boolean;
  canTap: boolean;
  hasAimed: boolean;
  quarter: number;
}

export interface Pull extends Pick<TableDragHandlers, "down" | "move"> {
  held(): Press | null;
  /** Ends the press without a flick or a message. */
  drop(): void;
}

/** In screen pixels. Shorter pulls don't count, and longer ones don't add power. */
export const MIN_PULL_PX = 18;
export const MAX_PULL_PX = 96;
const TAP_PX = 10;
/** How far beside a disc a press still counts as on it. */
const SLACK_PX = 14;

/**
 * Lets the player pull a disc back against the direction of the flick. The pull begins on the disc,
 * or anywhere free if the disc is already selected. A tap elsewhere aims the selected disc there.
 */
export function bindPull(
  scene: Engine.Scene,
  field: () => PullField | null,
  callbacks: PullCallbacks,
  changed: () => void,
): Pull {
  let press: Press | null = null;

  function end(): Press | null {
    const ended = press;
    press = null;
    if (ended) {
      changed();
      callbacks.pull(null);
    }
    return ended;
  }

  function cancel(): void {
    if (end()?.hasAimed) callbacks.cancelled();
  }

  function down({ x, y }: TablePoint, onCanvas: boolean): boolean {
    const now = field();
    if (press || !now || callbacks.inputBlocked() || now.flickable.length === 0) return false;
    const isOnPitch = onCanvas && isInside(fromBoard(now.isTurned, [x, y]));
    if (!isOnPitch && now.isFine) return false;
    const met = isOnPitch ? bodyAt(now, [x, y], SLACK_PX * scene.scale.displayScale.x) : null;
    const own = met?.isOwn ? met.body : null;
    const body = own ?? now.selected;
    if (body === null || !now.flickable.includes(body)) {
      if (met) callbacks.pulledInVain();
      return false;
    }
    press = {
      body,
      origin: own === null ? [x, y] : null,
      plan: null,
      dx: 0,
      dy: 0,
      travel: 0,
      canPull: (met === null || met.isOwn) && !now.isFine,
      canTap: own === null && isOnPitch,
      hasAimed: false,
      quarter: 0,
    };
    // `select` also redraws the board.
    if (own !== null && own !== now.selected) callbacks.select(own);
    else changed();
    return true;
  }

  function move(point: TablePoint): void {
    const now = field();
    if (!press || !now) return;
    if (callbacks.inputBlocked()) {
      cancel();
      return;
    }
    const { distance: travel } = pointerTravel(scene, point);
    if (travel > TAP_PX) press.canTap = false;
    press.travel = travel;
    if (!press.canPull) return;
    const [dx, dy] = [point.x - point.downX, point.y - point.downY];
    Object.assign(press, { dx, dy });
    const [discX, discY] = toBoard(now.isTurned, now.layout[press.body]!);
    const isBack = travel < MIN_PULL_PX || Math.hypot(point.x - discX, point.y - discY) <= DISC_PX;
    press.plan = isBack
      ? null
      : {
          body: press.body,
          aim: screenHeading(now.isTurned, -dx, -dy),
          power: pullPower((travel - MIN_PULL_PX) / (MAX_PULL_PX - MIN_PULL_PX)),
        };
    if (press.plan) {
      press.hasAimed = true;
      const quarter = Math.floor(((press.plan.power - 1) * 4) / 99);
      if (quarter > press.quarter) callbacks.haptic(quarter === 4 ? "medium" : "light");
      press.quarter = quarter;
    }
    changed();
    callbacks.pull({ plan: press.plan });
  }

  function up({ downX, downY }: TablePoint): void {
    const now = field();
    const ended = end();
    if (!ended || !now) return;
    const { body, plan, canPull, canTap, hasAimed, travel } = ended;
    const isFree = !callbacks.inputBlocked() && now.flickable.includes(body);
    if (canTap && isFree) {
      const [discX, discY] = toBoard(now.isTurned, now.layout[body]!);
      callbacks.aimAt(body, screenHeading(now.isTurned, downX - discX, downY - discY));
    } else if (plan && isFree) {
      callbacks.flick(plan);
    } else if (hasAimed) {
      callbacks.cancelled();
    } else if (!canPull && isFree && travel >= MIN_PULL_PX) {
      callbacks.pulledInVain();
    }
  }

  bindTableDrag(scene, { down, move, up, cancel });
  return { down, move, held: () => press, drop: () => void end() };
}

function isInside([x, y]: Point): boolean {
  const [side, end] = [Math.min(x, PITCH_WIDTH - x), Math.min(y, PITCH_LENGTH - y)];
  return side >= 0 && end >= 0 && side + end >= CORNER_CUT;
}

/** The piece under the finger, or else the nearest disc within reach that can be flicked. */
function bodyAt(
  { layout, isTurned, flickable }: PullField,
  [x, y]: Point,
  slack: number,
): { body: number; isOwn: boolean } | null {
  let nearest = DISC_PX + slack;
  let own: number | null = null;
  for (const [body, place] of layout.entries()) {
    const [bodyX, bodyY] = toBoard(isTurned, place);
    const away = Math.hypot(x - bodyX, y - bodyY);
    if (!flickable.includes(body)) {
      if (away < (body === BALL ? BALL_PX : DISC_PX)) return { body, isOwn: false };
    } else if (away < nearest) {
      nearest = away;
      own = body;
    }
  }
  return own === null ? null : { body: own, isOwn: true };
}
