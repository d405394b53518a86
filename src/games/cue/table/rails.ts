/*
 * Paints the parts of the table around the cloth onto a canvas: the frame with its four rails, the
 * cushions, the diamonds and the pockets. The finish selects the wood or metal colours and also
 * how pockets are edged: a plate for graphite, a brass ring and a net for walnut. Table
 * coordinates pass through `place` to become board pixels, while the frame and the diamonds are
 * laid out from the picture's width and height. Several steps rely on the canvas keeping its
 * current path after a fill, so the order of calls matters.
 */
import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { lcgRandom } from "./lcgRandom";
import type { TableLook } from "./look";
import { MARGIN_PX, type Place, pocketPx, toBoardPx, unitVector } from "./units";

type Context = CanvasRenderingContext2D;

/** The width of the rails. The cushions are between the rails and the cloth. */
export const RAIL_PX = 34;
const CUSHION_PX = MARGIN_PX - RAIL_PX;
/** The corner radius at the edge of the picture. Outlines further inside have a smaller one. */
const CORNER_PX = 48;
const NET_PX = 5;
const WOODS = {
  graphite: { light: "#47505f", base: "#2a303c", deep: "#12161e", grain: "#8d9ab0", seed: 39550 },
  walnut: { light: "#8a5233", base: "#5f3420", deep: "#2c1610", grain: "#24100a", seed: 14877 },
};

export function paintFrame(context: Context, { finish }: TableLook, w: number, h: number): void {
  const { light, base, deep } = WOODS[finish];
  // The radius shrinks with the inset, which keeps the outlines concentric: 46 at an inset of 2,
  // and 42 at 6.
  const traceRim = (inset: number) => {
    context.beginPath();
    context.roundRect(inset, inset, w - 2 * inset, h - 2 * inset, CORNER_PX - inset);
  };
  traceRim(2);
  const shine = context.createLinearGradient(0, 0, w, h);
  shine.addColorStop(0, light);
  shine.addColorStop(0.35, base);
  shine.addColorStop(1, deep);
  context.fillStyle = shine;
  context.fill();
  context.save();
  // Clips to the rim that was just filled, so the square outer corners of the rails don't stick
  // out of the rounded frame. The rails replace the path, which is why the rim is traced again
  // afterwards.
  context.clip();
  paintRails(context, finish, w, h);
  context.restore();
  traceRim(2);
  outline(context, GAME_COLORS.frameShadow, 3);
  traceRim(6);
  outline(context, "rgb(255 255 255 / 0.14)", 2);
}

/** Four rails with mitred corners, of brushed metal or of wood with its grain. */
function paintRails(context: Context, finish: TableLook["finish"], w: number, h: number): void {
  const { deep, grain, seed } = WOODS[finish];
  // One seeded sequence serves all four rails, so adding, removing or reordering a `random` call
  // changes the grain of everything painted after it.
  const random = lcgRandom(seed);
  const isWood = finish === "walnut";
  for (const isFlat of [true, false]) {
    const [length, across] = isFlat ? [w, h] : [h, w];
    // Lets the same code paint both directions: `along` runs the length of the rail and `off` goes
    // across it.
    const point = (along: number, off: number) =>
      isFlat ? { x: along, y: off } : { x: off, y: along };
    for (const [outer, inner] of [
      [0, RAIL_PX],
      [across, across - RAIL_PX],
    ] as const) {
      context.save();
      tracePolygon(context, [
        point(0, outer),
        point(length, outer),
        point(length - RAIL_PX, inner),
        point(RAIL_PX, inner),
      ]);
      context.clip();
      // The smaller coordinate, whichever edge is the outer one. Thus the light end of the
      // gradient is at the top or left of each rail, and the grain offsets can simply be added.
      const near = Math.min(outer, inner);
      const [from, to] = [point(0, near), point(0, near + RAIL_PX)];
      const round = context.createLinearGradient(from.x, from.y, to.x, to.y);
      round.addColorStop(0, "rgb(255 255 255 / 0.12)");
      round.addColorStop(1, "rgb(2 3 7 / 0.3)");
      context.fillStyle = round;
      context.fill();
      if (isWood) outline(context, "rgb(10 4 2 / 0.5)", 1.5);
      context.strokeStyle = grain;
      context.lineWidth = isWood ? 1.1 : 0.8;
      for (let line = 0; line < (isWood ? 26 : 70); line += 1) {
        // Wood has lines over the full length, metal short strokes. Subtracting `reach` from the
        // length keeps a stroke from running past the end of the rail.
        const reach = isWood ? length : 60 + random() * 220;
        const start = isWood ? 0 : random() * (length - reach);
        const at = near + random() * RAIL_PX;
        context.globalAlpha = 0.08 + random() * (isWood ? 0.3 : 0.12);
        context.beginPath();
        // Wood gets a point every 24 pixels to draw its wave. For metal the step equals the
        // stroke, so there are just two points, the start and the end. The first `lineTo` on an
        // empty path only sets the starting point.
        for (let along = start; along <= start + reach; along += isWood ? 24 : reach) {
          const { x, y } = point(along, at + (isWood ? Math.sin(along / 90 + at) * 1.6 : 0));
          context.lineTo(x, y);
        }
        context.stroke();
      }
      if (isWood) {
        context.globalAlpha = 0.3;
        context.fillStyle = deep;
        for (let pore = 0; pore < 160; pore += 1) {
          const { x, y } = point(random() * length, near + random() * RAIL_PX);
          context.fillRect(x, y, isFlat ? 5 : 1, isFlat ? 1 : 5);
        }
      }
      // Removes the clip and also resets `globalAlpha`, which would otherwise make the next rail's
      // gradient faint.
      context.restore();
    }
  }
}

/** `cushions` has three walls for each cushion: a jaw, the long face, and the other jaw. */
export function paintCushions(context: Context, { table, cloth }: TableLook): void {
  for (let first = 0; first < table.cushions.length; first += 3) {
    const [jaw, face, otherJaw] = table.cushions.slice(first, first + 3);
    const [a, b] = [place(face![0], face![1]), place(face![2], face![3])];
    const [out, otherOut] = [place(jaw![0], jaw![1]), place(otherJaw![2], otherJaw![3])];
    const [dx, dy] = unitVector([b[0] - a[0], b[1] - a[1]]);
    // The normal that points onto the cloth. It depends on the direction of the walls: a top
    // cushion has to run from right to left, where (-1, 0) becomes (0, 1), which is down on the
    // canvas.
    const [inX, inY] = [dy, -dx];
    const corners = [toRail(a, out), a, b, toRail(b, otherOut)].map(([x, y]) => ({ x, y }));

    const [x, y] = a;
    const shadow = context.createLinearGradient(x, y, x + 13 * inX, y + 13 * inY);
    shadow.addColorStop(0, "rgb(2 6 14 / 0.5)");
    shadow.addColorStop(1, "rgb(2 6 14 / 0)");
    const under = [a, b, beside(b, 13), beside(a, 13)];
    tracePolygon(
      context,
      under.map(([px, py]) => ({ x: px, y: py })),
    );
    context.fillStyle = shadow;
    context.fill();

    tracePolygon(context, corners);
    context.fillStyle = cloth;
    context.fill();
    // Runs from the edge of the cushion back to the rail, over the cloth colour. The path is still
    // `corners`, so it needn't be traced again.
    const slope = context.createLinearGradient(x, y, x - CUSHION_PX * inX, y - CUSHION_PX * inY);
    slope.addColorStop(0, "rgb(255 255 255 / 0.3)");
    slope.addColorStop(0.3, "rgb(255 255 255 / 0.07)");
    slope.addColorStop(1, "rgb(2 6 14 / 0.45)");
    context.fillStyle = slope;
    context.fill();
    context.beginPath();
    context.moveTo(...a);
    context.lineTo(...b);
    outline(context, "rgb(255 255 255 / 0.34)", 1.6);

    function beside([px, py]: Place, by: number): Place {
      return [px + by * inX, py + by * inY];
    }
    /** Extends a jaw in its own direction to the rail. */
    function toRail(corner: Place, end: Place): Place {
      const [jx, jy] = [end[0] - corner[0], end[1] - corner[1]];
      // The divisor is how far the jaw reaches away from the cloth. If that were 10 and the
      // cushion 20 wide, the jaw would be doubled. A jaw parallel to the face would divide by
      // zero.
      const part = CUSHION_PX / -(jx * inX + jy * inY);
      return [corner[0] + jx * part, corner[1] + jy * part];
    }
  }
}

const place = (x: number, y: number): [number, number] => [toBoardPx(x), toBoardPx(y)];

/** Diamonds inlaid in the rails, which help players to plan bank shots. */
export function paintSights(context: Context, w: number, h: number): void {
  const inset = 19;
  // The middle, 4/8, is left out. With the quarters this makes 6 × 2 + 3 × 2 = 18 diamonds, each
  // longer in the direction of its rail.
  const eighths = [1, 2, 3, 5, 6, 7].map((part) => MARGIN_PX + ((h - 2 * MARGIN_PX) * part) / 8);
  const quarters = [1, 2, 3].map((part) => MARGIN_PX + ((w - 2 * MARGIN_PX) * part) / 4);
  const spots = [
    ...eighths.flatMap((y) => [inset, w - inset].map((x) => [x, y, 4, 5.5] as const)),
    ...quarters.flatMap((x) => [inset, h - inset].map((y) => [x, y, 5.5, 4] as const)),
  ];
  for (const [x, y, rx, ry] of spots) {
    tracePolygon(context, [
      { x, y: y - ry },
      { x: x + rx, y },
      { x, y: y + ry },
      { x: x - rx, y },
    ]);
    context.fillStyle = GAME_COLORS.brass;
    context.fill();
    outline(context, "rgb(2 3 7 / 0.5)", 1);
  }
}

/**
 * Each pocket also gets its direction from the centre of the picture, which turns the metal plate
 * outwards.
 */
export function paintPockets(context: Context, look: TableLook, w: number, h: number): void {
  for (const [x, y] of look.table.pockets) {
    paintPocket(
      context,
      look,
      place(x, y),
      unitVector([toBoardPx(x) - w / 2, toBoardPx(y) - h / 2]),
    );
  }
}

/**
 * Paints from the outside in: the ring covers the inner edge of the plate or the brass, and the
 * dark disc then covers what reaches into the hole.
 */
function paintPocket(context: Context, { table, finish }: TableLook, at: Place, out: Place): void {
  const [x, y] = at;
  const radius = pocketPx(table) + 4;
  const isPlated = finish === "graphite";
  if (isPlated) paintPocketPlate(context, at, out, radius);
  else {
    context.beginPath();
    context.arc(x, y, radius + 7, 0, 2 * Math.PI);
    outline(context, GAME_COLORS.brass, 3);
  }
  context.beginPath();
  context.arc(x, y, radius + 3, 0, 2 * Math.PI);
  outline(context, isPlated ? "#0b0e14" : "#20100a", isPlated ? 6 : 7);
  if (isPlated) {
    context.beginPath();
    // Canvas angles grow clockwise from the right, so this arc is at the upper left. The pale one
    // at the end lies along the lower edge.
    context.arc(x, y, radius + 5, 1.02 * Math.PI, 1.62 * Math.PI);
    outline(context, GAME_COLORS.brass, 2);
  }
  const depth = context.createRadialGradient(x, y + radius * 0.3, radius * 0.2, x, y, radius);
  depth.addColorStop(0, "#000104");
  depth.addColorStop(0.75, "#05070d");
  depth.addColorStop(1, "#161b26");
  fillCircle(context, x, y, radius, depth);
  if (!isPlated) paintNet(context, at, radius);
  context.beginPath();
  context.arc(x, y, radius - 1, 0.1 * Math.PI, 0.9 * Math.PI);
  outline(context, "rgb(255 255 255 / 0.16)", 1.5);
}

/**
 * Clips to the path that is current on entry, so it must directly follow the filling of the
 * pocket's disc.
 */
function paintNet(context: Context, [x, y]: Place, radius: number): void {
  context.save();
  context.clip();
  context.beginPath();
  // The lines are diagonal, so a horizontal step of 5 × √2, about 7.07, leaves 5 pixels between
  // neighbours.
  for (let along = -2 * radius; along <= 2 * radius; along += NET_PX * Math.SQRT2) {
    for (const side of [-radius, radius]) {
      context.moveTo(x + along - side, y - radius);
      context.lineTo(x + along + side, y + radius);
    }
  }
  outline(context, "rgb(255 236 200 / 0.2)", 1);
  context.restore();
}

function paintPocketPlate(context: Context, [x, y]: Place, [dx, dy]: Place, radius: number): void {
  const turn = Math.atan2(dy, dx);
  // The direction to a middle pocket has one component near 0, while at a corner both are clearly
  // larger. Corner plates span 1.24π in total, the others half a circle.
  const isCorner = Math.abs(dx) > 0.2 && Math.abs(dy) > 0.2;
  const half = (isCorner ? 0.62 : 0.5) * Math.PI;
  context.beginPath();
  context.arc(x, y, radius + 13, turn - half, turn + half);
  // Goes back anticlockwise to close the band. Clockwise, it would take the other way round the
  // pocket.
  context.arc(x, y, radius + 4, turn + half, turn - half, true);
  context.closePath();
  const metal = context.createLinearGradient(x - radius, y - radius, x + radius, y + radius);
  metal.addColorStop(0, "#8b96a8");
  metal.addColorStop(0.5, "#4a5364");
  metal.addColorStop(1, "#262c38");
  context.fillStyle = metal;
  context.fill();
  context.beginPath();
  context.arc(x, y, radius + 10, turn - 0.7 * half, turn + 0.7 * half);
  outline(context, "rgb(255 255 255 / 0.35)", 1.4);
}
