/**
 * A dirt bike without wheels and a rider without a bike. The game puts them together and animates
 * them.
 */
import { polish, sculpt } from "../../kit/light";
import { blob, box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type Tone, toneOf } from "../../kit/palette";
import { group, type Svg } from "../../kit/svg";

/**
 * 256 by 157. The wheel hubs are at 42,152 and 214,152, the saddle at 77,68, the grips at 168,25.
 */
export const chassis = (tone: Tone): Svg =>
  group(
    {},
    sculpt(
      3,
      stroke("M106 96L42 150", skin("stone"), 11),
      stroke("M186 44L212 150", skin("steel"), 9),
    ),
    sculpt(3, stroke("M88 122C60 128 40 110 22 66", skin("brass"), 10)),
    sculpt(
      5,
      fill(
        blob(
          [
            [98, 82],
            [160, 78],
            [172, 106],
            [150, 136],
            [108, 136],
            [92, 112],
          ],
          0.7,
        ),
        skin("steel"),
      ),
    ),
    polish(3, fill(oval(132, 108, 17), skin("stone"))),
    stroke("M104 88H160M102 98H114M152 98H166", toneOf("steel").deep, 3, { opacity: 0.5 }),
    sculpt(3, stroke("M88 84L120 134H152L184 60", toneOf("ebony").base, 8)),
    sculpt(
      6,
      fill(
        "M8 44C34 34 56 44 78 60C98 70 116 62 134 46C150 36 170 34 184 38L192 62C172 74 150 88 122 90C86 88 40 70 8 44z",
        linear([tone.light, tone.base], 75),
      ),
    ),
    sculpt(
      4,
      fill("M38 48C62 46 84 58 110 58C102 70 84 74 66 68C54 64 44 56 38 48z", skin("ebony")),
    ),
    fill("M132 62L168 50L160 68L136 76z", "#fff8ea", { opacity: 0.9 }),
    sculpt(
      4,
      fill(
        "M178 84C204 72 238 84 250 112C228 98 204 98 184 100z",
        linear([tone.light, tone.base], 75),
      ),
    ),
    sculpt(2.5, stroke("M182 44L172 24L160 22", skin("ebony"), 8)),
    sculpt(3, fill("M180 30L206 34L200 66L186 62z", skin("ivory"))),
  );

/** 145 by 208. The hip is at 36,133, the hands at 138,85, the feet at 87,198. */
export const rider = (tone: Tone): Svg => {
  // Torso and arm share this paint, so they stay one garment; trousers, boot and glove keep fixed
  // colours whatever the tone. The order of the parts matters, because later ones cover earlier
  // ones: the torso hides the top of the leg, the arm lies over the torso, and the glove covers
  // the end of the sleeve. The joints have to stay near the points given above. With the hip on
  // the saddle the rider moves by 41, -65, which takes the hands to 179,20, about twelve units
  // from the grips at 168,25. Moving an arm or the handlebar changes that distance.
  const suit = linear([tone.light, tone.base], 75);
  return group(
    {},
    sculpt(6, stroke("M40 134L96 138L82 186", "#2c4aa0", 27)),
    sculpt(3, fill(box(66, 182, 46, 21, 9), skin("ebony"))),
    sculpt(
      9,
      fill("M14 136C6 100 24 62 58 52C84 48 94 70 82 92L60 144C44 156 20 152 14 136z", suit),
    ),
    sculpt(6, stroke("M66 74L98 104L130 88", suit, 21)),
    sculpt(3, fill(oval(132, 86, 11), skin("ebony"))),
    sculpt(9, fill(oval(80, 32, 30, 29), linear([tone.light, tone.base, tone.deep], 60))),
    fill(
      "M80 18C100 14 113 24 112 38C102 45 90 44 82 40C76 34 75 24 80 18z",
      linear(["#1c2450", "#5a78c8"], 60),
    ),
    sculpt(3, fill("M78 10C98 2 120 8 130 20C116 18 98 18 84 20z", skin("ivory"))),
  );
};
