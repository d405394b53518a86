import { group } from "../../../kit/svg";
import pieces from "../../pieces/rps";
import { arrow, lesson, tablePieces } from "./lesson";

const piece = tablePieces(pieces);

export default lesson(
  "rps",
  {
    // Each one beats the next: rock breaks scissors, scissors cut paper, paper wraps rock.
    learn: group(
      {},
      piece("rps/choice-rock", [360, 78], 140),
      piece("rps/choice-scissors", [548, 262], 150),
      piece("rps/choice-paper", [172, 262], 150),
      arrow([440, 92], [546, 174], 20),
      arrow([466, 290], [254, 290], -10),
      arrow([176, 174], [280, 92], 20),
    ),
  },
  pieces,
);
