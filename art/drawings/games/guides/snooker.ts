import { bead } from "../../../kit/flat";
import { stroke } from "../../../kit/paint";
import { group } from "../../../kit/svg";
import { cloth, rack } from "./cloth";
import { beads, goal, lesson } from "./lesson";

const R = 13;

export default lesson("snooker", {
  // Before the break: six reds in a triangle, the colours on their spots, the white ball in the D.
  learn: group(
    {},
    cloth("#2fa57c", "#0f5a48"),
    stroke("M196 32V328M196 108A72 72 0 0 0 196 252", "#fff3da", 4, { opacity: 0.7 }),
    goal(160, 214, 20),
    bead(160, 214, R, "ivory"),
    bead(196, 108, R, "jade"),
    bead(196, 180, R, "copper"),
    bead(196, 252, R, "amber"),
    bead(360, 180, R, "sky"),
    bead(470, 180, R, "rose"),
    beads(rack(500, 180, 3, R), R, "ruby"),
    bead(606, 180, R, "ebony"),
  ),
});
