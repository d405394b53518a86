/*
 * Gives the canvas renderer tinted pictures by swapping each frame for a painted copy just before
 * drawing. Copies are cached per texture source, by frame name and tint, and dropped when the
 * source is updated, as they would show old pixels.
 */
import type { Engine } from "./engine";
import { type DrawPicture, replacePictureDrawing } from "./internals";

type Frame = Engine.Textures.Frame;

const WHITE = 0xffffff;
/** Keeps tints that change continuously from filling the memory. */
const MAX_FRAMES = 300;

/** Without WebGL the engine ignores tints, so tinted pictures are painted here. */
export function tintPictures(renderer: Engine.Renderer.Canvas.CanvasRenderer): void {
  replacePictureDrawing(renderer, (draw): DrawPicture => {
    return (sprite, frame, ...rest) => {
      // Only the top-left corner's tint counts, for the whole picture.
      const { tintTopLeft: tint = WHITE, isCropped } = sprite;
      draw(sprite, tint === WHITE || isCropped ? frame : tintedFrame(frame, tint), ...rest);
    };
  });
}

const painted = new WeakMap<Engine.Textures.TextureSource, Map<string, Frame>>();

function tintedFrame(frame: Frame, tint: number): Frame {
  const { source } = frame;
  let frames = painted.get(source);
  if (!frames) {
    frames = new Map();
    painted.set(source, frames);
    forgetWhenRepainted(source, frames);
  }
  const key = `${frame.name} ${tint}`;
  const known = frames.get(key);
  if (known) return known;
  // The limit holds for each source separately; reaching it empties that source's map.
  if (frames.size >= MAX_FRAMES) frames.clear();
  // Inherits everything from the real frame, which stays unchanged. Only the image and the
  // position differ: the copy holds nothing but this cut, so it starts at 0, 0.
  const tinted = Object.create(frame, {
    source: { value: Object.create(source, { image: { value: paint(frame, tint) } }) },
    canvasData: { value: { x: 0, y: 0 } },
  });
  frames.set(key, tinted);
  return tinted;
}

function forgetWhenRepainted(
  source: Engine.Textures.TextureSource,
  frames: Map<string, Frame>,
): void {
  const update = source.update.bind(source);
  source.update = () => {
    frames.clear();
    update();
  };
}

function paint(frame: Frame, tint: number): HTMLCanvasElement {
  const { cutX, cutY, cutWidth, cutHeight, source } = frame;
  const canvas = document.createElement("canvas");
  canvas.width = Math.max(1, Math.ceil(cutWidth));
  canvas.height = Math.max(1, Math.ceil(cutHeight));
  const context = canvas.getContext("2d")!;
  const draw = () =>
    context.drawImage(
      source.image as HTMLCanvasElement,
      cutX,
      cutY,
      cutWidth,
      cutHeight,
      0,
      0,
      cutWidth,
      cutHeight,
    );
  draw();
  context.globalCompositeOperation = "multiply";
  // Without padding, 0x00ff00 would become `#ff00`, which CSS reads as a different, transparent
  // colour.
  context.fillStyle = `#${tint.toString(16).padStart(6, "0")}`;
  context.fillRect(0, 0, canvas.width, canvas.height);
  // `fillRect` has also coloured the transparent parts; this clears them again.
  context.globalCompositeOperation = "destination-in";
  draw();
  return canvas;
}
