/*
 * Centres three hand drawings on a 196-pixel square and passes them to `gamePieces`. The keys of
 * `choices` become file names, so `rock` ends up in `choice-rock.webp`.
 */
import { lifted } from "../../kit/light";
import { place, type Svg } from "../../kit/svg";
import { paper, rock, scissors } from "../games/rps";
import { gamePieces } from "./set";

const choices: Record<string, Svg> = {
  rock: place(98, 100, { scale: 0.92 }, rock),
  paper: place(98, 96, { scale: 0.82, turn: -8 }, paper),
  scissors: place(98, 100, { scale: 0.82, turn: 14 }, scissors),
};

export default gamePieces(
  "rps",
  Object.entries(choices).map(([choice, drawing]) => ({
    file: `choice-${choice}.webp`,
    size: [196, 196],
    view: [196, 196],
    drawing: lifted(4, drawing),
  })),
);
