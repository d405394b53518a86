import { type Engine, GameEngine } from "./engine";
import { buildPrograms } from "./internals";

/**
 * The engine has the chip's programs built when something is drawn with them, and another one for each
 * number of textures drawn at once: a cheap phone would stall in the middle of a first motion. With one
 * texture at a time three programs draw everything, and here they are built before the board is.
 */
export function buildDrawingPrograms(game: Engine.Game): void {
  if (!("renderNodes" in game.renderer)) return;
  buildPrograms(game.renderer);
  drawUnseenShapes(game);
}

/** Some chips finish a program only when it first draws. Pictures are on every board, the rest comes later. */
function drawUnseenShapes({ events, scene }: Engine.Game): void {
  const { PRE_RENDER, POST_RENDER } = GameEngine.Core.Events;
  events.once(PRE_RENDER, () => {
    const [board] = scene.getScenes(true);
    if (!board) return;
    const unseen = [board.add.rectangle(-2, -2, 1, 1, 0), board.add.line(-2, -2, 0, 0, 1, 1, 0)];
    events.once(POST_RENDER, () => {
      for (const shape of unseen) shape.destroy();
    });
  });
}
