import { ground, lifted } from "../../kit/light";
import { stroke } from "../../kit/paint";
import { hairTones, person } from "../../kit/people";
import { football } from "../../kit/pieces";
import { clip, group, place } from "../../kit/svg";
import { gameSet } from "./set";

const net = Array.from(
  { length: 26 },
  (_, i) => `M${-800 + i * 50}-206L${-500 + i * 50} 700M${-300 + i * 50}-206L${-600 + i * 50} 700`,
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
    clip("M-226-206H600V700H-226z", stroke(net, "#ffffff", 4, { opacity: 0.28 })),
    stroke("M-226 640V-206H600", "#fff8ec", 24),
    stroke("M-222 640V-202H600", "#a8b4d0", 5),
  ),
  motif: group(
    {},
    place(-34, 34, { scale: 2.34 }, player),
    stroke("M60-214Q40-190 52-160M200-30Q176-22 156-40", "#fff", 9, { opacity: 0.8 }),
    ground(128, -40, 40, 20, 0.3),
    lifted(8, place(128, -122, { scale: 1.3 }, football())),
  ),
  loose: [football(), football(), football()],
});
