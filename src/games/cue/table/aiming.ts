import type { GameMove } from "@/runtime/rules/state";
import { AIM_COUNT, aimVector } from "../../rolling/aim";
import type { Strike } from "../strike";
import { aimOf, type BallPosition, type CueTableSpec, PLACE_STEP } from "../tablePhysics";
import { nearestPocket } from "./aimGuide";
import type { CueState } from "./cueState";
import { clampNumber, type Place } from "./units";

export interface AimingRules<State extends CueState> {
  table: CueTableSpec;
  /** Where the cue ball first appears when it can be placed. */
  initial: Place;
  initialPower?(state: State): number;
  /** One of several good opening shots, selected by `number`. */
  opening?(state: State, number: number): OpeningSuggestion | null;
  bounds(state: State): PlacementBounds;
  canPlace(state: State, x: number, y: number): boolean;
  snap(state: State, x: number, y: number): Place | null;
  /** The ball for which the player must call a pocket. */
  calledBall?(state: State): number | null;
  initialAim?(state: State, from: Place): number | null;
  /** Returns null until everything that must be called is. */
  shot(state: State, strike: Strike, pocket: number | null): GameMove | null;
}

export interface OpeningSuggestion {
  aim?: number;
  power?: number;
  spot?: Place;
}

export interface PlacementBounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export interface Aiming<State extends CueState> {
  readonly rules: AimingRules<State>;
  state: State | null;
  strike: Strike;
  /** Where the cue ball will be placed. */
  marker: Place | null;
  /** The called pocket, and whether the player chose it. */
  pocket: number | null;
  isPocketChosen: boolean;
  /** Once the player has aimed, moving the cue ball doesn't change the aim. */
  isAimed: boolean;
}

export const DEFAULT_POWER = 45;
const EDGE = 8;

export const createAiming = <State extends CueState>(rules: AimingRules<State>): Aiming<State> => ({
  rules,
  state: null,
  strike: { aim: 0, power: DEFAULT_POWER, follow: 0, side: 0 },
  marker: null,
  pocket: null,
  isPocketChosen: false,
  isAimed: false,
});

/** Resets everything for a new position. `number` selects the opening shot. */
export function aimAnew<State extends CueState>(
  aiming: Aiming<State>,
  state: State,
  number: number | null,
): void {
  const { rules } = aiming;
  aiming.state = state;
  aiming.isAimed = false;
  aiming.isPocketChosen = false;
  aiming.marker = null;
  const opening = number === null ? null : rules.opening?.(state, number + state.moveSeq);
  if (state.phase === "place") aiming.marker = firstPlace(rules, state, opening?.spot);
  const from = originOf(aiming);
  const aim = opening?.aim ?? (from && rules.initialAim?.(state, from));
  aiming.strike = {
    aim: aim ?? (from ? nearestAim(state, from) : 0),
    power: opening?.power ?? rules.initialPower?.(state) ?? DEFAULT_POWER,
    follow: 0,
    side: 0,
  };
  const called = state.balls.find(([id]) => id === calledBall(aiming));
  aiming.pocket = called ? nearestPocket(rules.table, [called[1], called[2]]) : null;
}

function firstPlace<State extends CueState>(
  { initial, snap }: AimingRules<State>,
  state: State,
  spot: Place | undefined,
): Place | null {
  const lying = spot ? null : whiteOf(state);
  const near = lying && snap(state, ...lying);
  // The ball usually rests between two grid places.
  const isAllowed = near && Math.hypot(near[0] - lying[0], near[1] - lying[1]) <= 2 * PLACE_STEP;
  return isAllowed ? near : snap(state, ...(spot ?? initial));
}

/** Aims at the nearest ball that may be hit first. */
export function nearestAim({ balls, targets }: CueState, [x, y]: Place): number {
  const ways = balls
    .filter(([id]) => id !== 0 && (targets.length === 0 || targets.includes(id)))
    .map(([, ballX, ballY]) => ({ dx: ballX - x, dy: ballY - y }));
  const way = (each: { dx: number; dy: number }) => Math.hypot(each.dx, each.dy);
  const [first, ...others] = ways;
  if (!first) return 0;
  const nearest = others.reduce((near, other) => (way(other) < way(near) ? other : near), first);
  return aimOf(nearest.dx, nearest.dy);
}

function whiteOf({ balls }: { balls: readonly BallPosition[] }): Place | null {
  const white = balls.find(([id]) => id === 0);
  return white ? [white[1], white[2]] : null;
}

export function originOf<State extends CueState>({ state, marker }: Aiming<State>): Place | null {
  if (!state) return null;
  return state.phase === "place" ? marker : whiteOf(state);
}

export const calledBall = <State extends CueState>({ state, rules }: Aiming<State>) =>
  (state && rules.calledBall?.(state)) ?? null;

export const calledPocket = <State extends CueState>(aiming: Aiming<State>) =>
  calledBall(aiming) === null ? null : aiming.pocket;

export function canPlaceHere<State extends CueState>({ state, marker, rules }: Aiming<State>) {
  return state?.phase === "place" && marker !== null && rules.canPlace(state, ...marker);
}

export function setAim<State extends CueState>(aiming: Aiming<State>, aim: number): void {
  aiming.strike.aim = ((aim % AIM_COUNT) + AIM_COUNT) % AIM_COUNT;
}

/** Returns whether the cue ball moved. */
export function setPlacement<State extends CueState>(
  aiming: Aiming<State>,
  x: number,
  y: number,
): boolean {
  const { state, marker, rules, isAimed } = aiming;
  const place = state?.phase === "place" ? rules.snap(state, x, y) : null;
  if (!state || !place || (marker?.[0] === place[0] && marker[1] === place[1])) return false;
  aiming.marker = place;
  const aim = isAimed ? null : rules.initialAim?.(state, place);
  if (typeof aim === "number") setAim(aiming, aim);
  return true;
}

/**
 * The moves for this strike: first the placement, if any, then the shot. Null if it isn't allowed
 * yet.
 */
export function shotOf<State extends CueState>(
  aiming: Aiming<State>,
  power: number,
): { place: Place | null; shot: GameMove } | null {
  const { state, strike, marker, rules } = aiming;
  if (!state || !["place", "break", "play"].includes(state.phase)) return null;
  if (state.phase === "place" && !canPlaceHere(aiming)) return null;
  const pocket = calledPocket(aiming);
  if (calledBall(aiming) !== null && pocket === null) return null;
  const played = { ...strike, power: clampNumber(Math.round(power), 1, 100) };
  const shot = rules.shot(state, played, pocket);
  return shot && { place: state.phase === "place" ? marker : null, shot };
}

/** Keeps the tip on the ball's face: the value that was just set wins, the other one is reduced. */
export function setTip({ strike }: { strike: Strike }, tip: { follow?: number; side?: number }) {
  const whole = (value: number, edge: number) => clampNumber(Math.round(value), -edge, edge) + 0;
  if (tip.follow === undefined) {
    strike.side = whole(tip.side ?? strike.side, EDGE);
    strike.follow = whole(strike.follow, room(strike.side));
  } else {
    strike.follow = whole(tip.follow, EDGE);
    strike.side = whole(tip.side ?? strike.side, room(strike.follow));
  }
}

const room = (other: number) => Math.floor(Math.sqrt(EDGE ** 2 - other ** 2));

/** Degrees clockwise from straight up the table. */
export function bearing(aim: number): number {
  const [dx, dy] = aimVector(aim);
  return ((Math.atan2(dx, -dy) * 180) / Math.PI + 360) % 360;
}

/** `steps` may be a fraction of the smallest step. */
export function fineTurn(aim: number, steps: number): number {
  const [dx, dy] = aimVector(aim);
  const angle = Math.atan2(dy, dx) + (steps * 2 * Math.PI) / AIM_COUNT;
  return aimOf(Math.cos(angle), Math.sin(angle));
}

// Search rings around the wanted place: 60 grid steps are 6000 table units.
const MAX_RINGS = 60;

/** The grid place nearest to a point for which `test` returns true. */
export function snapToGrid(
  x: number,
  y: number,
  { minX, maxX, minY, maxY }: PlacementBounds,
  test: (x: number, y: number) => boolean,
): Place | null {
  const toGrid = (at: number) => Math.round(at / PLACE_STEP) * PLACE_STEP;
  const baseX = clampNumber(toGrid(x), minX, maxX);
  const baseY = clampNumber(toGrid(y), minY, maxY);
  for (let ring = 0; ring <= MAX_RINGS; ring += 1) {
    let best: Place | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (let along = -ring; along <= ring; along += 1) {
      for (const [columns, rows] of [
        [along, -ring],
        [along, ring],
        [-ring, along],
        [ring, along],
      ] as const) {
        const place: Place = [baseX + columns * PLACE_STEP, baseY + rows * PLACE_STEP];
        const way = Math.hypot(place[0] - x, place[1] - y);
        if (way >= least || !test(...place)) continue;
        least = way;
        best = place;
      }
    }
    if (best) return best;
  }
  return null;
}
