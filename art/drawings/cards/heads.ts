/*
 * Draws three character heads and turns each into a 172 by 172 picture with a clipped outline. A
 * person is drawn first and the headgear is joined on after it, so the cap or crown lies over the
 * hair. The record's keys travel through the final map into the picture's name and address, which
 * means a new key is enough to add another picture.
 */
import { polish, sculpt } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, skin } from "../../kit/paint";
import { hairTones, person } from "../../kit/people";
import { clip, place, type Svg, svgDocument } from "../../kit/svg";
import { crown } from "../../kit/treasure";
import type { Picture } from "../../render/picture";

/** A cap with a feather, for a head about 100 wide. */
const cap: Svg = [
  sculpt(4, fill("M30-62C52-120 92-128 104-108C84-104 62-84 46-50z", skin("amber"))),
  sculpt(7, fill("M-58-26C-64-74-30-92 4-90C42-90 64-66 58-26C20-40-20-40-58-26z", skin("jade"))),
  polish(3, fill(oval(34, -50, 8), skin("ruby"))),
].join("");

/**
 * Keys are used in file names: `jack` gives `jack-head` and `/assets/jack-head-[hash].webp`. The
 * cap is already drawn in the head's own coordinates and is joined on as it is, while a crown has
 * to be moved up 62 and scaled down to fit.
 */
const heads: Record<string, Svg> = {
  jack:
    person({ hair: "bob", hairColour: hairTones.chestnut, clothes: "jade", skin: "olive" }) + cap,
  queen:
    person({ hair: "long", hairColour: hairTones.black, clothes: "ruby", skin: "fair" }) +
    place(0, -62, { scale: 0.62 }, crown("brass", "ruby")),
  king:
    person({
      hair: "short",
      hairColour: hairTones.grey,
      clothes: "night",
      skin: "tan",
      beard: "full",
    }) + place(0, -62, { scale: 0.66 }, crown("brass", "jade")),
};

/** Heads for the court cards, as seen in the lower half of a card. */
export default Object.entries(heads).map(
  ([rank, head]): Picture => ({
    name: `${rank}-head`,
    address: `/assets/${rank}-head-[hash].webp`,
    width: 172,
    height: 172,
    svg: svgDocument(
      172,
      172,
      clip("M0 0H172V136Q172 172 136 172H36Q0 172 0 136z", place(86, 98, { scale: 0.78 }, head)),
    ),
    cutOut: true,
  }),
);
