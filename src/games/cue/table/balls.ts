import type { Engine } from "@/runtime/engine/engine";
import { sendPart } from "@/runtime/engine/internals";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS } from "@/runtime/tokens";
import { type BallAppearance, paintBallFace, paintBallLight } from "./ballFace";
import type { TableLook } from "./look";
import { type Pose, rollBall, towardUpright, upright } from "./pose";
import { ballPx, toBoardPx } from "./units";

export interface Ball {
  look: BallAppearance;
  image: Engine.GameObjects.Image;
  shadow: Engine.GameObjects.Image;
  pose: Pose;
  /** How far the ball has turned back to upright, 0 to 1. It ends upright when it stops. */
  settled: number;
  /** The last position, in table units. */
  x: number;
  y: number;
  paintedAt: number;
  /** The texture doesn't show the current pose yet. */
  isOutdated: boolean;
  /** The texture shows the ball upright. */
  isUpright: boolean;
}

export interface Balls {
  diameter: number;
  /** The ball radius in table units. */
  radius: number;
  faces: Faces;
  all: Ball[];
}

/** All ball textures are on one sheet, so that the balls are drawn in a single batch. */
interface Faces {
  size: number;
  light: HTMLCanvasElement;
  sheet: Engine.Textures.TextureSource;
  /** A ball is painted here first, then copied to the sheet. */
  brush: CanvasRenderingContext2D;
}

/** Twice the resolution of the board, because the magnifier enlarges the balls. */
const FACE_SCALE = 2;
const SHADOW_SCALE = 1.32;
const SHADOW_PX = 64;
/**
 * Limits for repainting rolling balls: a shorter interval isn't visible, and more balls per frame
 * are too slow on weak phones.
 */
const REPAINT_MS = 32;
const REPAINTS_A_FRAME = 2;
/**
 * If a frame has already taken this long, balls are repainted only if their texture is older than
 * `LATE_REPAINT_MS`.
 */
const LATE_MS = 5;
const LATE_REPAINT_MS = 100;

export function createBalls(scene: Engine.Scene, look: TableLook, depth: number): Balls {
  const { maxId, radius } = look.table;
  const diameter = ballPx(look.table);
  const size = Math.round(FACE_SCALE * diameter);
  const ids = Array.from({ length: maxId + 1 }, (_, id) => id);
  const light = squareCanvas(size);
  paintBallLight(light.getContext("2d")!, size);
  const key = ensureCanvasTexture(scene, `${look.key}-balls`, size * ids.length, size, {
    paint: (context) => {
      for (const id of ids) {
        paintBallFace(context, look.ball(id), upright(), light, size);
        context.translate(size, 0);
      }
    },
    soft: true,
  });
  const shade = ensureCanvasTexture(scene, `${look.key}-shadow`, SHADOW_PX, SHADOW_PX, {
    paint: paintShadow,
    soft: true,
  });
  const texture = scene.textures.get(key);
  const all = ids.map((id): Ball => {
    texture.add(`${id}`, 0, id * size, 0, size, size);
    const shadow = scene.add.image(0, 0, shade).setDepth(depth - 1);
    const image = scene.add.image(0, 0, key, `${id}`).setDepth(depth);
    const lies = { pose: upright(), settled: 0, x: 0, y: 0, paintedAt: 0 };
    const ball = {
      look: look.ball(id),
      image,
      shadow,
      ...lies,
      isOutdated: false,
      isUpright: true,
    };
    hideBall(ball);
    return ball;
  });
  const brush = squareCanvas(size).getContext("2d", { willReadFrequently: true })!;
  return { diameter, radius, faces: { size, light, sheet: texture.source[0]!, brush }, all };
}

function squareCanvas(size: number): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = size;
  canvas.height = size;
  return canvas;
}

function paintShadow(context: CanvasRenderingContext2D): void {
  const middle = SHADOW_PX / 2;
  const shade = context.createRadialGradient(middle, middle, 0, middle, middle, middle);
  for (const [at, alpha] of [
    [0, "c7"],
    [0.45, "85"],
    [0.75, "2e"],
    [1, "00"],
  ] as const) {
    shade.addColorStop(at, GAME_COLORS.frameShadow + alpha);
  }
  context.fillStyle = shade;
  context.fillRect(0, 0, SHADOW_PX, SHADOW_PX);
}

export function hideBall({ image, shadow }: Ball): void {
  image.setVisible(false);
  shadow.setVisible(false);
}

/** x and y are in table units. `sink` is how far the ball has fallen into a pocket, 0 to 1. */
export function showBall({ diameter }: Balls, ball: Ball, x: number, y: number, sink = 0): void {
  if (sink >= 1) {
    hideBall(ball);
    return;
  }
  const { image, shadow } = ball;
  const size = diameter * (1 - 0.42 * sink ** 2);
  const grey = Math.round(255 * (1 - 0.7 * sink));
  const [atX, atY] = [toBoardPx(x), toBoardPx(y)];
  image
    .setPosition(atX, atY)
    .setDisplaySize(size, size)
    .setAlpha(1 - sink ** 4)
    .setTint((grey << 16) | (grey << 8) | grey)
    .setVisible(true);
  shadow
    .setPosition(atX + 0.07 * diameter, atY + 0.1 * diameter)
    .setDisplaySize(SHADOW_SCALE * size, SHADOW_SCALE * size)
    .setVisible(sink === 0);
}

/** Moves a ball without rolling it. */
export function placeBall(balls: Balls, ball: Ball, x: number, y: number): void {
  ball.x = x;
  ball.y = y;
  showBall(balls, ball, x, y);
}

/** Rolls a ball to a new position. `settled` (0 to 1) turns it back to upright. */
export function rollTo({ radius }: Balls, ball: Ball, x: number, y: number, settled: number): void {
  const [dx, dy] = [x - ball.x, y - ball.y];
  ball.x = x;
  ball.y = y;
  if (ball.look.marking === 0 || (dx === 0 && dy === 0 && settled === ball.settled)) return;
  rollBall(ball.pose, dx / radius, dy / radius);
  ball.settled = settled;
  ball.isOutdated = true;
}

export const rollingFaces = ({ all }: Balls): Ball[] =>
  all.filter(({ isOutdated, image }) => isOutdated && image.visible);

/** Repaints a few of the balls that have turned, those with the oldest texture first. */
export function repaintRolling(balls: Balls, now: number): void {
  const due = rollingFaces(balls).filter(({ paintedAt }) => now - paintedAt >= REPAINT_MS);
  if (due.length === 0) return;
  due.sort((one, other) => one.paintedAt - other.paintedAt);
  // The time when the frame began, which can be earlier than `now` if the page was busy.
  const begun = Math.min(now, Number(document.timeline?.currentTime ?? now));
  for (const ball of due.slice(0, REPAINTS_A_FRAME)) {
    const isLate = performance.now() - begun > LATE_MS;
    if (isLate && now - ball.paintedAt < LATE_REPAINT_MS) return;
    ball.paintedAt = now;
    paintBall(balls, ball, towardUpright(ball.pose, ball.settled));
    if (isLate) return;
  }
}

export function paintBall({ faces, all }: Balls, ball: Ball, pose: Pose): void {
  ball.isOutdated = false;
  ball.isUpright = Math.abs(pose[3]) === 1;
  paintBallFace(faces.brush, ball.look, pose, faces.light, faces.size);
  sendFace(faces, all.indexOf(ball));
}

/** Uploads only this ball's part of the sheet: uploading all of it is slow. */
function sendFace({ sheet, brush, size }: Faces, place: number): void {
  if (sendPart(sheet, brush.canvas, place * size)) return;
  const context = (sheet.image as HTMLCanvasElement).getContext("2d")!;
  context.clearRect(place * size, 0, size, size);
  context.drawImage(brush.canvas, place * size, 0);
}

/** Resting balls are upright. Those that aren't yet are repainted in the next frames. */
export function settleFaces({ all }: Balls): void {
  for (const ball of all) {
    ball.pose = upright();
    ball.settled = 0;
    ball.isOutdated = !ball.isUpright;
  }
}
