/**
 * Fills ellipses at once, but for polygons only prepares the path. A caller traces the corners and
 * then fills the path itself or passes the context to the stroking helper, which draws whatever
 * path is current. Each new shape discards the path before it, so finish one before starting the
 * next.
 */
type Context = CanvasRenderingContext2D;
type Fill = string | CanvasGradient;

export function fillCircle(context: Context, x: number, y: number, radius: number, fill: Fill) {
  fillEllipse(context, x, y, radius, radius, fill);
}

export function fillEllipse(
  context: Context,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  fill: Fill,
): void {
  context.beginPath();
  context.ellipse(x, y, radiusX, radiusY, 0, 0, 2 * Math.PI);
  context.fillStyle = fill;
  context.fill();
}

/** Starts a closed path through these corners, to be filled or outlined. */
export function tracePolygon(
  context: Context,
  corners: readonly { readonly x: number; readonly y: number }[],
): void {
  context.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  for (const { x, y } of corners) context.lineTo(x, y);
  context.closePath();
}

export function outline(context: Context, style: Fill, width: number): void {
  context.strokeStyle = style;
  context.lineWidth = width;
  context.stroke();
}

/** A vertical gradient with evenly spaced colours. */
export function shade(
  context: Context,
  from: number,
  to: number,
  ...tones: string[]
): CanvasGradient {
  const gradient = context.createLinearGradient(0, from, 0, to);
  for (const [index, tone] of tones.entries()) {
    // Three tones land at 0, 0.5 and 1. Pass at least two, since one would divide 0 by 0.
    gradient.addColorStop(index / (tones.length - 1), tone);
  }
  return gradient;
}
