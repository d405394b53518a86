/*
 * Compares the file names listed here with the addresses of the drawn pictures. Each listed name
 * becomes a path below `/game-assets`, which must be among the addresses of two drawing families.
 * The check goes one way: a drawn picture that the list doesn't name passes unnoticed, so a file
 * that a game newly loads is covered only once it is added here.
 */
import { expect, test } from "vitest";
import { readCatalogue } from "./catalogue";

/**
 * Files that each game loads from its own folder. If one is missing, solo games show an error over
 * the board.
 */
const asked: Record<string, string> = {
  backgammon: "checker-0.webp checker-1.webp table-lining-v1.webp",
  ludo: "pawn-red.webp pawn-blue.webp pawn-green.webp pawn-yellow.webp",
  dominoes: "table-felt-v1.webp",
  chess:
    "wP.webp wR.webp wN.webp wB.webp wQ.webp wK.webp bP.webp bR.webp bN.webp bB.webp bQ.webp bK.webp walnut-frame-v1.webp",
  checkers: "piece-red.svg piece-red-king.svg piece-charcoal.svg piece-charcoal-king.svg",
  pool: "lens.webp sliders.webp power.webp strike.webp",
  snooker: "lens.webp sliders.webp power.webp strike.webp",
  minesweeper: "field-atmosphere.webp",
  rps: "choice-rock.webp choice-paper.webp choice-scissors.webp",
  fleetduel: "ship-2.svg ship-3.svg ship-4.svg",
  wobblytower: "storey-v1.webp gold-storey-v1.webp shopfront-v1.webp",
  monopoly:
    "tehran.webp lalehzar.webp tehranpars.webp tool-activity.webp tool-auction.webp tool-bank.webp tool-bargain.webp tool-book.webp tool-draft.webp",
  railkeeper: "stage.webp hero.webp scenery-1.webp scenery-2.webp scenery-3.webp",
  magnetworks:
    "robot.webp crate.webp dock.webp part.webp wall.webp workshop.webp storage.webp assembly.webp",
  snake: "stage.webp hero.webp page.webp",
  hillbike:
    "chassis-0.webp chassis-1.webp chassis-2.webp rider-0.webp rider-1.webp rider-2.webp wheel.webp forest-prop.webp desert-prop.webp forest-far.webp forest-mid.webp desert-far.webp desert-mid.webp evening-far.webp evening-mid.webp garage-0.webp stage.webp",
  drift:
    "car-0.webp car-1.webp car-2.webp prop-0.webp prop-1.webp prop-2.webp prop-3.webp prop-4.webp prop-5.webp stage.webp hero.webp",
  kiteflight:
    "stage.webp hero.webp kite.webp roof.webp tree.webp rock.webp wreath.webp courtyard.webp garden.webp sunset.webp",
  headfootball:
    "arena-0.webp arena-1.webp arena-2.webp head-0.webp head-1.webp head-2.webp body-0.webp body-1.webp body-2.webp arm-0.webp arm-1.webp arm-2.webp boot-0.webp boot-1.webp boot-2.webp stage.webp hero.webp",
};

test("every picture that a game loads from its folder is drawn", async () => {
  // Reads just these two folders of drawings. Repeated addresses are therefore found within a
  // family, but not between the two.
  const families = await Promise.all(["pieces", "games"].map((family) => readCatalogue(family)));
  // Checked first, because a drawing file that fails to load contributes no pictures. Its error
  // explains the gap better than a list of missing files would.
  expect(families.flatMap(({ faults }) => faults)).toEqual([]);
  const drawn = new Set(families.flatMap(({ pictures }) => pictures).map(({ address }) => address));
  // For example, `stage.webp` under `snake` becomes `/game-assets/snake/stage.webp`. The match is
  // exact, so a picture whose address contains a content hash doesn't count. Names must be
  // separated by a single space, since a second one would yield an empty file name.
  const missing = Object.entries(asked)
    .flatMap(([game, files]) => files.split(" ").map((file) => `/game-assets/${game}/${file}`))
    .filter((address) => !drawn.has(address));
  expect(missing).toEqual([]);
});
