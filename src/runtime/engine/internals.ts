import type Engine from "phaser";

/*
 * All that boards take from the engine past what it documents. An upgrade may change any of it without a word:
 * then go through this file. The build fails when a source file or a text below has gone, and
 * `internals.test.ts` when a member has.
 */

/** Texts in the engine's source files that the build replaces. */
export const REPLACED: readonly { file: string; text: RegExp; ours: string }[] = [
  {
    // By this the engine measures a font; its own has letters of which one costs a font file of its own.
    file: "gameobjects/text/TextStyle.js",
    text: /'\|M[^q']+qgy'(?= ])/g,
    ours: "'|M\u00c9qgy'",
  },
  {
    // The browser asks the graphics chip about each format of compressed pictures and waits. We have none.
    file: "renderer/webgl/WebGLRenderer.js",
    text: /this\.getCompressedTextures\(\)/g,
    ours: "{}",
  },
  {
    // To find out whether a finger is still on the board, the browser would lay out the page at each of its moves.
    file: "input/InputManager.js",
    text: /document\.elementFromPoint\(changedTouch\.clientX, changedTouch\.clientY\)/g,
    ours: "this.scaleManager.canvasBounds.contains(changedTouch.pageX, changedTouch.pageY) && this.canvas",
  },
];

/** Source files that the engine's core names but no board asks for, by how their paths begin. */
export const LEFT_OUT: readonly string[] = [
  // Full-screen effects, and what draws them.
  "renderer/webgl/renderNodes/filters/",
  "filters/(?!Mask|Controller|index)",
  // Objects that are never on a board: lamps, meshes, ropes, map layers, textures painted anew.
  "renderer/webgl/renderNodes/BatchHandlerPointLight",
  "renderer/webgl/renderNodes/BatchHandlerStrip",
  "renderer/webgl/renderNodes/DynamicTextureHandler",
  "renderer/webgl/renderNodes/submitter/SubmitterMeshToQuad",
  "renderer/webgl/renderNodes/submitter/SubmitterTilemapGPULayer",
  "renderer/webgl/shaders/PointLight-",
  "renderer/webgl/shaders/TilemapGPULayer-",
  "gameobjects/components/PathFollower",
  "textures/DynamicTexture",
  // Picture formats that we do not draw in.
  "textures/parsers/AtlasXML",
  "textures/parsers/KTX",
  "textures/parsers/PCT",
  "textures/parsers/PVR",
  "textures/parsers/UnityYAML",
  "renderer/snapshot/WebGLSnapshot",
  "renderer/snapshot/CanvasSnapshot",
  // Mathematics of three dimensions.
  "math/Euler",
  "math/Hash",
  "math/Matrix3",
  "math/Quaternion",
  "math/RotateVec3",
  "math/Vector4",
];

/** Only for browsers without Web Audio, which the application does not run on: the engine's silence replaces it. */
export const OLD_AUDIO = "sound/html5/HTML5Audio";

/** The engine's number for a scene that was shut down; a destroyed one has a higher one. */
export const SCENE_SHUT_DOWN = 8;

/** Timers of the scene's clock that have not ended. */
export function timersOf(scene: Engine.Scene): Engine.Time.TimerEvent[] {
  const clock = scene.time as unknown as Record<
    "_active" | "_pendingInsertion",
    Engine.Time.TimerEvent[]
  >;
  return clock ? [...clock._active, ...clock._pendingInsertion] : [];
}

/** Calls that start a motion, by the scene's member. */
const MOTION_STARTERS = {
  tweens: ["add", "addMultiple", "addCounter", "chain", "existing", "resumeAll"],
  time: ["addEvent"],
  load: ["start"],
  sound: ["play", "add"],
} as const;

/** Calls back before each motion, timer, sound or load that the scene starts. */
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

/** Stops the frames that the engine asks the browser for. Its loop can still be told to `tick`. */
export function stopFrames({ loop }: Engine.Game): void {
  loop.raf.stop();
}

/** Leaves the time without frames out of the loop's count, or the next motion would jump to its end. */
export function resumeFrames({ loop }: Engine.Game): void {
  const now = performance.now();
  loop.time += now - loop.lastTime;
  loop.lastTime = now;
  loop.raf.start(loop.step.bind(loop), false, 0);
}

/** Draws a frame in which the engine does not wake the audio context, as it does in any with the focus. */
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

/** Sound no longer ends with the game by itself. Returns what ends it. */
export function takeSoundFromEnd({ sound, events }: GameWithSound): () => void {
  events.off("destroy", sound.destroy, sound);
  return () => sound.destroy();
}

/** The engine tells nobody that it drops a tween, only that one has ended. */
export function whenDropped(tween: Engine.Tweens.Tween, callback: () => void): void {
  for (const end of ["destroy", "setRemovedState"] as const) {
    const drop = tween[end].bind(tween);
    tween[end] = () => {
      drop();
      callback();
    };
  }
}

/** The engine reports each value of a tween alone, and the progress of the frame before. */
export function afterEachFrame(tween: Engine.Tweens.Tween, callback: () => void): void {
  const update = tween.update.bind(tween);
  tween.update = (delta) => {
    const over = update(delta);
    if (!tween.isDestroyed()) callback();
    return over;
  };
}

/** Sets how many milliseconds of a frame tweens go on by. */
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

/** Tells the engine that a picture is so large in game units, however many pixels it has. */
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

/** What draws pictures and texts, plain shapes, and lines. */
const DRAWING_NODES = ["BatchHandlerQuad", "BatchHandlerTriFlat", "BatchHandlerShape"];

/** Builds the chip's programs that draw with one texture at a time. */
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
 * Where two lines of an outline meet, the engine asks which of them a pixel of the canvas belongs to. On a
 * canvas with more pixels than game units it would look for it in the wrong place: whole sides of a shape
 * would be missing.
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

/** Draws one picture on the plain canvas. */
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

/** Sends a part of a texture to the graphics chip, and leaves the rest there alone. False where there is no chip. */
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
