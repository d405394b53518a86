import { ground, lifted } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { hairTones, person } from "../../kit/people";
import { football } from "../../kit/pieces";
import { clip, group, place } from "../../kit/svg";
import { gameSet } from "./set";

const net = Array.from(
  { length: 26 },
  (_, i) => `M${-800 + i * 50}-206L${-466 + i * 50} 810M${-300 + i * 50}-206L${-634 + i * 50} 810`,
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
    clip("M-226-206H600V810H-226z", stroke(net, "#ffffff", 4, { opacity: 0.28 })),
    place(
      400,
      130,
      { scale: 1.6 },
      person({ hair: "cap", hairColour: "amber", clothes: "amber", look: [-0.8, -0.6] }),
    ),
    place(
      -400,
      150,
      { scale: 1.6 },
      person({
        hair: "short",
        skin: "fair",
        hairColour: hairTones.chestnut,
        clothes: "sky",
        mood: "smile",
        look: [0.8, -0.6],
      }),
    ),
    stroke("M-226 810V-206H600", "#fff8ec", 24),
    stroke("M-222 810V-202H600", "#a8b4d0", 5),
  ),
  motif: group(
    {},
    place(-34, 34, { scale: 2.34 }, player),
    stroke("M60-214Q40-190 52-160M200-30Q176-22 156-40", "#fff", 9, { opacity: 0.8 }),
    ground(128, -40, 40, 20, 0.3),
    lifted(8, place(128, -122, { scale: 1.3 }, football())),
    fill(box(-560, 352, 1120, 470), linear(["#57b368", "#1f6a48", "#12403a"], 90)),
    fill(box(-560, 352, 1120, 10), "#fff8ec"),
  ),
  loose: [football(), football(), football()],
});
