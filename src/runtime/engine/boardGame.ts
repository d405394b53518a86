import { boardAudio, keepSharedAudio } from "./boardAudio";
import { buildDrawingPrograms } from "./drawingPrograms";
import { type Engine, GameEngine } from "./engine";
import { redispatchPointerUp, suppressTouchEnd } from "./pointerRelay";
import { restWhenStill } from "./rest";
import { sharpen } from "./sharpness";

export interface BoardGameOptions {
  parent: HTMLElement;
  scene: Engine.Types.Core.GameConfig["scene"];
  /** In game units, scaled to fit the parent. */
  width: number;
  height: number;
  /** Defaults to both axes. */
  autoCenter?: Engine.Scale.Center;
}

/** For each picture that the scene preloads. The board opens without those that fail. */
const PICTURE_PATIENCE = { maxRetries: 2, timeout: 8000 };

/**
 * Pictures per draw call. The engine allocates a full batch at the start, by default several
 * megabytes.
 */
const BATCH_SIZE = 2048;

export function createBoardGame(options: BoardGameOptions): Engine.Game {
  const { parent, scene, width, height } = options;
  const game = new GameEngine.Game({
    type: GameEngine.AUTO,
    parent,
    transparent: true,
    banner: false,
    audio: boardAudio(),
    loader: PICTURE_PATIENCE,
    render: { batchSize: BATCH_SIZE },
    input: {
      // A second finger cancels the press of the first, so the engine must report it.
      activePointers: 2,
      mouse: { preventDefaultWheel: false },
      touch: { capture: false },
      windowEvents: false,
    },
    scale: {
      mode: GameEngine.Scale.ScaleModes.FIT,
      autoCenter: options.autoCenter ?? GameEngine.Scale.Center.CENTER_BOTH,
      width,
      height,
      // The table already observes the board's size. The engine's own check would force a layout
      // twice a second.
      resizeInterval: Number.POSITIVE_INFINITY,
    },
    scene,
  });
  const { DESTROY, READY } = GameEngine.Core.Events;
  game.events.once(READY, () => {
    suppressTouchEnd(game.canvas);
    const stop = redispatchPointerUp(game.canvas, () => !!game.input?.mousePointer?.isDown);
    game.events.once(DESTROY, stop);
    buildDrawingPrograms(game);
    sharpen(game);
    restWhenStill(game);
  });
  game.events.once(DESTROY, () => releaseGraphics(game));
  keepSharedAudio(game);
  return game;
}

/** Browsers allow only a few WebGL contexts at a time and free unused ones slowly. */
function releaseGraphics({ renderer }: Engine.Game): void {
  const gl = (renderer as Partial<Engine.Renderer.WebGL.WebGLRenderer>).gl;
  gl?.getExtension("WEBGL_lose_context")?.loseContext();
}
