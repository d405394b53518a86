import type { Family, Platform } from "../family";
import { createStatusBoard, setStatus } from "../statusBoard";

/** The platform's status. The lever announces or starts maintenance and switches features off. */
export default function status(platform: Platform): Family {
  const board = platform.part(createStatusBoard);
  return {
    calls: { "GET /status": () => board.current },
    levers: {
      "POST /status": ({ body }) => {
        setStatus(board, body);
        return board.current;
      },
    },
  };
}
