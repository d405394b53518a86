import type { Platform, RouteGroup } from "../routeGroup";
import { createStatusBoard, setStatus } from "../statusBoard";

/** The platform's status. The control announces or starts maintenance and switches features off. */
export default function status(platform: Platform): RouteGroup {
  const board = platform.part(createStatusBoard);
  return {
    calls: { "GET /status": () => board.current },
    controls: {
      "POST /status": ({ body }) => {
        setStatus(board, body);
        return board.current;
      },
    },
  };
}
