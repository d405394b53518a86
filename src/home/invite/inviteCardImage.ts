/*
 * Paints the picture of an invitation on a canvas that isn't added to the page, and encodes it as
 * JPEG. inviteCardImage waits for the pictures and fonts, then drawInviteCard paints synchronously
 * from back to front: background, shading, logo, icon and texts. The steps share one context, so
 * helpers that change clipping or opacity put them back afterwards. Positions are fixed pixels for
 * this canvas size, so a change to one block usually means moving its neighbours.
 */
import { fitCanvasText, loadImage, resolveCssColors } from "@/runtime/scene/canvasDrawing";
import { fillCircle } from "@/runtime/scene/canvasShapes";
import { preloadGameFonts } from "@/runtime/scene/gameFonts";

/** Texts on the picture, in the sender's language. */
export interface InviteCardTexts {
  headline: string;
  /** For example "Sara invited you". */
  inviter: string | null;
  /** For example "My code: AB12CD". */
  code: string | null;
  tagline: string;
  call: string;
  address: string;
}

/** URLs. */
export interface InviteCardImages {
  background: string;
  icon: string;
  avatar: string | null;
}

type Direction = "rtl" | "ltr";
type LoadedImages = Record<keyof InviteCardImages | "lockup", CanvasImage | null>;
type CanvasImage = HTMLImageElement | HTMLCanvasElement;

/**
 * Whatever is left out is read from the page when drawing starts, except the direction, which
 * falls back to "rtl".
 */
interface DrawingOptions {
  colors?: Record<keyof typeof PALETTE, string>;
  family?: string;
  direction?: Direction;
}

const WIDTH = 1080;
const HEIGHT = 1920;
const CENTRE = WIDTH / 2;
const TEXT_WIDTH = 940;
const QUALITY = 0.9;
const LOCKUP = "/brand/tarnivo-header-logo-768.webp";

/**
 * A canvas can't resolve CSS variables, so these names are turned into real colours before
 * drawing. Some roles share a variable, such as gold and rim, but the colors option can set them
 * apart.
 */
const PALETTE = {
  panel: "--ds-surface-card",
  sunken: "--ds-surface-sunken",
  strong: "--ds-ink-text",
  text: "--ds-ink-text",
  muted: "--ds-ink-muted",
  gold: "--ds-accent-gold",
  special: "--ds-special",
  rim: "--ds-accent-gold",
  raised: "--ds-surface-raised",
} as const;

/** Creates the picture for an invitation. Returns null if that isn't possible. */
export async function inviteCardImage(
  texts: InviteCardTexts,
  images: InviteCardImages,
  direction: Direction,
): Promise<Blob | null> {
  const canvas = document.createElement("canvas");
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  const context = canvas.getContext("2d");
  if (!context) return null;
  // Everything loads in parallel. The fonts have to be ready too, because a canvas isn't repainted
  // when a font arrives later. Their result isn't needed, so it has no variable.
  const [background, icon, avatar, lockup] = await Promise.all([
    loadImage(images.background),
    loadImage(images.icon),
    images.avatar ? loadImage(images.avatar) : null,
    loadImage(LOCKUP),
    preloadGameFonts(),
  ]);
  drawInviteCard(context, texts, { background, icon, avatar, lockup }, { direction });
  return new Promise((resolve) => canvas.toBlob(resolve, "image/jpeg", QUALITY));
}

/** Draws on 1080 × 1920 pixels. Pictures that didn't load are left out. */
export function drawInviteCard(
  context: CanvasRenderingContext2D,
  texts: InviteCardTexts,
  { background, icon, avatar, lockup }: LoadedImages,
  {
    colors = resolveCssColors(PALETTE),
    family = getComputedStyle(document.body).fontFamily,
    direction = "rtl",
  }: DrawingOptions = {},
): void {
  // JPEG has no transparency, so an opaque base is needed in case the background picture is
  // missing.
  context.globalAlpha = 1;
  context.fillStyle = colors.panel;
  context.fillRect(0, 0, WIDTH, HEIGHT);
  if (background) drawCovering(context, background);
  shade(context, 0, 420, 0.7, [
    [0, colors.panel],
    [1, clear(colors.panel)],
  ]);
  // Full strength is reached at 0.35 of the height, 1050 + 0.35 × 870 ≈ 1355, and holds down to
  // the edge. The lower texts therefore stand on an almost even surface.
  shade(context, 1050, HEIGHT, 0.92, [
    [0, clear(colors.panel)],
    [0.35, colors.panel],
    [1, colors.panel],
  ]);
  // Centred, since (1080 - 560) / 2 = 260. The height follows the picture's own ratio: 800 × 200
  // would become 560 × 140.
  if (lockup) context.drawImage(lockup, 260, 110, 560, (560 * lockup.height) / lockup.width);

  // Save and restore limit the shadow to the rim. Otherwise every later shape and text would have
  // one too.
  context.save();
  context.shadowColor = colors.panel;
  context.shadowBlur = 60;
  // The rim extends 14 pixels beyond the icon on each side: 260 - 14 = 246 and 560 + 28 = 588.
  fillRounded(context, 246, 456, 588, 588, 128, colors.rim);
  context.restore();
  if (icon) drawRounded(context, icon, 260, 470, 560, 116);

  // Draws one centred line with its baseline at y. The text is fitted first, because fillText uses
  // the font that the context has at that moment.
  const write = (
    text: string,
    y: number,
    weight: number,
    size: number,
    color: string,
    maxWidth = TEXT_WIDTH,
  ) => {
    fitCanvasText(context, text, weight, size, family, maxWidth);
    context.fillStyle = color;
    context.fillText(text, CENTRE, y);
  };
  context.direction = direction;
  context.textAlign = "center";
  context.textBaseline = "alphabetic";
  const { headline, inviter, code, tagline, call, address } = texts;
  write(headline, 1250, 900, 92, colors.strong);
  if (inviter) {
    if (avatar) drawPortrait(context, avatar, colors);
    // With a portrait, which ends at 1466, the name moves down to 1540. Without one it takes the
    // free space at 1400.
    write(inviter, avatar ? 1540 : 1400, 800, 56, colors.text);
  }
  if (code) {
    const top = inviter ? 1590 : 1330;
    // Fitting comes before measuring, because measureText depends on the current font. A width of
    // 300 gives a pill of 396 pixels starting at x = 342, with 48 pixels of padding on both sides.
    fitCanvasText(context, code, 800, 50, family, 820);
    const width = Math.min(880, context.measureText(code).width + 96);
    fillRounded(context, CENTRE - width / 2, top, width, 96, 48, colors.sunken);
    write(code, top + 66, 800, 50, colors.gold, 820);
  }
  // Fills the gap that is left when there is neither a name nor a code.
  if (!inviter && !code) write(tagline, 1360, 600, 52, colors.text);
  write(call, 1780, 700, 44, colors.muted);
  // A host name reads from left to right, even on a card in a right-to-left language.
  context.direction = "ltr";
  write(address, 1856, 900, 64, colors.strong);
}

/**
 * Scales by the larger ratio, so the canvas is filled and the excess is cut off equally on both
 * sides. A picture of 1920 × 1080 is scaled by 1.78 to about 3413 × 1920 and starts at x ≈ -1167.
 */
function drawCovering(context: CanvasRenderingContext2D, image: CanvasImage): void {
  const scale = Math.max(WIDTH / image.width, HEIGHT / image.height);
  const [width, height] = [image.width * scale, image.height * scale];
  context.drawImage(image, (WIDTH - width) / 2, (HEIGHT - height) / 2, width, height);
}

type Stop = readonly [at: number, color: string];

/**
 * Paints a full-width band between two heights. The stops run from 0 at the top to 1 at the
 * bottom, and the opacity multiplies their own alpha. It ends by setting the opacity to 1, which
 * the drawing after it relies on.
 */
function shade(
  context: CanvasRenderingContext2D,
  top: number,
  bottom: number,
  opacity: number,
  stops: readonly Stop[],
): void {
  const gradient = context.createLinearGradient(0, top, 0, bottom);
  for (const [at, color] of stops) gradient.addColorStop(at, color);
  context.globalAlpha = opacity;
  context.fillStyle = gradient;
  context.fillRect(0, top, WIDTH, bottom - top);
  context.globalAlpha = 1;
}

/** The same colour with alpha 0. A gradient to `transparent` would look grey. */
function clear(color: string): string {
  // Takes the first three numbers as the channels, so "rgb(12, 34, 56)" becomes "rgba(12, 34, 56,
  // 0)".
  const [red = 0, green = 0, blue = 0] = color.match(/[\d.]+/g) ?? [];
  return `rgba(${red}, ${green}, ${blue}, 0)`;
}

/**
 * The larger disc leaves a ring of 8 pixels around the portrait. The square of 128 with radius 64
 * is clipped to a circle around the same centre, as 1330 + 64 = 1394.
 */
function drawPortrait(
  context: CanvasRenderingContext2D,
  avatar: CanvasImage,
  colors: Record<"special" | "raised", string>,
): void {
  fillCircle(context, CENTRE, 1394, 72, colors.special);
  // Some portraits have a transparent background.
  fillCircle(context, CENTRE, 1394, 64, colors.raised);
  drawRounded(context, avatar, CENTRE - 64, 1330, 128, 64);
}

/**
 * Stretches the picture to a square and clips its corners. A clip can't be widened again, so
 * restore is what frees the canvas for later drawing.
 */
function drawRounded(
  context: CanvasRenderingContext2D,
  image: CanvasImage,
  x: number,
  y: number,
  side: number,
  radius: number,
): void {
  context.save();
  context.beginPath();
  context.roundRect(x, y, side, side, radius);
  context.clip();
  context.drawImage(image, x, y, side, side);
  context.restore();
}

function fillRounded(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
  color: string,
): void {
  context.beginPath();
  context.roundRect(x, y, width, height, radius);
  context.fillStyle = color;
  context.fill();
}
