import { aimVector } from "../../rolling/aim";
import {
  applyFriction,
  type Bodies,
  createBodies,
  FINE,
  PARTS,
  reachTime,
} from "../../rolling/bodies";
import { createMeetings, findMeetings, NEVER } from "../../rolling/meetings";
import {
  type BallPosition,
  bounceOffCushion,
  type CueTableSpec,
  FRICTION,
  launchBall,
  sweepBody,
  sweepTable,
} from "../tablePhysics";
import { type Place, unitVector } from "./units";

/** What a strike does up to the cue ball's first contact. Places are in table units. */
export interface AimGuide {
  /** Where the cue ball is at its first contact, or where it stops. */
  end: Place;
  hit: GuideHit | null;
  /** The cue ball's direction after it bounces off a cushion. */
  bounce: Place | null;
  /** The cue ball stops before it hits anything. */
  short: boolean;
}

export interface GuideHit {
  id: number;
  /** Whether the rules allow this ball to be hit first. */
  legal: boolean;
  object: Place;
  /** The directions of both balls after the contact. `cueDir` is null if the cue ball stops. */
  objectDir: Place;
  cueDir: Place | null;
  /** The pocket that the ball rolls towards. */
  pocket: number | null;
}

export interface GuideOptions {
  /** Without it, the line continues until it hits something. */
  power?: number;
  side?: number;
  /**
   * Ends the line where the cue ball stops. Otherwise the line continues until it hits something.
   */
  limitToPower?: boolean;
  /** Replaces `targets` for rules that consider all balls hit at the same moment. */
  allowsFirst?(ids: readonly number[]): boolean;
}

interface Approach {
  end: Place;
  incoming: Place;
  contacts: readonly BallPosition[];
  bounce: Place | null;
  stopped: boolean;
}

/** A pocket counts as ahead within 20° of the ball's direction. */
const AHEAD = Math.cos((20 * Math.PI) / 180);
/** If the cue ball keeps less than this share of its speed, it counts as stopped. */
const DEAD = 0.02;
const MAX_SUBSTEPS = 3600;
/** Balls whose distances differ by less are hit at the same moment. */
const SAME = 1e-7;

/**
 * Predicts a strike with the same arithmetic and rounding as the simulation, so that the line and
 * the shot always agree. `targets` are the balls that may be hit first; an empty list allows any.
 */
export function aimGuide(
  table: CueTableSpec,
  balls: readonly BallPosition[],
  cue: Place,
  aim: number,
  targets: readonly number[],
  { power, side = 0, limitToPower = false, allowsFirst }: GuideOptions = {},
): AimGuide {
  // The same order as in `simulateStrike`.
  const objects = balls
    .filter(([id]) => id !== 0)
    .sort((one, other) => other[2] - one[2] || one[1] - other[1]);
  const traced = power === undefined ? null : traceCueBall(table, objects, cue, aim, power, side);
  const isUsable = traced && (!traced.stopped || limitToPower);
  const { end, incoming, contacts, bounce, stopped } = isUsable
    ? traced
    : projectAim(table, objects, cue, aim, side);
  const [first] = contacts;
  if (!first) return { end, hit: null, bounce, short: stopped };

  const [id, x, y] = first;
  const objectDir = unitVector([x - end[0], y - end[1]]);
  const handed = incoming[0] * objectDir[0] + incoming[1] * objectDir[1];
  const left: Place = [incoming[0] - handed * objectDir[0], incoming[1] - handed * objectDir[1]];
  const legal = allowsFirst
    ? allowsFirst(contacts.map(([each]) => each))
    : targets.length === 0 || targets.includes(id);
  return {
    end,
    hit: {
      id,
      legal,
      object: [x, y],
      objectDir,
      cueDir: Math.hypot(...left) < DEAD ? null : unitVector(left),
      pocket: pocketAhead(table, [x, y], objectDir),
    },
    bounce: null,
    short: false,
  };
}

/** Simulates only the cue ball, as `simulateStrike` does, until it hits something. */
function traceCueBall(
  table: CueTableSpec,
  objects: readonly BallPosition[],
  [cueX, cueY]: Place,
  aim: number,
  power: number,
  side: number,
): Approach {
  const { radius } = table;
  const places = [[0, cueX, cueY] as const, ...objects].map(([, x, y]) => ({ x, y, radius }));
  const bodies = createBodies(places);
  const { x, y, vx, vy } = bodies;
  const order = places.map((_, body) => body);
  const met = createMeetings(bodies);
  launchBall(bodies, 0, aim, power);
  for (let now = 1; now <= MAX_SUBSTEPS; now += 1) {
    x[0]! += vx[0]!;
    y[0]! += vy[0]!;
    const earliest = findMeetings(met, bodies, order, now, PARTS, NEVER, NEVER);
    const pairBack = earliest < 0 ? NEVER : met.back[earliest]!;
    const edge = sweepBody(table, bodies, 0, PARTS);
    if (edge || earliest >= 0) {
      const back = Math.max(pairBack, edge?.back ?? NEVER);
      const isEdge = edge?.back === back;
      const end: Place = [placeBefore(x[0]!, vx[0]!, back), placeBefore(y[0]!, vy[0]!, back)];
      const incoming = unitVector([vx[0]!, vy[0]!]);
      const contacts = isEdge
        ? []
        : objects.filter((_, index) => {
            const pair = met.right.indexOf(index + 1);
            return pair >= 0 && pair < met.count && met.back[pair] === back;
          });
      const bounce = isEdge && edge.pocket === null ? bounced(bodies, edge, side) : null;
      return { end, incoming, contacts, bounce, stopped: false };
    }
    if (!applyFriction(bodies, 0, FRICTION)) break;
  }
  const end: Place = [x[0]! / FINE, y[0]! / FINE];
  return { end, incoming: unitVector(aimVector(aim)), contacts: [], bounce: null, stopped: true };
}

const placeBefore = (at: number, speed: number, back: number) =>
  (at - Math.trunc((speed * back) / PARTS)) / FINE;

function bounced(bodies: Bodies, { nx, ny }: { nx: number; ny: number }, side: number): Place {
  bounceOffCushion(bodies, 0, nx, ny, side);
  return unitVector([bodies.vx[0]!, bodies.vy[0]!]);
}

/** Extends the aim in a straight line to the first ball, cushion or pocket. */
function projectAim(
  table: CueTableSpec,
  objects: readonly BallPosition[],
  [cueX, cueY]: Place,
  aim: number,
  side: number,
): Approach {
  const incoming = unitVector(aimVector(aim));
  const [dx, dy] = incoming;
  const span = Math.hypot(table.width, table.height) + 4 * table.radius;
  const edge = sweepTable(table, cueX, cueY, dx, dy, span);
  const limit = edge?.at ?? Number.POSITIVE_INFINITY;
  let best = limit;
  let contacts: BallPosition[] = [];
  for (const ball of objects) {
    const way = reachTime(ball[1] - cueX, ball[2] - cueY, dx, dy, 2 * table.radius);
    if (way >= limit || way > best + SAME) continue;
    if (way < best - SAME) contacts = [];
    best = Math.min(best, way);
    contacts.push(ball);
  }
  const way = best === Number.POSITIVE_INFINITY ? 0 : best;
  let bounce: Place | null = null;
  if (contacts.length === 0 && edge?.pocket === null) {
    const bodies = createBodies([{ x: 0, y: 0, radius: table.radius }]);
    bodies.vx[0] = dx * 65536;
    bodies.vy[0] = dy * 65536;
    bounce = bounced(bodies, edge, side);
  }
  return { end: [cueX + way * dx, cueY + way * dy], incoming, contacts, bounce, stopped: false };
}

/** The pocket closest to the ball's direction, or null if none is ahead. */
export function pocketAhead({ pockets }: CueTableSpec, [x, y]: Place, dir: Place): number | null {
  let best = AHEAD;
  let found: number | null = null;
  for (const [index, [pocketX, pocketY]] of pockets.entries()) {
    const [dx, dy] = unitVector([pocketX - x, pocketY - y]);
    const ahead = dx * dir[0] + dy * dir[1];
    if (ahead <= best) continue;
    best = ahead;
    found = index;
  }
  return found;
}

export function nearestPocket({ pockets }: CueTableSpec, [x, y]: Place): number {
  const ways = pockets.map(([pocketX, pocketY]) => Math.hypot(pocketX - x, pocketY - y));
  return ways.indexOf(Math.min(...ways));
}
