/** Icons for settings, menus and the navigation bar. */
import { globe, headset, monitor, phone, speaker } from "../../kit/devices";
import { home, stall } from "../../kit/household";
import { lifted, polish, sculpt } from "../../kit/light";
import { arrow } from "../../kit/marks";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { book, dots, speech } from "../../kit/papers";
import { die, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { cog, padlock } from "../../kit/tools";
import { cup, shield } from "../../kit/treasure";
import { smallPictures } from "./set";

const paints = group(
  {},
  sculpt(
    7,
    fill(
      "M-6-66C40-70 80-40 78-4C76 24 48 18 34 26C20 36 36 54 20 64C-8 76-78 54-80-2C-82-40-46-64-6-66z",
      skin("oak"),
    ),
  ),
  sculpt(
    4,
    fill(oval(-44, -8, 14), skin("ruby")),
    fill(oval(-22, -38, 14), skin("amber")),
    fill(oval(16, -42, 14), skin("jade")),
    fill(oval(46, -16, 14), skin("sky")),
  ),
  fill(oval(-26, 32, 13, 11), "#5b2f1a"),
);

const clock = group(
  {},
  sculpt(7, fill(oval(0, 0, 74), skin("sky"))),
  fill(oval(0, 0, 57), "#fff8e8"),
  stroke("M0-36V0L26 16", "#1c2450", 12),
  fill(oval(0, 0, 9), "#d3324a"),
);

const identity = group(
  {},
  sculpt(6, fill(box(-82, -58, 164, 122, 20), skin("ivory"))),
  sculpt(4, fill(box(0, -40, 66, 86, 14), skin("sky"))),
  place(33, 42, { scale: 0.62 }, pawn("ivory")),
  ...[-26, 0, 26].map((y, i) =>
    fill(box(i === 2 ? -48 : -66, y, i === 2 ? 32 : 50, 12, 6), "#8fa6d8"),
  ),
);

const smile = group(
  {},
  sculpt(11, fill(oval(0, 0, 74), linear(["#ffe98a", "#f7b436"], 60))),
  stroke("M-42-10Q-28-28-14-10M14-10Q28-28 42-10", "#4a2412", 10),
  fill("M-42 14Q0 26 42 14C38 60-38 60-42 14z", "#7a2236"),
);

export default [
  ...smallPictures(
    { group: "menu" },
    {
      menu: group(
        {},
        ...(["ruby", "amber", "jade", "sky"] as const).map((tone, i) =>
          sculpt(6, fill(box(i % 2 ? 7 : -73, i > 1 ? 7 : -73, 66, 66, 19), skin(tone))),
        ),
      ),
      settings: cog("steel"),
      language: group(
        {},
        place(-14, -12, { scale: 0.9 }, globe()),
        lifted(4, place(40, 40, { scale: 0.54 }, speech("amber", true, dots()))),
      ),
      audio: speaker(),
      privacy: group({}, shield("jade"), lifted(3, place(0, -4, { scale: 0.56 }, padlock()))),
      account: identity,
      support: headset(),
      customize: paints,
      devices: group(
        {},
        place(-14, -8, { scale: 0.88 }, monitor()),
        lifted(4, place(54, 24, { scale: 0.62 }, phone("", linear(["#7be0b4", "#1f9d78"], 60)))),
      ),
      shop: stall(),
      history: clock,
    },
  ),
  ...smallPictures(
    {
      group: "nav",
      size: 128,
      file: (name) => (name.startsWith("table-") ? name : `${name}-v2`),
    },
    {
      home: home(),
      dice: place(0, 0, { scale: 1.52 }, die([5, 3])),
      trophy: place(0, 0, { scale: 1.06 }, cup()),
      chat: place(0, -4, { scale: 1.08 }, speech("sky", false, dots())),
      alliance: place(
        0,
        0,
        { scale: 1.04 },
        shield("plum", "brass", place(0, 0, { scale: 0.8 }, goldStar())),
      ),
      "table-back": place(0, 0, { scale: 1.24 }, place(0, 0, { turn: 180 }, arrow("ivory"))),
      "table-settings": cog("brass"),
      "table-chat": place(0, -4, { scale: 1.06 }, speech("jade", false, dots())),
      "table-reaction": smile,
      "table-guide": place(0, 0, { scale: 1.02 }, book("ruby")),
      "table-sound": speaker(),
      "table-mute": speaker(false, "stone"),
      "table-more": polish(
        7,
        fill(oval(-54, 0, 21) + oval(0, 0, 21) + oval(54, 0, 21), skin("ivory")),
      ),
    },
  ),
];
