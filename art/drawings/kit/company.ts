import { gathering } from "../../kit/gathering";
import { hairTones } from "../../kit/people";
import { backdrop, farLights, lamp, nightWindow, plant } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { backgammonBoard, ludoBoard } from "../brand/boards";
import { scene } from "./set";

const company = group(
  {},
  backdrop(720, 480, "plum"),
  farLights(720, 240, 7, 8),
  nightWindow(262, 30, 196, 168, 5),
  lamp(360, 74, 34, "amber", 330),
  gathering({
    width: 720,
    height: 480,
    top: 288,
    middle: 360,
    friends: [
      {
        at: [360, 160, 0.96],
        hair: "scarf",
        hairColour: "jade",
        clothes: "night",
        look: [0, 0.6],
      },
      {
        at: [170, 176, 1.06],
        hair: "short",
        clothes: "sky",
        mood: "laugh",
        skin: "tan",
        look: [0.6, 0.4],
      },
      {
        at: [552, 176, 1.06],
        plays: [432, 366],
        hair: "bob",
        hairColour: hairTones.chestnut,
        skin: "fair",
        clothes: "amber",
        mood: "wink",
        look: [-0.6, 0.4],
      },
    ],
    board: place(360, 392, { scale: 0.36 }, backgammonBoard()),
    glasses: [
      [84, 410, 0.66],
      [640, 404, 0.66],
    ],
  }),
);

const club = group(
  {},
  backdrop(1200, 800, "night"),
  farLights(1200, 400, 10, 5),
  nightWindow(430, 60, 340, 290, 3),
  plant(150, 430, 1.1),
  plant(1050, 430, 1.1, "sky"),
  lamp(600, 90, 46, "jade", 560),
  gathering({
    width: 1200,
    height: 800,
    top: 490,
    middle: 600,
    friends: [
      {
        at: [600, 262, 1.5],
        hair: "swept",
        hairColour: hairTones.grey,
        beard: "full",
        clothes: "amber",
        look: [0, 0.6],
      },
      {
        at: [300, 300, 1.72],
        plays: [510, 610],
        hair: "curly",
        skin: "tan",
        clothes: "jade",
        mood: "laugh",
        look: [0.6, 0.4],
      },
      {
        at: [900, 300, 1.72],
        hair: "scarf",
        hairColour: "rose",
        clothes: "plum",
        look: [-0.6, 0.4],
      },
    ],
    board: place(600, 656, { scale: 0.54 }, ludoBoard()),
    glasses: [
      [160, 680, 1.05],
      [1060, 672, 1.05],
    ],
  }),
);

export default [
  scene("company", 720, 480, company),
  scene("club-1200", 1200, 800, club, "club"),
  scene("club-768", 1200, 800, club, "club", 0.64),
];
