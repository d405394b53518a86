import { tintPictures } from "./canvasTints";
import { type Engine, GameEngine } from "./engine";
import { scaleOutlines } from "./internals";
import { MAX_DENSITY } from "./screenDensity";

const DENSITY_STEP = 0.25;

/**
 * Draws a board at the screen's resolution. The engine's canvas has one pixel per game unit: too few
 * on most phones, which would blur the board, and too many for large boards, which would be slow.
 * The engine still calculates in game units.
 */
export function sharpen(game: Engine.Game): void {
  const { canvas, scale } = game;
  const { gl } = game.renderer as Partial<Engine.Renderer.WebGL.WebGLRenderer>;
  if (!gl) {
    tintPictures(game.renderer as Engine.Renderer.Canvas.CanvasRenderer);
    return;
  }
  let density = 1;
  const redrawAreas = scaleCanvasAreas(gl, () => density);
  scaleOutlines(game.renderer as Engine.Renderer.WebGL.WebGLRenderer, () => density);

  const fitCanvas = () => {
    const { width, height } = scale.baseSize;
    density = densityFor(canvas.clientWidth * devicePixelRatio, width);
    const [pixelWidth, pixelHeight] = [Math.round(width * density), Math.round(height * density)];
    if (canvas.width === pixelWidth && canvas.height === pixelHeight) return;
    canvas.width = pixelWidth;
    canvas.height = pixelHeight;
    redrawAreas();
    draw(game);
  };
  scale.on(GameEngine.Scale.Events.RESIZE, fitCanvas);
  fitCanvas();
}

/** Resizing clears the canvas, and a resting board would redraw it only half a second later. */
function draw({ renderer, scene }: Engine.Game): void {
  renderer.preRender();
  scene.render(renderer);
  renderer.postRender();
}

/**
 * Pixels per game unit, in coarse steps so that an animated layout doesn't resize the canvas in
 * every frame.
 */
function densityFor(shownPixels: number, units: number): number {
  const wanted = Math.ceil(shownPixels / units / DENSITY_STEP) * DENSITY_STEP;
  return Math.min(Math.max(wanted, DENSITY_STEP), MAX_DENSITY);
}

/**
 * Scales the viewport and scissor areas that the engine sets for the canvas, but not for its
 * framebuffers. Returns a function that applies them again.
 */
function scaleCanvasAreas(gl: WebGLRenderingContext, density: () => number): () => void {
  const apply = { viewport: gl.viewport.bind(gl), scissor: gl.scissor.bind(gl) };
  const areas = { viewport: [0, 0, 0, 0], scissor: [0, 0, 0, 0] };
  let onCanvas = true;

  const set = (name: keyof typeof areas) => {
    const factor = onCanvas ? density() : 1;
    const [x, y, width, height] = areas[name].map((edge) => Math.round(edge * factor));
    apply[name](x!, y!, width!, height!);
  };
  const setAll = () => {
    set("viewport");
    set("scissor");
  };
  for (const name of ["viewport", "scissor"] as const) {
    areas[name] = [...(gl.getParameter(name === "viewport" ? gl.VIEWPORT : gl.SCISSOR_BOX) ?? [])];
    gl[name] = (...area) => {
      areas[name] = area;
      set(name);
    };
  }
  const bind = gl.bindFramebuffer.bind(gl);
  gl.bindFramebuffer = (target, framebuffer) => {
    bind(target, framebuffer);
    onCanvas = framebuffer === null;
    setAll();
  };
  return setAll;
}
