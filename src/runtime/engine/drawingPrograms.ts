import { type Engine, GameEngine } from "./engine";
import { buildPrograms } from "./internals";

/**
 * The engine compiles a shader program when it first draws something with it, and another one for
 * each number of textures drawn at once. On a cheap phone, the first animation would stall. With
 * one texture at a time three programs draw everything, and they are compiled here before the board
 * appears.
 */
export function buildDrawingPrograms(game: Engine.Game): void {
  if (!("renderNodes" in game.renderer)) return;
  buildPrograms(game.renderer);
  drawUnseenShapes(game);
}

/**
 * Some graphics drivers finish compiling only at the first draw. Pictures are on every board from
 * the start, so this draws only a shape and a line, outside the visible area.
 */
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
