import type { GameMove } from "@/runtime/rules/state";
import { AIM_COUNT, aimVector } from "../../rolling/aim";
import { aimOf, type BallPosition, type CueTableSpec, PLACE_STEP } from "../approach";
import type { Strike } from "../strike";
import { nearestPocket } from "./aimGuide";
import type { CueState } from "./cueState";
import { clampNumber, type Place } from "./units";

/** What a game lets its players do with the white. */
export interface AimingRules<State extends CueState> {
  table: CueTableSpec;
  /** Where the white is offered when it is in hand. */
  initial: Place;
  initialPower?(state: State): number;
  /** A good way to begin, one of many by its number. */
  opening?(state: State, number: number): OpeningSuggestion | null;
  bounds(state: State): PlacementBounds;
  canPlace(state: State, x: number, y: number): boolean;
  /** The nearest place that is allowed. */
  snap(state: State, x: number, y: number): Place | null;
  /** The ball for which a pocket is to be named. */
  calledBall?(state: State): number | null;
  initialAim?(state: State, from: Place): number | null;
  /** Null while something is still to be named. */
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

/** A strike as it is being set up. */
export interface Aiming<State extends CueState> {
  readonly rules: AimingRules<State>;
  state: State | null;
  strike: Strike;
  /** Where the white would be put. */
  marker: Place | null;
  /** The named pocket, and whether the player named it. */
  pocket: number | null;
  isPocketChosen: boolean;
  /** The player has aimed: moving the white leaves the aim alone. */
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

/** Begins anew at a new position; `number` picks one of the openings. */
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
  // Balls rest between the places of the grid.
  const isAllowed = near && Math.hypot(near[0] - lying[0], near[1] - lying[1]) <= 2 * PLACE_STEP;
  return isAllowed ? near : snap(state, ...(spot ?? initial));
}

/** Straight at the nearest ball that may be met first. */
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

/** Where the white will be struck. */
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

/** Whether the white moved. */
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

/** What the strike sends: where the white goes first, and the shot. Null while it can't be played. */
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

/** The tip stays on the face of the white: the other way gives in. */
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

/** Degrees from straight up the table, clockwise. */
export function bearing(aim: number): number {
  const [dx, dy] = aimVector(aim);
  return ((Math.atan2(dx, -dy) * 180) / Math.PI + 360) % 360;
}

/** An aim turned by so many of its smallest steps; they may be parts of one. */
export function fineTurn(aim: number, steps: number): number {
  const [dx, dy] = aimVector(aim);
  const angle = Math.atan2(dy, dx) + (steps * 2 * Math.PI) / AIM_COUNT;
  return aimOf(Math.cos(angle), Math.sin(angle));
}

// Rings around the wanted place, for 6000 units in all directions.
const MOST_RINGS = 60;

/** The place on the grid that is nearest to a point and passes the test. */
export function snapToGrid(
  x: number,
  y: number,
  { minX, maxX, minY, maxY }: PlacementBounds,
  test: (x: number, y: number) => boolean,
): Place | null {
  const toGrid = (at: number) => Math.round(at / PLACE_STEP) * PLACE_STEP;
  const baseX = clampNumber(toGrid(x), minX, maxX);
  const baseY = clampNumber(toGrid(y), minY, maxY);
  for (let ring = 0; ring <= MOST_RINGS; ring += 1) {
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
