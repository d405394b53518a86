/*
 * Draws one small picture for each of four categories of games and names the files after them. The
 * board squares, jigsaw piece and joystick are prepared above and put together with ready-made
 * cards and pieces at the end.
 */
import { cardFace, fan } from "../../kit/cards";
import { glint, ground, lifted, polish, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, radial, skin } from "../../kit/paint";
import { chessPiece, pawn } from "../../kit/pieces";
import { block, stage } from "../../kit/stage";
import { group, place } from "../../kit/svg";
import { smallPictures } from "./set";

const on = stage({ y: 26, unit: 40, tilt: 40, turn: 45, far: 12 });
/**
 * Listed from the far corner to the near one, so nearer blocks cover those behind. A remainder of
 * -1 also counts as true: x -1, y 0 gives walnut, while the corners and the middle are sand.
 */
const squares = [1, 0, -1].flatMap((y) =>
  [1, 0, -1].map((x) =>
    block(
      on,
      [x - 0.5, y - 0.5, x + 0.5, y + 0.5],
      [-0.35, 0],
      (x + y) % 2 ? "walnut" : "sand",
      0.02,
    ),
  ),
);

/**
 * Knobs stand out 28 at the top and right, and hollows go in 24 at the bottom and left.
 */
const jigsaw = (colour: "jade" | "amber") =>
  sculpt(
    7,
    fill(
      "M-44-44H-14C-20-54-18-72 0-72C18-72 20-54 14-44H44V-14C54-20 72-18 72 0C72 18 54 20 44 14V44H14C20 34 18 20 0 20C-18 20-20 34-14 44H-44V14C-34 20-20 18-20 0C-20-18-34-20-44-14z",
      skin(colour),
    ),
  );

/**
 * The ball reaches down to -19 and so hides the top of the stick at -44.
 */
const joystick = group(
  {},
  ground(0, 70, 84, 14),
  sculpt(8, fill(box(-74, 18, 148, 56, 22), skin("night"))),
  sculpt(5, fill(oval(0, 22, 34, 12), skin("steel"))),
  polish(5, fill(box(-8, -44, 16, 68, 6), skin("steel"))),
  sculpt(11, fill(oval(0, -50, 31), radial(["#ff9a90", "#d3324a", "#8d1a38"], 0.36, 0.3, 0.8))),
  glint(-11, -62, 9, 6),
  sculpt(4, fill(oval(-48, 46, 12), skin("amber"))),
  sculpt(4, fill(oval(48, 46, 12), skin("jade"))),
);

export default smallPictures(
  { group: "category", file: (name) => `category-${name}` },
  {
    board: group(
      {},
      ...squares,
      place(26, 22, { scale: 0.74 }, pawn("ruby")),
      place(-20, 44, { scale: 0.84 }, chessPiece("knight", "ivory")),
    ),
    cards: place(0, 12, { scale: 0.78 }, fan([cardFace("spades"), cardFace("diamonds")], 28, 150)),
    puzzle: group(
      {},
      place(-14, 24, { scale: 0.86 }, jigsaw("jade")),
      lifted(5, place(34, -30, { scale: 0.62, turn: 18 }, jigsaw("amber"))),
    ),
    arcade: joystick,
  },
);
