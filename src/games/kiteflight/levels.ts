/**
 * Courses. The kite climbs by itself: x runs across from 0 to 480, y is the height. Courses are
 * never mirrored for right-to-left. Positive wind forces push to the right.
 */

export const WORLD_WIDTH = 480;

export type KiteEnvironment = "courtyard" | "garden" | "sunset";

export interface KiteGate {
  x: number;
  y: number;
  width: number;
}

export interface KiteMarker {
  id: number;
  x: number;
  y: number;
}

export interface KiteObstacle {
  /** Lower left corner. */
  x: number;
  y: number;
  width: number;
  height: number;
  kind: "roof" | "tree" | "rock";
}

/** In seconds: the wind blows for the first `on` seconds of each `period`. */
export interface GustRhythm {
  period: number;
  on: number;
}

export interface WindZone {
  x: number;
  y: number;
  width: number;
  height: number;
  force: number;
  /** Omitted for steady wind. */
  gust?: GustRhythm;
}

export interface KiteLevel {
  /** 0 is the tutorial. */
  id: number;
  environment: KiteEnvironment;
  finish: number;
  /** In flight order. */
  gates: KiteGate[];
  markers: KiteMarker[];
  obstacles: KiteObstacle[];
  winds: WindZone[];
}

/**
 * Three environments of `GROUP` levels each, matching the rows of `KITE_GATE_POSITIONS`.
 */
export const LEVELS = 24;
/**
 * Levels per environment. More than three groups of rows would run past the end of `ENVIRONMENTS`
 * and `OBSTACLES`.
 */
const GROUP = 8;
export const GUST_RHYTHM: GustRhythm = { period: 5, on: 2.5 };
const STRONGEST_WIND = 90;

const ENVIRONMENTS = ["courtyard", "garden", "sunset"] as const;
const OBSTACLES = ["roof", "tree", "rock"] as const;

/** The x of each gate, by level. */
export const KITE_GATE_POSITIONS: readonly (readonly number[])[] = [
  [240, 210, 280, 230, 240],
  [180, 270, 200, 300, 230],
  [280, 170, 280, 190, 260],
  [160, 260, 330, 230, 170],
  [310, 220, 150, 270, 320],
  [180, 310, 200, 140, 280],
  [320, 180, 300, 160, 250],
  [150, 240, 330, 210, 300],
  [220, 320, 230, 140, 260],
  [310, 200, 140, 280, 190],
  [160, 270, 330, 190, 290],
  [330, 180, 290, 140, 250],
  [190, 320, 160, 280, 210],
  [290, 150, 240, 330, 180],
  [140, 290, 200, 320, 170],
  [320, 200, 140, 300, 240],
  [280, 150, 310, 200, 330],
  [170, 320, 210, 140, 280],
  [330, 190, 280, 150, 250],
  [150, 280, 330, 180, 300],
  [300, 140, 240, 320, 180],
  [180, 330, 150, 270, 210],
  [320, 160, 290, 190, 140],
  [140, 300, 180, 330, 240],
];

/**
 * Built once when the module loads, so the constants that `buildKiteLevel` and its helpers read
 * must be declared above this line.
 */
export const KITE_LEVELS: readonly KiteLevel[] = KITE_GATE_POSITIONS.map(buildKiteLevel);

export const KITE_TUTORIAL: KiteLevel = {
  id: 0,
  environment: "courtyard",
  finish: 1200,
  gates: [{ x: 240, y: 850, width: 330 }],
  markers: [{ id: 0, x: 240, y: 1020 }],
  obstacles: [],
  winds: [{ x: 100, y: 560, width: 280, height: 500, force: 22 }],
};

export function kiteLevel(id: number): KiteLevel {
  // Ids start at 1, the array at 0. An id outside the list gives level 1; so does 0, which means
  // the tutorial has to be taken from `KITE_TUTORIAL`.
  return KITE_LEVELS[id - 1] ?? KITE_LEVELS[0]!;
}

export function buildKiteLevel(positions: readonly number[], index: number): KiteLevel {
  const id = index + 1;
  // Index 17 is level 18: group 2 (sunset), step 1. The group sets the scenery and the kind of
  // difficulty, the step raises it within the group.
  const group = Math.floor(index / GROUP);
  const step = index % GROUP;
  // Comes first because finish, markers, obstacles and winds are all placed relative to the gates.
  // In level 1 they are at 620, 1340, 2060, 2780 and 3500, which puts the finish at 4020.
  const gates = buildGates(positions, index, group, step);
  return {
    id,
    environment: ENVIRONMENTS[group]!,
    finish: gates.at(-1)!.y + 520,
    gates,
    markers: gates.map((gate, k) => ({ id: k, ...markerPlace(gates, gate, k, id, group) })),
    obstacles: gates.flatMap((gate, k) =>
      k === 0 && id <= 2 ? [] : blocksBeside(gate, OBSTACLES[group]!),
    ),
    winds: gates.flatMap(({ y }, k) => {
      const kind = windKind(id, group, k);
      if (!kind) return [];
      const isEven = k % 2 === 0;
      // Level 18 gets 26 + 34 + 2 = 62. The highest value, in level 24, is 74, still below
      // `STRONGEST_WIND`.
      const strength = 26 + 17 * group + 2 * step;
      // Reaches from 320 below the gate to 230 above it. Normal gates are at least 720 apart, so
      // zones 550 high do not overlap.
      const zone = { x: isEven ? 80 : 100, y: y - 320, width: 300, height: 550 };
      const force = isEven ? strength : -strength;
      // Spreading `false` adds nothing, so steady zones have no `gust` at all, which is what
      // `gustBlowing` tests.
      return [{ ...zone, force, ...(kind === "gust" && { gust: GUST_RHYTHM }) }];
    }),
  };
}

function buildGates(
  positions: readonly number[],
  index: number,
  group: number,
  step: number,
): KiteGate[] {
  // 210 in the first two levels, then 156, 146 and 136 by group.
  const width = index < 2 ? 210 : 156 - 10 * group;
  const gates: KiteGate[] = [];
  for (const [k, x] of positions.entries()) {
    const before = gates.at(-1);
    // In the sunset levels, the third gate comes soon after the second.
    if (before && group === 2 && k === 2) {
      // The listed x is ignored here: the gate is 100 from the second one, towards the middle. In
      // level 17 the second gate is at 150, so the third is at 250 instead of 310. Later heights
      // build on this one.
      gates.push({ x: before.x + (before.x < 240 ? 100 : -100), y: before.y + 340, width });
    } else {
      gates.push({ x, y: before ? before.y + 720 + 24 * step : 620, width });
    }
  }
  return gates;
}

function markerPlace(
  gates: readonly KiteGate[],
  { x, y }: KiteGate,
  k: number,
  id: number,
  group: number,
): { x: number; y: number } {
  // Lies between the two close gates, so it needs the finished gate list. In level 17 that is x
  // (150 + 250) / 2 = 200.
  if (group === 2 && k === 1) return { x: (x + gates[2]!.x) / 2, y: y + 150 };
  // Sets the marker off the straight line through the gate, right and left in turn; level 1 keeps
  // it in line. The first marker of level 2 is at 180 + 28 = 208.
  const aside = id === 1 ? 0 : 28 + 8 * group;
  return { x: k % 2 === 0 ? x + aside : x - aside, y: y + 160 };
}

function blocksBeside({ x, y, width }: KiteGate, kind: KiteObstacle["kind"]): KiteObstacle[] {
  // The blocks begin 25 outside the gate's opening. For a width of 156 that is 103 from its
  // centre, so a kite slightly off course fails the gate without touching a block.
  const gap = width / 2 + 25;
  // Centred on the gate line, 62 below and above it.
  const block = { y: y - 62, height: 124, kind };
  return [
    { x: 0, width: Math.max(0, x - gap), ...block },
    { x: x + gap, width: WORLD_WIDTH - x - gap, ...block },
  ];
}

/**
 * Introduces wind step by step: none in levels 1 and 2, from the third gate on in level 3, then at
 * each courtyard gate. In the garden, every second gate has gusts; the others are steady, except
 * in level 9, where they are calm.
 */
function windKind(id: number, group: number, k: number): "steady" | "gust" | null {
  if (group === 0) return id <= 2 || (id === 3 && k <= 1) ? null : "steady";
  if (group === 1) {
    if (k % 2 === 1) return "gust";
    return id === 9 ? null : "steady";
  }
  // In the sunset group, gates 1 and 2 (counted from 0) are only 340 apart, so zones around both
  // would overlap.
  if (id === 17 || k === 1 || k === 2) return null;
  return k === 3 ? "gust" : "steady";
}

export function gustBlowing({ gust }: WindZone, time: number): boolean {
  // With a period of 5 and 2.5 on, it blows at 6 s (1 s into the period) and is calm at 8 s (3 s
  // into it). Zones with the same rhythm blow together, as there is no offset.
  return !gust || time % gust.period < gust.on;
}

/** Seconds until the gust ends or the next one starts; null for steady wind. */
export function gustSecondsLeft({ gust }: WindZone, time: number): number | null {
  if (!gust) return null;
  const since = time % gust.period;
  // For the same rhythm, 6 s gives 1.5 until the gust ends and 8 s gives 2 until the next begins.
  return since < gust.on ? gust.on - since : gust.period - since;
}

export function isInZone({ x, y, width, height }: WindZone, atX: number, atY: number): boolean {
  // All four borders belong to the zone.
  return atX >= x && atX <= x + width && atY >= y && atY <= y + height;
}

export function windForce({ winds }: KiteLevel, x: number, y: number, time: number): number {
  let force = 0;
  for (const zone of winds) {
    if (isInZone(zone, x, y) && gustBlowing(zone, time)) force += zone.force;
  }
  // Overlapping zones add up, and opposite ones cancel out; the limit applies to the sum, not to
  // each zone.
  return Math.min(Math.max(force, -STRONGEST_WIND), STRONGEST_WIND);
}
