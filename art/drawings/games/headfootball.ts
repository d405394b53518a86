import { ground, lifted } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, stroke } from "../../kit/paint";
import { hairTones, person } from "../../kit/people";
import { football } from "../../kit/pieces";
import { clip, group, place } from "../../kit/svg";
import { gameSet } from "./set";

const net = Array.from(
  { length: 13 },
  (_, i) => `M${-300 + i * 50}-300L${-100 + i * 50} 300M${-100 + i * 50}-300L${-300 + i * 50} 300`,
).join("");
const player = person({
  hair: "curly",
  skin: "tan",
  mood: "laugh",
  clothes: "ruby",
  hairColour: hairTones.black,
  look: [0.6, -0.5],
});

export default gameSet({
  id: "headfootball",
  loading: 1,
  ground: "jade",
  scene: group(
    {},
    stroke(net, "#ffffff", 4, { opacity: 0.28 }),
    stroke("M-226 300V-206H300", "#fff8ec", 24),
    stroke("M-222 300V-202H300", "#a8b4d0", 5),
  ),
  motif: group(
    {},
    clip("M-256-256H256V256H-256z", place(-34, 34, { scale: 2.34 }, player)),
    stroke("M60-214Q40-190 52-160M200-30Q176-22 156-40", "#fff", 9, { opacity: 0.8 }),
    ground(128, -40, 40, 20, 0.3),
    lifted(8, place(128, -122, { scale: 1.3 }, football())),
  ),
  loose: [football(), fill(oval(0, 0, 1), "#fff"), football()],
});
