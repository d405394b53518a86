/** Pictures for waiting in matchmaking. */
import { cardBack } from "../../kit/cards";
import { robot } from "../../kit/devices";
import { chair } from "../../kit/household";
import { lifted } from "../../kit/light";
import { sealed } from "../../kit/marks";
import { book } from "../../kit/papers";
import { die, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { magnifier, stopwatch } from "../../kit/tools";
import { smallPictures } from "./set";

/**
 * Combines ready-made kit objects into finished pictures and passes them to `smallPictures`, which
 * centres them and adds size, name and address. Later drawings in a group paint over earlier ones,
 * so the lifted part comes last. The pattern in `file` adds `queue-` to names that begin with
 * `scout` or `add`, and to the exact name `bot`. Because of the `$`, `bot-easy` keeps its plain
 * file name while `bot` becomes `queue-bot`.
 */
export default smallPictures(
  { group: "queue", file: (name) => (/^(scout|add|bot$)/.test(name) ? `queue-${name}` : name) },
  {
    "bot-easy": robot("easy"),
    "bot-medium": robot("medium"),
    "bot-expert": robot("expert"),
    "empty-seat": chair(),
    scout: group({}, magnifier(), place(-14, 18, { scale: 0.6 }, pawn("amber"))),
    "add-games": sealed(
      group(
        {},
        place(-34, -8, { scale: 0.76, turn: -12 }, cardBack("plum")),
        lifted(4, place(16, -6, { scale: 0.84 }, die([6, 3]))),
      ),
      "plus",
    ),
    bot: group(
      {},
      place(-12, 2, { scale: 0.9 }, robot("medium")),
      lifted(4, place(52, 46, { scale: 0.46 }, stopwatch())),
    ),
    "game-guide": group(
      {},
      place(0, 14, {}, book()),
      lifted(4, place(0, 22, { scale: 0.84 }, pawn("ruby"))),
    ),
  },
);
