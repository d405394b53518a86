interface Point {
  readonly x: number;
  readonly y: number;
}

export interface GemLook {
  color: string;
  light: string;
  dark: string;
  /** Relative to the centre of a 70 × 70 cell. */
  corners: readonly Point[];
}

/** One of the slopes around the flat top. */
export interface Facet {
  corners: readonly Point[];
  /** Brightness from -1 (in shadow) to 1. */
  light: number;
}

/**
 * Each kind also has its own shape, for colour-blind players. The sizes are balanced to look equal.
 */
export const GEMS: readonly GemLook[] = [
  { color: "#e0454f", light: "#f6a0a6", dark: "#7e2830", corners: corners(4, 30) },
  { color: "#4a63e0", light: "#a7b4f4", dark: "#273a8f", corners: corners(6, 27.5) },
  { color: "#1fab74", light: "#7fe3b6", dark: "#125e3f", corners: corners(3, 32.5, { sink: 7 }) },
  { color: "#e6a828", light: "#f6d585", dark: "#83601a", corners: corners(8, 27, { turn: 0.5 }) },
  { color: "#ff8fa3", light: "#ffd3dc", dark: "#a8405a", corners: corners(5, 28.5, { sink: 1.5 }) },
  {
    color: "#e8e3d8",
    light: "#ffffff",
    dark: "#7f776b",
    corners: corners(5, 31, { inner: 17, sink: 2 }),
  },
];

const TOP_SHARE = 0.62;
const TOP_LIFT = 2;

export function topOf({ corners }: GemLook): Point[] {
  return corners.map(({ x, y }) => ({ x: x * TOP_SHARE, y: y * TOP_SHARE - TOP_LIFT }));
}

export function facetsOf(gem: GemLook): Facet[] {
  const top = topOf(gem);
  return gem.corners.map((corner, index) => {
    const next = (index + 1) % top.length;
    const end = gem.corners[next]!;
    const [across, down] = [corner.x + end.x, corner.y + end.y];
    const light = -(across + 1.6 * down) / (1.9 * Math.hypot(across, down));
    return { corners: [corner, end, top[next]!, top[index]!], light };
  });
}

/**
 * Corners of a polygon around the centre, starting at the top. `inner` adds a corner at that radius
 * between each two, which makes a star.
 */
function corners(count: number, radius: number, { inner = 0, sink = 0, turn = 0 } = {}): Point[] {
  const total = inner > 0 ? 2 * count : count;
  return Array.from({ length: total }, (_, index) => {
    const angle = ((index + turn) / total) * 2 * Math.PI;
    const reach = inner > 0 && index % 2 === 1 ? inner : radius;
    return { x: reach * Math.sin(angle), y: sink - reach * Math.cos(angle) };
  });
}
