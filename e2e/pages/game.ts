import { DEVICE_PROFILES } from "../../src/device/profiles";
import { applyLanguage } from "../../src/i18n/language";
import { addTexts } from "../../src/i18n/translation";
import standaloneEn from "../../src/runtime/table/standalone/standaloneTexts.en";
import standaloneFa from "../../src/runtime/table/standalone/standaloneTexts.fa";
import { container, gameId, locale, missingRows, query } from "./workshop";

/*
 * The workshop of a game's board: a real table of this device, without the screen around it.
 *
 *   game.html?game=hokm&lang=en&mode=bot&seats=4&level=expert&options=target:3&time=held
 *
 * `mode`: `local` for people on one device, which is usual where the game has it, `bot`, or `solo`.
 * `options` are those of the table, as the game's rules name them. With `time=held` nobody is hurried
 * and no bot plays until `gameTable.pass(ms)`; a run that moves stands still until then, and
 * `gameTable.begin()` leads into one. `chrome=none` shows the table as it stands without a
 * shell. In the console, `gameTable` plays, and puts the table into any position.
 */

const missing = missingRows();
if (missing.length > 0) {
  const text = `${gameId} needs ${missing.join(", and ")}.`;
  container.append(Object.assign(document.createElement("h1"), { textContent: text, dir: "ltr" }));
  throw new Error(text);
}

const isSolo = query.get("mode") === "solo" || !DEVICE_PROFILES[gameId];
const namespace = isSolo ? `${gameId}-solo` : gameId;
addTexts(locale, { fa: standaloneFa, en: standaloneEn }[locale], namespace);
await applyLanguage(locale);
const gameTable = isSolo
  ? await (await import("./soloWorkshop")).openSoloWorkshop()
  : await (await import("./deviceWorkshop")).openDeviceWorkshop();

export type GameTable = Awaited<
  ReturnType<typeof import("./deviceWorkshop")["openDeviceWorkshop"]>
>;
Object.assign(window, { gameTable });
