/*
 * Draws a table football game played with shirt buttons. The same button function supplies the
 * small players out on the pitch, the large ones in the motif and the loose pieces, so a change to
 * it shows in all three. The pitch is handed over as the scene, apart from the motif. Its stripes
 * are 128 apart but 129 wide, and that overlap keeps thin seams from showing between them.
 */
import { ground, lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { football } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A shirt button, used as a player. */
const button = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  // The layers run from the rim inwards. The outer face goes from light to base and the middle
  // from base to light at the same angle, which makes the centre look hollow. Radius 35 under
  // radius 32 leaves a dark ring about 3 wide. The thread ends at 11, 11, the centres of the four
  // holes, so holes and thread must move together.
  return group(
    {},
    sculpt(7, fill(oval(0, 0, 50), linear([light, base], 60))),
    fill(oval(0, 0, 35), linear([deep, base], 60)),
    fill(oval(0, 1, 32), linear([base, light], 60)),
    fill(oval(-11, -11, 6) + oval(11, -11, 6) + oval(-11, 11, 6) + oval(11, 11, 6), deep),
    stroke("M-11-11L11 11M11-11L-11 11", "#fff6e2", 4.5),
  );
};

/** Wider than the icon, which only shows the centre. */
const pitch = group(
  {},
  ...[-5, -4, -3, -2, -1, 0, 1, 2, 3, 4].map((i) =>
    fill(box(i * 128, -480, 129, 1290), i % 2 ? "#3f9a58" : "#57b368", { opacity: 0.75 }),
  ),
  stroke(`M0-480V810${oval(0, 0, 128)}M540-150H352V190H540M-540-150H-352V190H-540`, "#f4ffe8", 9, {
    opacity: 0.75,
  }),
  ...(
    [
      [-330, -196, "ruby"],
      [-430, 26, "ruby"],
      [-330, 236, "ruby"],
      [330, -206, "sky"],
      [430, 16, "sky"],
      [318, 150, "sky"],
    ] as const
  ).map(([x, y, tone]) => lifted(8, place(x, y, { scale: 1.1 }, button(tone)))),
);

/**
 * The ball's ground shadow comes just before the ball, which has to cover part of it.
 */
export default gameSet({
  id: "buttonfootball",
  loading: 1,
  ground: "leaf",
  scene: pitch,
  motif: group(
    {},
    lifted(8, place(-122, -112, { scale: 1.28 }, button("ruby"))),
    lifted(8, place(140, -66, { scale: 1.28 }, button("sky"))),
    lifted(10, place(-88, 108, { scale: 1.75, turn: 20 }, button("ruby"))),
    ground(92, 124, 66, 30),
    place(84, 92, { scale: 1.12 }, football()),
  ),
  loose: [button("ruby"), football(), button("sky")],
});
