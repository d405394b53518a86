/*
 * Draws a season's result on a canvas and encodes it as a PNG. Altitudes first become fractions
 * between foot and summit, and edgeAt then turns such a fraction into a point on the mountain's
 * left edge, so snow, camp lines and climber share one scale. Layers are painted from back to
 * front: background or drawn mountain, camps, climber, texts.
 */
import type { Mountain } from "@/domain/standing";
import { fitCanvasText, loadImage, resolveCssColors } from "@/runtime/scene/canvasDrawing";
import { fillCircle } from "@/runtime/scene/canvasShapes";
import { preloadGameFonts } from "@/runtime/scene/gameFonts";
import type { SeasonResult } from "@/season/seasonRecords";
import { artworkSrc } from "@/ui/artwork/artworkTable";

/** Texts on the picture, in the player's language. */
export interface SeasonCardTexts {
  brand: string;
  season: string;
  /** The award or the highest camp. */
  headline: string;
  altitude: string;
  /** For players who reached the summit. */
  arrow: string | null;
  place: string;
  record: string;
  name: string | null;
}

const WIDTH = 1080;
const HEIGHT = 1350;
const CENTRE = WIDTH / 2;
const TEXT_WIDTH = 960;

/**
 * Names of CSS custom properties, which resolveCssColors turns into colours when the card is
 * drawn, as a canvas fill doesn't accept var().
 */
const PALETTE = {
  panel: "--ds-surface-card",
  raised: "--ds-surface-raised",
  info: "--ds-info",
  infoEdge: "--ds-info-edge",
  specialEdge: "--ds-special-edge",
  gold: "--ds-accent-gold",
  strong: "--ds-ink-text",
  muted: "--ds-ink-muted",
  rim: "--ds-accent-gold",
} as const;

type Colors = Record<keyof typeof PALETTE, string>;

/** Creates a picture of a season's result. Returns null if that isn't possible. */
export async function seasonCardImage(
  texts: SeasonCardTexts,
  result: SeasonResult,
  mountain: Mountain | null,
  direction: "rtl" | "ltr",
): Promise<Blob | null> {
  const canvas = document.createElement("canvas");
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  const context = canvas.getContext("2d");
  if (!context) return null;
  // The fonts have to be ready before drawing, because canvas text isn't repainted when a font
  // arrives later. Picture and fonts load side by side.
  const [background] = await Promise.all([
    loadImage(artworkSrc("scene/season-card")),
    preloadGameFonts(),
  ]);
  const altitudes = altitudesOf(result, mountain);
  drawSeasonCard(context, texts, altitudes, { background, direction });
  // toBlob passes null if the picture can't be encoded, and the caller receives that null.
  return new Promise((resolve) => canvas.toBlob(resolve, "image/png"));
}

/** Altitudes as fractions, 0 at the foot and 1 at the summit. */
export interface CardAltitudes {
  climb: number;
  camps: readonly number[];
}

/**
 * The five camps sit at 1/6 to 5/6, which leaves 6/6 for the summit.
 */
const UNKNOWN_CAMPS = [1, 2, 3, 4, 5].map((camp) => camp / 6);

/** Between seasons, altitudes of the mountain are unknown, but the camps are known. */
export function altitudesOf(
  { summit, camp, altitudeCm }: Pick<SeasonResult, "summit" | "camp" | "altitudeCm">,
  mountain: Mountain | null,
): CardAltitudes {
  const summitCm = mountain?.summitCm ?? 0;
  // A summit height of 0 counts as unknown too, which avoids dividing by zero.
  const isKnown = mountain !== null && summitCm > 0;
  // With a summit of 400,000 cm, 300,000 cm gives 0.75. Without a mountain, camp 2 gives 2.5 / 6,
  // about 0.42, halfway between camps 2 and 3.
  const climb = isKnown ? altitudeCm / summitCm : (camp + 0.5) / 6;
  // Reaching the summit counts as 1 whatever the altitude says. Other values are limited to 0 to
  // 1, so the climber can't leave the mountain's edge.
  return {
    climb: summit ? 1 : Math.min(1, Math.max(0, climb)),
    camps: isKnown ? mountain.campsCm.map((cm) => cm / summitCm) : UNKNOWN_CAMPS,
  };
}

interface DrawingOptions {
  background: HTMLImageElement | null;
  direction: "rtl" | "ltr";
  colors?: Colors;
  family?: string;
}

/** Draws on 1080 × 1350 pixels. Without the background picture, it draws a simple mountain. */
export function drawSeasonCard(
  context: CanvasRenderingContext2D,
  texts: SeasonCardTexts,
  { climb, camps }: CardAltitudes,
  {
    background,
    direction,
    colors = resolveCssColors(PALETTE),
    family = getComputedStyle(document.body).fontFamily,
  }: DrawingOptions,
): void {
  // The opaque panel colour goes first, so see-through parts of later layers never leave holes in
  // the picture.
  context.globalAlpha = 1;
  context.fillStyle = colors.panel;
  context.fillRect(0, 0, WIDTH, HEIGHT);
  if (background) context.drawImage(background, 0, 0, WIDTH, HEIGHT);
  else drawMountain(context, colors, camps.at(-1) ?? SNOW);
  drawCamps(context, colors, camps);
  drawClimber(context, colors, climb);

  context.direction = direction;
  context.textAlign = "center";
  context.textBaseline = "middle";
  // Null and empty texts are skipped without moving the other lines, since each has a fixed y.
  // fitCanvasText has to come before fillText, as nothing else here chooses the font.
  const write = (text: string | null, y: number, weight: number, size: number, color: string) => {
    if (!text) return;
    fitCanvasText(context, text, weight, size, family, TEXT_WIDTH);
    context.fillStyle = color;
    context.fillText(text, CENTRE, y);
  };
  write(texts.brand, 96, 900, 52, colors.strong);
  write(texts.season, 176, 700, 44, colors.muted);
  write(texts.headline, 900, 900, 84, colors.gold);
  write(texts.altitude, 1010, 900, 104, colors.strong);
  write(texts.arrow, 1066, 700, 36, colors.gold);
  write(texts.place, 1112, 700, 46, colors.strong);
  write(texts.record, 1180, 500, 36, colors.muted);
  write(texts.name, 1272, 800, 48, colors.strong);
}

/**
 * Canvas y grows downwards, so a higher share gives a smaller y. Half way up, edgeAt gives x = 30
 * + 510 × 0.5 = 285 and y = 825 − 482 × 0.5 = 584.
 */
const PEAK = { x: CENTRE, y: 343 };
const GROUND = 825;
const FOOT = 30;
const SNOW = 0.89;

/** A point on the left edge; the right edge is its mirror image. */
const edgeAt = (share: number) => ({
  x: FOOT + (PEAK.x - FOOT) * share,
  y: GROUND + (PEAK.y - GROUND) * share,
});

const mirrored = (x: number) => WIDTH - x;

type Corner = readonly [x: number, y: number];

/**
 * The snow starts at the highest camp, or at SNOW if there are no camps. With evenly spaced camps
 * that is 5/6, so its left corner is at x = 455, y ≈ 423.
 */
function drawMountain(context: CanvasRenderingContext2D, colors: Colors, snow: number): void {
  const sky = context.createLinearGradient(0, 0, 0, HEIGHT * 0.78);
  sky.addColorStop(0, colors.info);
  sky.addColorStop(1, colors.panel);
  context.globalAlpha = 0.26;
  context.fillStyle = sky;
  context.fillRect(0, 0, WIDTH, HEIGHT);

  const fill = (color: string, opacity: number, ...corners: Corner[]) => {
    context.globalAlpha = opacity;
    context.fillStyle = color;
    context.beginPath();
    // The first lineTo after beginPath only sets the starting point, and fill closes the shape by
    // itself.
    for (const [x, y] of corners) context.lineTo(x, y);
    context.fill();
  };
  fill(colors.specialEdge, 0.34, [0, GROUND], [230, 560], [500, GROUND]);
  fill(colors.specialEdge, 0.34, [610, GROUND], [860, 590], [WIDTH, GROUND]);
  const body: Corner[] = [
    [FOOT, GROUND],
    [PEAK.x, PEAK.y],
    [mirrored(FOOT), GROUND],
  ];
  fill(colors.raised, 1, ...body);
  fill(colors.infoEdge, 0.46, ...body);
  const { x, y } = edgeAt(snow);
  // Listed from right to left, because the outline arrives from the right edge and must return to
  // the left one without crossing itself.
  const notches: Corner[] = [
    [610, y + 28],
    [540, y - 6],
    [476, y + 30],
  ];
  fill(colors.strong, 0.92, [x, y], [PEAK.x, PEAK.y], [mirrored(x), y], ...notches);
  context.globalAlpha = 1;
}

const LINE_INSET = 18;

function drawCamps(context: CanvasRenderingContext2D, colors: Colors, camps: readonly number[]) {
  const line = (from: number, to: number, y: number) => {
    context.beginPath();
    context.moveTo(from, y);
    context.lineTo(to, y);
    context.stroke();
  };
  context.globalAlpha = 0.7;
  context.strokeStyle = colors.gold;
  context.lineWidth = 3;
  context.setLineDash([12, 16]);
  for (const camp of camps) {
    const { x, y } = edgeAt(camp);
    // A camp at 2/6 has its edge at x = 200, so its line runs from 218 to 862, inside both slopes.
    line(x + LINE_INSET, mirrored(x) - LINE_INSET, y);
  }
  context.globalAlpha = 1;
  context.strokeStyle = colors.rim;
  context.lineWidth = 6;
  // Dashes stay set on the context until cleared; without this the ground line would be dashed as
  // well.
  context.setLineDash([]);
  line(0, WIDTH, GROUND);
}

function drawClimber(context: CanvasRenderingContext2D, colors: Colors, climb: number): void {
  const edge = edgeAt(climb);
  // Below the summit the marker moves right by its outer radius, onto the mountain. At 0.75 the
  // edge is at x = 412.5 and the marker at 446.5. On the summit it sits exactly on the peak.
  const x = climb >= 1 ? PEAK.x : edge.x + 34;
  fillCircle(context, x, edge.y, 34, colors.panel);
  fillCircle(context, x, edge.y, 24, colors.gold);
}
