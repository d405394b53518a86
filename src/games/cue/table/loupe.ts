import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { CueTableSpec } from "../tablePhysics";
import { onBoard } from "./aids";
import type { AimGuide, GuideHit } from "./aimGuide";
import { fillDisc, strokeLine, strokeRing } from "./shapes";
import { ballPx, boardHeightPx, boardWidthPx, clampNumber, type Place } from "./units";

/** A magnifier that shows where the cue ball will hit the other ball. */
export interface Loupe {
  camera: Engine.Cameras.Scene2D.Camera;
  /**
   * `fine` are the thinner lines that only the magnifier shows, `frame` is its border on the board.
   */
  fine: Engine.GameObjects.Graphics;
  frame: Engine.GameObjects.Graphics;
  /** The current position. It changes only when the magnifier would be in the way. */
  at: Place | null;
}

const ZOOM = 3;
const WANTED_CSS_PX = 96;
const EDGE_PX = 14;
const SPOTS_ACROSS = [0, 0.5, 1];
const SPOTS_DOWN = [0, 0.25, 0.5, 0.75, 1];
/** How much more room another position must have before the magnifier moves there. */
const WORTH_MOVING_PX = 60;
/** The hand below the finger may come this much closer to the magnifier than the fingertip. */
const HAND_PX = 100;
const BRASS = hexColorToInt(GAME_COLORS.brass);
const IVORY = hexColorToInt(GAME_COLORS.tileIvory);
const DANGER = hexColorToInt(GAME_COLORS.danger);
const SHADOW = hexColorToInt(GAME_COLORS.frameShadow);

/**
 * `coarse` are objects that the magnifier leaves out, because their thick lines would hide the
 * contact.
 */
export function createLoupe(
  scene: Engine.Scene,
  depth: number,
  coarse: readonly Engine.GameObjects.GameObject[],
): Loupe {
  const camera = scene.cameras.add(0, 0, 1, 1, false, "cue-contact");
  camera.setZoom(ZOOM).setVisible(false).setBackgroundColor(SHADOW);
  const fine = scene.add.graphics().setDepth(depth);
  const frame = scene.add.graphics().setDepth(depth);
  camera.ignore([...coarse, frame]);
  scene.cameras.main.ignore(fine);
  return { camera, fine, frame, at: null };
}

export function hideLoupe({ camera, fine, frame }: Loupe): void {
  camera.setVisible(false);
  fine.clear();
  frame.clear();
}

export interface LoupeScene {
  table: CueTableSpec;
  /** Board pixels per screen pixel. */
  scale: number;
  cue: Place;
  guide: AimGuide & { hit: GuideHit };
  /** The finger's position if it is aiming on the board. */
  finger: Place | null;
}

export function showLoupe(loupe: Loupe, { table, scale, cue, guide, finger }: LoupeScene): void {
  const { camera, fine, frame } = loupe;
  const diameter = ballPx(table);
  const board = boardWidthPx(table);
  const least = Math.max(0.23 * board, (6 * diameter + 36) / 0.9);
  const width = Math.round(clampNumber(WANTED_CSS_PX * scale, least, 0.37 * board));
  const height = Math.round(0.9 * width);
  const [from, ghost, object] = [onBoard(cue), onBoard(guide.end), onBoard(guide.hit.object)];
  const touch: Place = [(ghost[0] + object[0]) / 2, (ghost[1] + object[1]) / 2];
  const [x, y] = freePlace(loupe, table, width, height, [from, ghost, object, touch, finger]);
  camera
    .setViewport(x, y, width, height)
    .centerOn(...touch)
    .setVisible(true);

  const { legal, objectDir } = guide.hit;
  const color = legal ? IVORY : DANGER;
  const radius = diameter / 2;
  fine.clear();
  strokeLine(fine, from, ghost, 1.6, color, 0.9);
  fillDisc(fine, ghost, radius, color, 0.13);
  strokeRing(fine, ghost, radius - 0.5, 1.2, color, 1);
  if (legal) {
    const [dx, dy] = objectDir;
    const far: Place = [object[0] + 150 * dx, object[1] + 150 * dy];
    strokeLine(fine, object, far, 1.6, color, 0.9);
  }
  fillDisc(fine, touch, 2.1, SHADOW, 1);
  fillDisc(fine, touch, 1.3, color, 1);

  frame.clear();
  frame.lineStyle(11, SHADOW, 0.5).strokeRect(x, y, width, height);
  frame.lineStyle(5, BRASS, 1).strokeRect(x, y, width, height);
}

/** The position farthest from the aiming line, the balls and the hand. */
function freePlace(
  loupe: Loupe,
  table: CueTableSpec,
  width: number,
  height: number,
  [cue, ghost, object, touch, finger]: [Place, Place, Place, Place, Place | null],
): Place {
  const [acrossPx, downPx] = [boardWidthPx(table) - width, boardHeightPx(table) - height];
  const spots = SPOTS_ACROSS.flatMap((across) =>
    SPOTS_DOWN.map(
      (down): Place => [
        EDGE_PX + across * (acrossPx - 2 * EDGE_PX),
        EDGE_PX + down * (downPx - 2 * EDGE_PX),
      ],
    ),
  );
  const isSame = (one: Place, other: Place | null) =>
    other !== null && one[0] === other[0] && one[1] === other[1];
  let best = spots[0]!;
  let most = Number.NEGATIVE_INFINITY;
  for (const spot of spots) {
    const middle: Place = [spot[0] + width / 2, spot[1] + height / 2];
    const room = Math.min(
      distanceToLine(middle, cue, ghost),
      distanceToLine(middle, touch, object),
      finger ? distanceToHand(middle, finger, boardHeightPx(table)) : Number.POSITIVE_INFINITY,
    );
    const worth = room + (isSame(spot, loupe.at) ? WORTH_MOVING_PX : 0);
    if (worth <= most) continue;
    most = worth;
    best = spot;
  }
  loupe.at = best;
  return best;
}

function distanceToHand(middle: Place, finger: Place, bottom: number): number {
  const wrist: Place = [finger[0], Math.max(finger[1], bottom)];
  const toFinger = distanceToLine(middle, finger, finger);
  return Math.min(toFinger, HAND_PX + distanceToLine(middle, finger, wrist));
}

function distanceToLine([x, y]: Place, [fromX, fromY]: Place, [toX, toY]: Place): number {
  const [dx, dy] = [toX - fromX, toY - fromY];
  const length2 = dx * dx + dy * dy;
  const along = length2 && clampNumber(((x - fromX) * dx + (y - fromY) * dy) / length2, 0, 1);
  return Math.hypot(x - fromX - along * dx, y - fromY - along * dy);
}
