/*
 * Shows two rows of repeated pictures behind the course, each scrolling at its own pace.
 * `landscapePictures` describes the pictures of an environment, including a painted substitute,
 * and `createLandscape` looks them up again by the same keys, so they must be registered before
 * the first `paint`. Textures and sky colour change only when the environment does, while position
 * and scale are set on each call.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { BoardPicture } from "@/runtime/scene/pictures";
import type { Environment } from "../../course";
import { cssColor, PALETTES } from "./palette";
import { VIEW_WIDTH, type View } from "./view";

/* Sky and hills in the background, with parallax scrolling. */

interface Layer {
  name: "far" | "mid";
  width: number;
  height: number;
  depth: number;
  alpha: number;
  /** Units of scrolling per metre of the course. */
  pace: number;
  /** Vertical centre and least height, as fractions of the view's height. */
  middle: number;
  cover: number;
}

const LAYERS: readonly Layer[] = [
  { name: "far", width: 540, height: 900, depth: 1, alpha: 0.7, pace: 1.36, middle: 0.5, cover: 1 },
  {
    name: "mid",
    width: 600,
    height: 600,
    depth: 2,
    alpha: 0.65,
    pace: 4.08,
    middle: 0.525,
    cover: 0.39,
  },
];

/**
 * At scroll offsets near a full width, the first two copies are both left of the screen, and the
 * third one fills it.
 */
const COPIES = 3;

const keyOf = (environment: Environment, layer: Layer["name"]) => `hill-${environment}-${layer}`;

export function landscapePictures(environment: Environment, assets: string): BoardPicture[] {
  return LAYERS.map(({ name, width, height }) => ({
    key: keyOf(environment, name),
    address: `${assets}${environment}-${name}.webp`,
    width,
    height,
    isSoft: true,
    paint: (context) => paintHills(context, environment, name, width, height),
  }));
}

/** Shown until the image loads. Both ends have the same height, so that copies join seamlessly. */
function paintHills(
  context: CanvasRenderingContext2D,
  environment: Environment,
  layer: Layer["name"],
  width: number,
  height: number,
): void {
  const { sky, silhouette, rim } = PALETTES[environment];
  // Only the far layer gets an opaque sky. The mid layer stays transparent above its hills, so
  // that the far one shows through.
  if (layer === "far") {
    context.fillStyle = cssColor(sky);
    context.fillRect(0, 0, width, height);
  }
  const crest = height * (layer === "far" ? 0.58 : 0.45);
  context.globalAlpha = layer === "far" ? 0.25 : 0.5;
  context.fillStyle = cssColor(layer === "far" ? silhouette : rim);
  context.beginPath();
  context.moveTo(0, height);
  for (let x = 0; x <= width; x += 10) {
    // Both sine waves make whole numbers of turns, 2 and 5, over the width, which gives the ends
    // equal heights. The widths must be multiples of 10, or the loop would stop before the right
    // end.
    const turn = (2 * Math.PI * x) / width;
    context.lineTo(x, crest - 34 * Math.sin(2 * turn + 1) - 14 * Math.sin(5 * turn));
  }
  context.lineTo(width, height);
  context.fill();
}

export interface Landscape {
  paint(view: View, environment: Environment): void;
}

export function createLandscape(scene: Engine.Scene): Landscape {
  const rows = LAYERS.map((layer) => ({
    layer,
    images: Array.from({ length: COPIES }, () =>
      scene.add
        .image(0, 0, "__DEFAULT")
        .setDepth(layer.depth)
        .setAlpha(layer.alpha)
        .setVisible(false),
    ),
  }));
  // Null until the first `paint`, which therefore always sets the textures.
  let shown: Environment | null = null;

  function change(environment: Environment): void {
    shown = environment;
    // The sky is the CSS background of the canvas, which costs no GPU time.
    scene.game.canvas.style.backgroundColor = cssColor(PALETTES[environment].sky);
    for (const { layer, images } of rows) {
      for (const image of images) image.setTexture(keyOf(environment, layer.name)).visible = true;
    }
  }

  return {
    paint(view, environment) {
      if (environment !== shown) change(environment);
      for (const { layer, images } of rows) {
        const { width, height, pace, middle, cover } = layer;
        const least = view.height * cover;
        // The larger factor wins: the picture is at least 1.1 times as wide as the view and covers
        // the required height. For a view 720 high, the far layer needs at least 720 / 900 = 0.8.
        const scale = Math.max((VIEW_WIDTH * 1.1) / width, least / height);
        const shownWidth = width * scale;
        const offset = view.still ? 0 : (view.x * pace) % shownWidth;
        images.forEach((image, copy) => {
          // With a shown width of 600 and an offset of 150, the centres are at −450, 150 and 750,
          // so the copies join at −150 and 450.
          image.x = copy * shownWidth - offset - shownWidth / 2;
          image.y = view.height * middle;
          image.setScale(scale);
          // Usually only two copies are visible.
          image.visible = image.x + shownWidth / 2 > 0 && image.x - shownWidth / 2 < VIEW_WIDTH;
        });
      }
    },
  };
}
