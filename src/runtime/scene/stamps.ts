import type { Engine } from "@/runtime/engine/engine";
import { paintDensity } from "@/runtime/engine/screenDensity";
import { wakeBoard } from "@/runtime/engine/wake";
import { loadImage } from "./canvasDrawing";
import { isOpen } from "./sceneEnd";

/*
 * For many small things that are redrawn in every frame, such as sparks, flags or signs. All are
 * painted once on a single texture, so that the GPU draws them in one call, and no frame allocates
 * objects. Vector drawings would take many times as long.
 *
 *     const MARKS = {
 *       spark: { width: 16, height: 16, paint: (context) => { … } },
 *       flag: { width: 24, height: 40, anchor: [0, 1], paint: paintFlag },
 *     };
 *     const stamps = createStamps(scene, paintStampSheet(scene, "kite-marks", MARKS), 5);
 *
 *     stamps.begin();
 *     stamps.put("flag", x, y, 24, 40);
 *     stamps.put("spark", x, y, 8, 8, GOLD, 0.5);
 *     stamps.end();
 */

export interface StampDrawing {
  width: number;
  height: number;
  /**
   * The point of the drawing that is placed at `x`, `y` and that it rotates around, from 0 to 1.
   * Defaults to the centre.
   */
  anchor?: readonly [number, number];
  /** A picture that replaces the drawing; see `showStampFiles`. */
  file?: string;
  /** White parts take the tint that is passed to `put`. */
  paint(context: CanvasRenderingContext2D, width: number, height: number): void;
}

export interface StampSheet<Name extends string> {
  texture: string;
  drawings: Readonly<Record<Name, StampDrawing>>;
}

type Painter = StampDrawing["paint"];

export interface Stamps<Name extends string> {
  begin(): void;
  put(
    name: Name,
    x: number,
    y: number,
    width: number,
    height: number,
    tint?: number,
    alpha?: number,
    rotation?: number,
  ): void;
  /** Hides the images that this frame didn't use. */
  end(): void;
}

const SHEET_WIDTH = 512;
const PATIENCE_MS = 60_000;
/** Keeps neighbours on the sheet from showing through at the edges. */
const GAP = 2;
const WHITE = 0xffffff;

/** Paints the sheet once per game. */
export function paintStampSheet<Name extends string>(
  scene: Engine.Scene,
  key: string,
  drawings: Readonly<Record<Name, StampDrawing>>,
): StampSheet<Name> {
  const sheet = { texture: key, drawings };
  if (scene.textures.exists(key)) return sheet;
  const density = paintDensity();
  const entries = Object.entries<StampDrawing>(drawings);
  const places = layOut(entries.map(([, drawing]) => drawing));
  const canvas = document.createElement("canvas");
  canvas.width = SHEET_WIDTH * density;
  canvas.height = Math.ceil(places.height * density);
  const texture = scene.textures.addImage(key, canvas as never);
  entries.forEach(([name, { width, height }], index) => {
    const { x, y } = places.at[index]!;
    texture?.add(name, 0, x * density, y * density, width * density, height * density);
  });
  paintStamps(scene, sheet, drawings);
  return sheet;
}

/**
 * Loads the sheet's pictures and shows them only if all have loaded, because a picture among
 * drawings looks broken. Returns the number of files that failed.
 */
export async function showStampFiles<Name extends string>(
  scene: Engine.Scene,
  sheet: StampSheet<Name>,
): Promise<number> {
  const entries = Object.entries<StampDrawing>(sheet.drawings).filter(([, { file }]) => file);
  const images = await Promise.all(entries.map(([, { file }]) => loadImage(file!, PATIENCE_MS)));
  if (!isOpen(scene)) return 0;
  const painters: Record<string, { paint: Painter }> = {};
  entries.forEach(([name], index) => {
    const image = images[index];
    if (!image) return;
    painters[name] = {
      paint(context, width, height) {
        context.imageSmoothingQuality = "high";
        context.drawImage(image, 0, 0, width, height);
      },
    };
  });
  const missing = images.filter((image) => !image).length;
  if (missing === 0) paintStamps(scene, sheet, painters);
  wakeBoard(scene.game);
  return missing;
}

function paintStamps(
  scene: Engine.Scene,
  { texture: key, drawings }: StampSheet<string>,
  painters: Readonly<Record<string, { paint: Painter }>>,
): void {
  const texture = scene.textures.get(key);
  const source = texture.source[0]!;
  const context = (source.image as HTMLCanvasElement).getContext("2d", {
    willReadFrequently: true,
  })!;
  const density = paintDensity();
  for (const [name, { paint }] of Object.entries(painters)) {
    const { cutX, cutY } = texture.get(name);
    const { width, height } = drawings[name]!;
    context.save();
    context.translate(cutX, cutY);
    context.scale(density, density);
    context.clearRect(0, 0, width, height);
    paint(context, width, height);
    context.restore();
  }
  source.update();
}

/** Arranges the drawings in rows, each as high as its tallest drawing. */
function layOut(drawings: readonly StampDrawing[]) {
  const at: { x: number; y: number }[] = [];
  let [x, y, row] = [0, 0, 0];
  for (const { width, height } of drawings) {
    if (x + width > SHEET_WIDTH) {
      y += row + GAP;
      [x, row] = [0, 0];
    }
    at.push({ x, y });
    x += width + GAP;
    row = Math.max(row, height);
  }
  return { at, height: y + row };
}

/** `place` is a depth of the scene, or a container that can be moved or faded as a whole. */
export function createStamps<Name extends string>(
  scene: Engine.Scene,
  { texture, drawings }: StampSheet<Name>,
  place: number | Engine.GameObjects.Container,
): Stamps<Name> {
  const images: Engine.GameObjects.Image[] = [];
  const names: Name[] = [];
  let used = 0;
  let shown = 0;

  return {
    begin() {
      used = 0;
    },
    put(name, x, y, width, height, tint = WHITE, alpha = 1, rotation = 0) {
      let image = images[used];
      if (!image) {
        image = scene.add.image(0, 0, texture, name);
        if (typeof place === "number") image.setDepth(place);
        else place.add(image);
        images.push(image);
      }
      if (names[used] !== name) {
        const [anchorX, anchorY] = drawings[name].anchor ?? [0.5, 0.5];
        image.setFrame(name).setOrigin(anchorX, anchorY);
        names[used] = name;
      }
      image.x = x;
      image.y = y;
      image.scaleX = width / image.frame.realWidth;
      image.scaleY = height / image.frame.realHeight;
      image.rotation = rotation;
      image.alpha = alpha;
      image.tint = tint;
      image.visible = true;
      used += 1;
    },
    end() {
      for (let index = used; index < shown; index++) images[index]!.visible = false;
      shown = used;
    },
  };
}
