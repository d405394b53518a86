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
  /** Centred on both axes unless this says otherwise. */
  autoCenter?: Engine.Scale.Center;
}

/** How long a board waits for the pictures that its scene preloads: then it opens without them. */
const PICTURE_PATIENCE = { maxRetries: 2, timeout: 8000 };

/** Pictures drawn in one go. The engine keeps room for so many from the start, by default megabytes. */
const BATCH_SIZE = 2048;

/** The engine's game for one board, with the settings that every board shares. */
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
      // The second finger is listened to because it cancels the press of the first.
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
      // The table watches the board's box. Measuring it here as well makes the page lay out twice a second.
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

/** Browsers allow few drawing contexts at a time, and are slow to free those no longer used. */
function releaseGraphics({ renderer }: Engine.Game): void {
  const gl = (renderer as Partial<Engine.Renderer.WebGL.WebGLRenderer>).gl;
  gl?.getExtension("WEBGL_lose_context")?.loseContext();
}
