import { glow, lifted, polish } from "../../kit/light";
import { oval, polygon, regular, star } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { gem } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const cut = (tone: ToneName, outline: (r: number) => string) => {
  const { light, base, deep } = toneOf(tone);
  return group(
    {},
    polish(6, fill(outline(54), skin(tone))),
    fill(outline(33), linear([base, deep], 60), { opacity: 0.55 }),
    fill(outline(29), linear([light, base], 60)),
  );
};
const round = cut("sky", (r) => oval(0, 0, r * 0.94));
const drop = cut("amber", (r) => regular(0, 0, r, 6, r * 0.2));
const square = cut("jade", (r) => regular(0, 0, r * 1.12, 4, r * 0.3, 0.5));
const sparkle = (x: number, y: number, r: number) =>
  group({}, glow(x, y, r * 2.2, "#ffffff", 0.7), fill(star(x, y, r, r * 0.22, 4), "#fff"));

export default gameSet({
  id: "match3",
  loading: 4,
  ground: "plum",
  motif: group(
    {},
    lifted(6, place(-138, -142, { scale: 1.2 }, round)),
    lifted(6, place(0, -144, { scale: 1.2 }, drop)),
    lifted(6, place(138, -142, { scale: 1.15 }, square)),
    lifted(6, place(-138, 148, { scale: 1.15 }, square)),
    lifted(6, place(0, 148, { scale: 1.2 }, round)),
    lifted(6, place(138, 148, { scale: 1.2 }, drop)),
    glow(0, 4, 260, "#ffb0a0", 0.75),
    fill(
      polygon(
        [
          [-214, -60],
          [214, -60],
          [214, 66],
          [-214, 66],
        ],
        60,
      ),
      "#fff0d8",
      { opacity: 0.22 },
    ),
    ...[-145, 0, 145].map((x) => lifted(9, place(x, 4, { scale: 1.46 }, gem("ruby")))),
    sparkle(-186, -44, 24),
    sparkle(62, -52, 30),
    sparkle(186, 52, 22),
  ),
  loose: [gem("ruby"), round, drop],
});
