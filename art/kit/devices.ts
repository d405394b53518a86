/** Devices and a robot, about 150 high, centred on 0,0. */
import { polish, sculpt } from "./light";
import { box, oval } from "./outline";
import { fill, linear, radial, skin, stroke } from "./paint";
import { type ToneName, toneOf } from "./palette";
import { group, place, type Svg } from "./svg";

/**
 * Default screen paint for `phone` and `monitor`. Content for either is drawn around 0,0 and is
 * not clipped here, so it must fit by itself. The monitor moves it up by 12, because its screen
 * runs from y -56 to 32; the phone leaves it in place, although its screen is centred on y -3.
 */
const SCREEN = linear(["#4f8fe8", "#233f96"], 60);

/** An upright phone. `content` is drawn on its screen, 68 by 118. */
export const phone = (content: Svg = "", screen = SCREEN): Svg =>
  group(
    {},
    sculpt(5, fill(box(-46, -78, 92, 156, 19), linear(["#f1f6ff", "#8d9cc0"], 60))),
    fill(box(-36, -66, 72, 126, 10), screen),
    fill(box(-11, 65, 22, 5, 2.5), "#5a6a92"),
    content,
  );

/** A monitor. `content` is drawn on its screen. */
export const monitor = (content: Svg = "", screen = SCREEN): Svg =>
  group(
    {},
    sculpt(4, fill("M-14 30H14L20 66H-20z", skin("steel"))),
    sculpt(4, fill(box(-42, 58, 84, 16, 8), skin("steel"))),
    sculpt(5, fill(box(-82, -68, 164, 112, 17), linear(["#f1f6ff", "#8d9cc0"], 60))),
    fill(box(-70, -56, 140, 88, 9), screen),
    place(0, -12, {}, content),
  );

/**
 * The hump is painted before the body, which covers its lower part and leaves 18 units showing.
 * The lens is two discs on one centre, with radii 44 and 32, which leaves an ivory ring 12 wide.
 */
export const camera = (colour: ToneName = "sky"): Svg =>
  group(
    {},
    sculpt(5, fill(box(-32, -66, 64, 40, 12), skin(colour))),
    sculpt(8, fill(box(-80, -48, 160, 112, 26), skin(colour))),
    fill(box(46, -34, 20, 13, 5), "#fff3c0"),
    polish(5, fill(oval(0, 10, 44), skin("ivory"))),
    polish(5, fill(oval(0, 10, 32), radial(["#6f86d0", "#1d2f63", "#0b1228"], 0.4, 0.3, 0.7))),
    fill(oval(-11, -2, 8), "#fff", { opacity: 0.85 }),
  );

/**
 * A new level needs an entry in both `bodies` and `faces`, which the `Record` types enforce. The
 * lamp on the antenna is not covered by this: it is ruby for `expert` and amber for other levels.
 */
export type Wits = "easy" | "medium" | "expert";

/**
 * These are only defaults. A caller of `robot` can pass another body colour, while face and lamp
 * still follow `wits`.
 */
const bodies: Record<Wits, ToneName> = { easy: "jade", medium: "sky", expert: "plum" };
/**
 * Painted last, on the dark panel that spans x -54 to 54 and y -34 to 44, so a face has to stay
 * within those limits. The expert's eyes slope from y -20 at the outer corners to -8 at the inner
 * ones, which gives the sharper look.
 */
const faces: Record<Wits, Svg> = {
  easy:
    fill(oval(-25, -4, 10, 13) + oval(25, -4, 10, 13), "#a8fff0") +
    stroke("M-13 20Q0 31 13 20", "#a8fff0", 6),
  medium:
    fill(box(-36, -14, 22, 21, 7) + box(14, -14, 22, 21, 7), "#b8e6ff") +
    stroke("M-13 23H13M-13 23.5H13", "#b8e6ff", 6),
  expert:
    fill("M-42-20L-12-8Q-14 10-28 8Q-40 4-42-20zM42-20L12-8Q14 10 28 8Q40 4 42-20z", "#ffd76a") +
    stroke("M-14 24Q4 30 16 19", "#ffd76a", 6),
};

/** A robot's head. `wits` sets how clever it looks. */
export const robot = (wits: Wits = "medium", body = bodies[wits]): Svg =>
  group(
    {},
    sculpt(3, stroke("M0-50V-72M.5-50V-72", toneOf("steel").base, 8)),
    polish(4, fill(oval(0, -78, 12), skin(wits === "expert" ? "ruby" : "amber"))),
    sculpt(5, fill(box(-86, -18, 26, 46, 11) + box(60, -18, 26, 46, 11), skin("steel"))),
    sculpt(10, fill(box(-72, -56, 144, 122, 40), skin(body))),
    fill(box(-54, -34, 108, 78, 27), linear(["#0d1638", "#22326e"], 70)),
    faces[wits],
  );

/** A loudspeaker, on or muted. */
export const speaker = (sounding = true, colour: ToneName = "sky"): Svg =>
  group(
    {},
    sculpt(7, fill("M-30-26L14-62Q24-68 24-54V54Q24 68 14 62L-30 26z", skin(colour))),
    sculpt(6, fill(box(-74, -28, 50, 56, 13), skin("ivory"))),
    sounding
      ? sculpt(4, stroke("M44-24Q58 0 44 24M62-46Q90 0 62 46", "#ffe29a", 12))
      : sculpt(4, stroke("M46-20L82 20M82-20L46 20", toneOf("ruby").light, 14)),
  );

/** Headphones with a microphone. */
export const headset = (colour: ToneName = "jade"): Svg =>
  group(
    {},
    sculpt(5, stroke("M-58 6V-10A58 58 0 0 1 58-10V6", skin("ivory"), 16)),
    sculpt(4, stroke("M60 34Q58 66 16 66", skin("steel"), 9)),
    sculpt(7, fill(box(-78, -6, 38, 62, 17) + box(40, -6, 38, 62, 17), skin(colour))),
    sculpt(4, fill(box(-12, 55, 36, 22, 11), skin("amber"))),
  );

/**
 * The land is painted over the ball without a clip, so its outlines must stay within the radius of
 * 72. The point 64,-18, for example, is about 66 from the centre.
 */
export const globe = (): Svg =>
  group(
    {},
    sculpt(10, fill(oval(0, 0, 72), radial(["#9fdcff", "#3f8fd0", "#1b4a86"], 0.36, 0.3, 0.8))),
    fill(
      "M-52-44C-30-62-8-58-6-40C-4-24-26-26-30-8C-34 8-58 2-64-12C-66-26-60-36-52-44zM14-30C30-48 54-38 64-18C70 4 62 30 44 44C26 48 24 24 30 12C20 4 4-14 14-30zM-36 26C-20 18-4 30-8 48C-12 62-26 60-38 52C-44 42-44 32-36 26z",
      linear(["#bfe07a", "#3f9a5c"], 60),
    ),
  );
