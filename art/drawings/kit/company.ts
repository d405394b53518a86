import { glow } from "../../kit/light";
import { LAMP } from "../../kit/palette";
import { hairTones, type Person, person } from "../../kit/people";
import { backdrop, farLights, lamp, nightWindow, plant, table, tea } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { backgammonBoard, ludoBoard } from "../brand/boards";
import { scene } from "./set";

const friend = (x: number, y: number, scale: number, look: Person) =>
  place(x, y, { scale }, person(look));

const company = group(
  {},
  backdrop(720, 480, "plum"),
  farLights(720, 240, 7, 8),
  nightWindow(262, 30, 196, 168, 5),
  lamp(360, 74, 34, "amber", 330),
  friend(170, 176, 1.06, {
    hair: "short",
    clothes: "sky",
    mood: "laugh",
    skin: "tan",
    look: [0.6, 0.4],
  }),
  friend(360, 160, 0.96, { hair: "scarf", hairColour: "jade", clothes: "night", look: [0, 0.6] }),
  friend(552, 176, 1.06, {
    hair: "bob",
    hairColour: hairTones.chestnut,
    skin: "fair",
    clothes: "amber",
    mood: "wink",
    look: [-0.6, 0.4],
  }),
  table(720, 480, 288),
  glow(360, 390, 270, LAMP, 0.4),
  tea(96, 392, 0.66),
  tea(632, 386, 0.66),
  place(360, 384, { scale: 0.37 }, backgammonBoard()),
);

const club = group(
  {},
  backdrop(1200, 800, "night"),
  farLights(1200, 400, 10, 5),
  nightWindow(430, 60, 340, 290, 3),
  plant(150, 430, 1.1),
  plant(1050, 430, 1.1, "sky"),
  lamp(600, 140, 58, "ruby", 560),
  friend(600, 262, 1.5, {
    hair: "swept",
    hairColour: hairTones.grey,
    beard: "full",
    clothes: "felt",
    look: [0, 0.6],
  }),
  friend(300, 300, 1.72, {
    hair: "curly",
    skin: "tan",
    clothes: "jade",
    mood: "laugh",
    look: [0.6, 0.4],
  }),
  friend(900, 300, 1.72, { hair: "scarf", hairColour: "rose", clothes: "plum", look: [-0.6, 0.4] }),
  table(1200, 800, 490),
  glow(600, 660, 460, LAMP, 0.42),
  tea(170, 660, 1.05),
  tea(1050, 652, 1.05),
  place(600, 648, { scale: 0.54 }, ludoBoard()),
);

export default [
  scene("company", 720, 480, company),
  scene("club-1200", 1200, 800, club, "club"),
  scene("club-768", 1200, 800, club, "club", 0.64),
];
