import { lifted, sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { football } from "../../kit/pieces";
import { clip, group, place } from "../../kit/svg";
import { type Friend, friends } from "../pieces/headfootballFriends";
import { gameSet } from "./set";

const net = Array.from(
  { length: 26 },
  (_, i) => `M${-800 + i * 50}-206L${-466 + i * 50} 810M${-300 + i * 50}-206L${-634 + i * 50} 810`,
).join("");
/** One of the three animals from the chest up, with the centre of its head at 0,0. */
const player = ({ head, shirt }: Friend) =>
  group(
    {},
    sculpt(
      9,
      fill(
        "M-30 40C-62 48-72 76-72 150H72C72 76 62 48 30 40z",
        linear([shirt.light, shirt.base], 60),
      ),
    ),
    head,
  );
const goal = group(
  {},
  clip("M-226-206H600V810H-226z", stroke(net, "#ffffff", 4, { opacity: 0.28 })),
  stroke("M-226 810V-206H600", "#fff8ec", 24),
  stroke("M-222 810V-202H600", "#a8b4d0", 5),
);
const [cat, fox, bear] = friends as [Friend, Friend, Friend];

export default gameSet({
  id: "headfootball",
  loading: 1,
  ground: "jade",
  scene: group(
    {},
    goal,
    place(400, 190, { scale: 2, flip: true }, player(bear)),
    place(-400, 200, { scale: 2 }, player(cat)),
  ),
  world: goal,
  motif: group(
    {},
    place(-24, 100, { scale: 2.95, turn: -4 }, player(fox)),
    stroke("M-118-150Q-126-122-110-98M70-150Q78-122 62-98", "#fff", 9, { opacity: 0.8 }),
    lifted(8, place(-24, -124, { scale: 1.12 }, football())),
    fill(box(-560, 352, 1120, 470), linear(["#57b368", "#1f6a48", "#12403a"], 90)),
    fill(box(-560, 352, 1120, 10), "#fff8ec"),
  ),
  hero: group(
    {},
    place(-80, 40, { scale: 1.9 }, player(cat)),
    place(110, 70, { scale: 1.5, flip: true }, player(fox)),
    place(20, 180, { scale: 0.9 }, football()),
  ),
  loose: [football(), football(), football()],
});
