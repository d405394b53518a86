import type Engine from "phaser";

/*
 * Everything that boards use of the engine beyond its documented interface. Any upgrade may change
 * it, so check this file after each one. The build fails if a source file or a text below is
 * missing, and `internals.test.ts` fails if a member is.
 */

/** Code in the engine's source files that the build replaces. */
export const REPLACED: readonly { file: string; text: RegExp; ours: string }[] = [
  {
    // The engine measures fonts with a sample text. Its own sample has a character that would
    // download another font file.
    file: "gameobjects/text/TextStyle.js",
    text: /'\|M[^q']+qgy'(?= ])/g,
    ours: "'|M\u00c9qgy'",
  },
  {
    // Checking the support for compressed textures blocks the page, and boards have none.
    file: "renderer/webgl/WebGLRenderer.js",
    text: /this\.getCompressedTextures\(\)/g,
    ours: "{}",
  },
  {
    // The engine checks whether a touch is still on the board. `elementFromPoint` would force a
    // layout for every touch event.
    file: "input/InputManager.js",
    text: /document\.elementFromPoint\(changedTouch\.clientX, changedTouch\.clientY\)/g,
    ours: "this.scaleManager.canvasBounds.contains(changedTouch.pageX, changedTouch.pageY) && this.canvas",
  },
];

/** Path prefixes of source files that the engine's core imports but boards don't use. */
export const LEFT_OUT: readonly string[] = [
  // Full-screen effects and their renderers.
  "renderer/webgl/renderNodes/filters/",
  "filters/(?!Mask|Controller|index)",
  // Point lights, meshes, ropes, GPU tile maps and dynamic textures.
  "renderer/webgl/renderNodes/BatchHandlerPointLight",
  "renderer/webgl/renderNodes/BatchHandlerStrip",
  "renderer/webgl/renderNodes/DynamicTextureHandler",
  "renderer/webgl/renderNodes/submitter/SubmitterMeshToQuad",
  "renderer/webgl/renderNodes/submitter/SubmitterTilemapGPULayer",
  "renderer/webgl/shaders/PointLight-",
  "renderer/webgl/shaders/TilemapGPULayer-",
  "gameobjects/components/PathFollower",
  "textures/DynamicTexture",
  // Unused texture formats, and screenshots.
  "textures/parsers/AtlasXML",
  "textures/parsers/KTX",
  "textures/parsers/PCT",
  "textures/parsers/PVR",
  "textures/parsers/UnityYAML",
  "renderer/snapshot/WebGLSnapshot",
  "renderer/snapshot/CanvasSnapshot",
  // 3D mathematics.
  "math/Euler",
  "math/Hash",
  "math/Matrix3",
  "math/Quaternion",
  "math/RotateVec3",
  "math/Vector4",
];

/**
 * For browsers without Web Audio, which the application doesn't support. The build replaces it by
 * the engine's silent sound manager.
 */
export const OLD_AUDIO = "sound/html5/HTML5Audio";

/** The engine's status of a scene that was shut down. Destroyed scenes have a higher one. */
export const SCENE_SHUT_DOWN = 8;

/** Includes timers that the clock adds in its next frame. */
export function timersOf(scene: Engine.Scene): Engine.Time.TimerEvent[] {
  const clock = scene.time as unknown as Record<
    "_active" | "_pendingInsertion",
    Engine.Time.TimerEvent[]
  >;
  return clock ? [...clock._active, ...clock._pendingInsertion] : [];
}

/** Methods that start motion, by the scene's member. */
const MOTION_STARTERS = {
  tweens: ["add", "addMultiple", "addCounter", "chain", "existing", "resumeAll"],
  time: ["addEvent"],
  load: ["start"],
  sound: ["play", "add"],
} as const;

/** Calls back before the scene starts any tween, timer, sound or download. */
export function beforeMotion(scene: Engine.Scene, callback: () => void): void {
  for (const [member, names] of Object.entries(MOTION_STARTERS)) {
    const plugin = scene[member as keyof typeof MOTION_STARTERS] as unknown as
      | Record<string, (...args: unknown[]) => unknown>
      | undefined;
    if (!plugin) continue;
    for (const name of names) {
      const start = plugin[name]!;
      plugin[name] = (...args) => {
        callback();
        return start.apply(plugin, args);
      };
    }
  }
}

/** Stops the engine's animation frames. `loop.tick()` still draws single ones. */
export function stopFrames({ loop }: Engine.Game): void {
  loop.raf.stop();
}

/**
 * Excludes the time without frames from the loop's clock. Otherwise the next animation would jump
 * to its end.
 */
export function resumeFrames({ loop }: Engine.Game): void {
  const now = performance.now();
  loop.time += now - loop.lastTime;
  loop.lastTime = now;
  loop.raf.start(loop.step.bind(loop), false, 0);
}

/**
 * Draws a frame without resuming the audio context, which the engine otherwise does while the page
 * has the focus.
 */
export function tickWithoutSound({ loop, sound }: Engine.Game): void {
  const { gameLostFocus } = sound;
  sound.gameLostFocus = true;
  loop.tick();
  sound.gameLostFocus = gameLostFocus;
}

export interface GameWithSound {
  config: { audio?: { context?: AudioContext | null } | null };
  sound: { destroy(): void };
  events: {
    once(event: "destroy", listener: () => void): unknown;
    off(event: "destroy", listener: () => void, context: unknown): unknown;
  };
}

/**
 * Keeps the engine from destroying the sound manager together with the game. Returns a function that
 * destroys it.
 */
export function detachSound({ sound, events }: GameWithSound): () => void {
  events.off("destroy", sound.destroy, sound);
  return () => sound.destroy();
}

/**
 * Calls back when the engine drops a tween. The engine itself has an event only for tweens that
 * end.
 */
export function onTweenDropped(tween: Engine.Tweens.Tween, callback: () => void): void {
  for (const end of ["destroy", "setRemovedState"] as const) {
    const drop = tween[end].bind(tween);
    tween[end] = () => {
      drop();
      callback();
    };
  }
}

/**
 * Calls back once per frame. The engine's own event comes for each animated value, with the
 * progress of the previous frame.
 */
export function afterEachFrame(tween: Engine.Tweens.Tween, callback: () => void): void {
  const update = tween.update.bind(tween);
  tween.update = (delta) => {
    const over = update(delta);
    if (!tween.isDestroyed()) callback();
    return over;
  };
}

/** Sets by how many milliseconds tweens advance in a frame. */
export function setTweenStep(
  { prototype }: typeof Engine.Tweens.TweenManager,
  stepOf: (loop: Engine.Core.TimeStep) => number,
): void {
  Object.assign(prototype, {
    getDelta(this: Engine.Tweens.TweenManager) {
      return stepOf(this.scene.sys.game.loop);
    },
  });
}

/** Sets the size of a texture in game units, independent of its pixels. */
export function setFrameSize(frame: Engine.Textures.Frame, width: number, height: number): void {
  Object.assign(frame, { width, height, cutWidth: width, cutHeight: height });
  frame.halfWidth = Math.floor(width / 2);
  frame.halfHeight = Math.floor(height / 2);
  const { sourceSize } = (frame as unknown as { data: { sourceSize: { w: number; h: number } } })
    .data;
  sourceSize.w = width;
  sourceSize.h = height;
}

interface DrawingNodes {
  setMaxParallelTextureUnits(count: number): void;
  getNode(name: string): { programManager: { getCurrentProgramSuite(): unknown } };
}

/** The renderers of pictures and texts, of plain shapes, and of lines. */
const DRAWING_NODES = ["BatchHandlerQuad", "BatchHandlerTriFlat", "BatchHandlerShape"];

/** Compiles the shader programs that draw with one texture at a time. */
export function buildPrograms({ renderNodes }: Engine.Renderer.WebGL.WebGLRenderer): void {
  const nodes = renderNodes as unknown as DrawingNodes;
  nodes.setMaxParallelTextureUnits(1);
  for (const name of DRAWING_NODES) nodes.getNode(name).programManager.getCurrentProgramSuite();
}

interface ShapeBatch {
  programManager: {
    uniforms: Record<string, unknown>;
    setUniform(name: string, value: unknown): void;
  };
  setupUniforms(target: { useCanvas: boolean }): void;
}

/**
 * Where two lines of an outline meet, the engine's shader decides by canvas pixel which of them to
 * draw. On a canvas with more pixels than game units it would look in the wrong place, and whole
 * sides of a shape would be missing.
 */
export function scaleOutlines(
  { renderNodes }: Engine.Renderer.WebGL.WebGLRenderer,
  density: () => number,
): void {
  const batch = renderNodes.getNode("BatchHandlerShape") as unknown as ShapeBatch;
  const setupUniforms = batch.setupUniforms.bind(batch);
  batch.setupUniforms = (target) => {
    setupUniforms(target);
    if (!target.useCanvas) return;
    const { programManager } = batch;
    const [x, y, left, bottom] = programManager.uniforms.uFragToContext as number[];
    programManager.setUniform("uFragToContext", [x! / density(), y! / density(), left, bottom]);
  };
}

/** Draws one picture on a canvas without WebGL. */
export type DrawPicture = (
  sprite: Engine.GameObjects.Image,
  frame: Engine.Textures.Frame,
  ...rest: unknown[]
) => void;

export function replacePictureDrawing(
  renderer: Engine.Renderer.Canvas.CanvasRenderer,
  replace: (draw: DrawPicture) => DrawPicture,
): void {
  const drawing = renderer as unknown as { batchSprite: DrawPicture };
  drawing.batchSprite = replace(drawing.batchSprite.bind(renderer));
}

/**
 * Uploads `part` at column `x` of the texture and leaves the rest of it unchanged. Returns false
 * without WebGL.
 */
export function sendPart(
  { glTexture, renderer }: Engine.Textures.TextureSource,
  part: HTMLCanvasElement,
  x: number,
): boolean {
  if (!glTexture) return false;
  const { gl, glTextureUnits, glWrapper } = renderer as Engine.Renderer.WebGL.WebGLRenderer;
  const { flipY, pma: premultiplyAlpha } = glTexture;
  glTextureUnits.bind(glTexture, 0);
  glWrapper.updateTexturing({ texturing: { flipY, premultiplyAlpha } });
  gl.texSubImage2D(gl.TEXTURE_2D, 0, x, 0, gl.RGBA, gl.UNSIGNED_BYTE, part);
  return true;
}
