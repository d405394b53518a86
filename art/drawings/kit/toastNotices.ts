/** Icons of toasts about people, messages, files and the account. */
import { camera } from "../../kit/devices";
import { lifted, polish, sculpt } from "../../kit/light";
import { arrow, seal, sealed, turningArrow } from "../../kit/marks";
import { box, line, oval, polygon, ring } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { letter, PAPER, sheet } from "../../kit/papers";
import { coin, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { bin, door, key, padlock } from "../../kit/tools";
import { shield } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Draws toast icons, many of them as one base drawing with a different small mark. Such bases are
 * constants, and `sealed` adds the tick, plus, minus or cross in the export, so a change to a base
 * reaches its whole family. This pawn serves the three friend icons. The other constants are
 * single drawings kept out of the record for length.
 */
const friend = place(-16, 76, { scale: 1.42 }, pawn("sky"));
/**
 * The even-odd rule cuts the inner box out of the outer one, leaving a brass frame 21 wide: (152 -
 * 110) / 2. It is painted after the pawn and covers whatever reaches under it.
 */
const portrait = group(
  {},
  place(0, 44, { scale: 0.86 }, pawn("sky")),
  polish(
    5,
    fill(box(-76, -76, 152, 152, 46) + box(-55, -55, 110, 110, 29), skin("brass"), {
      "fill-rule": "evenodd",
    }),
  ),
);
/**
 * Shared by the four mail icons, which differ in their mark alone.
 */
const mail = place(-4, -8, {}, letter());
const guard = place(-6, -4, { scale: 0.98 }, shield("sky"));
/**
 * The teeth are painted over the dark mouth and stay within its outline, so a dark edge remains
 * around them.
 */
const smile = group(
  {},
  sculpt(12, fill(oval(0, 0, 76), linear(["#ffe98a", "#f7b436"], 60))),
  fill(oval(-26, -16, 9.5, 13) + oval(26, -16, 9.5, 13), "#4a2412"),
  fill("M-42 14Q0 28 42 14C38 60-38 60-42 14z", "#7a2236"),
  fill("M-37 18Q0 30 37 18L33 28Q0 38-33 28z", "#fff8ec"),
);
/**
 * The white outline passes through the nose at 82,-66 twice, so one path holds both wings. The
 * darker fold comes last and shades the part between them.
 */
const plane = group(
  {},
  sculpt(4, fill("M-30 14L-22 66L2 36z", "#8fa6d8")),
  sculpt(5, fill("M82-66L-80-4L-30 16L82-66L-22 66L-4 30L40 52z", PAPER)),
  fill("M82-66L-30 16L-22 66L-14 26z", "#a9bce6"),
);
/**
 * The page leaves 16 of the cover free at the left and 8 at the right, which makes the left side
 * look like a spine. The ribbon starts 10 above the cover.
 */
const bookmark = group(
  {},
  sculpt(6, fill(box(-62, -70, 124, 144, 18), skin("sky"))),
  fill(box(-46, -54, 100, 122, 9), PAPER),
  sculpt(5, fill("M-8-80H38V26L15 6L-8 26z", skin("ruby"))),
);
/**
 * Makes one dot of the share icon. The dots are painted after the connecting lines and hide their
 * ends.
 */
const node = (x: number, y: number, r: number, tone: "amber" | "jade" | "sky") =>
  sculpt(7, fill(oval(x, y, r), skin(tone)));
/**
 * A quadratic curve reaches halfway to its control point: the outer arc, with ends at y -22 and
 * control at -84, peaks at -53, and the inner one at -9.
 */
const waves = sculpt(
  6,
  stroke("M-70-22Q0-84 70-22M-44 10Q0-28 44 10", skin("sky"), 21),
  fill(oval(0, 44, 17), skin("sky")),
);

/**
 * In `blocked`, the bar ends at 48,48, about 68 from the centre. That is inside the ring between
 * 59 and 80, so the ends merge with it. `skip` joins two arrowheads into one path, the second
 * being the first moved 60 to the right.
 */
export default smallPictures(
  { group: "toast" },
  {
    "accept-friend": sealed(friend, "tick"),
    "add-friend": sealed(friend, "plus"),
    "remove-friend": sealed(friend, "minus"),
    blocked: group(
      {},
      place(0, 52, { scale: 1 }, pawn("ivory")),
      lifted(
        4,
        sculpt(
          7,
          fill(ring(0, 0, 80, 59), skin("ruby"), { "fill-rule": "evenodd" }),
          stroke("M-48-48L48 48", skin("ruby"), 20),
        ),
      ),
    ),
    camera: camera(),
    check: place(0, 0, { scale: 1.62 }, seal("tick")),
    copy: group(
      {},
      place(-24, -16, { scale: 0.84 }, sheet(0)),
      lifted(4, place(20, 14, { scale: 0.9 }, sheet())),
    ),
    download: group(
      {},
      sculpt(6, stroke("M-68 34V66H68V34", skin("steel"), 20)),
      lifted(3, place(0, -18, { turn: 90 }, arrow("jade"))),
    ),
    emoji: smile,
    flight: plane,
    "frame-add": sealed(portrait, "plus"),
    "frame-remove": sealed(portrait, "minus"),
    leave: group(
      {},
      place(-18, 0, {}, door()),
      lifted(4, place(36, 24, { scale: 0.72 }, arrow("ruby"))),
    ),
    lock: padlock(),
    unlock: padlock(true, "jade"),
    "mail-check": sealed(mail, "tick"),
    "mail-dismiss": sealed(mail, "cross"),
    "mail-plus": sealed(mail, "plus"),
    "mail-question": sealed(mail, "wait"),
    network: sealed(place(-4, -2, {}, waves), "cross"),
    payment: group(
      {},
      sculpt(6, fill(box(-80, -50, 150, 100, 17), linear(["#8fd0f5", "#2f6fc0"], 60))),
      fill(box(-80, -28, 150, 19), "#1b2a5e"),
      fill(box(-64, 14, 50, 11, 5), "#fff", { opacity: 0.7 }),
      lifted(4, place(48, 42, { scale: 0.76 }, coin())),
    ),
    restore: turningArrow("jade"),
    save: bookmark,
    share: group(
      {},
      sculpt(5, stroke("M44-46L-42 0L44 46", skin("ivory"), 15)),
      node(46, -46, 27, "amber"),
      node(-46, 0, 31, "jade"),
      node(46, 46, 27, "sky"),
    ),
    "shield-minus": sealed(guard, "minus"),
    "shield-plus": sealed(guard, "plus"),
    "sign-in": key(),
    trash: bin(),
    play: sculpt(
      10,
      fill(
        polygon(
          [
            [-50, -72],
            [74, 0],
            [-50, 72],
          ],
          20,
        ),
        skin("jade"),
      ),
    ),
    skip: sculpt(
      8,
      stroke(
        line(
          [
            [-52, -44],
            [-8, 0],
            [-52, 44],
          ],
          0,
        ) +
          line(
            [
              [8, -44],
              [52, 0],
              [8, 44],
            ],
            0,
          ),
        skin("amber"),
        27,
      ),
    ),
  },
);
