import { DEVICE_PROFILES } from "../../src/device/profiles";
import { applyLanguage } from "../../src/i18n/language";
import { addTexts } from "../../src/i18n/translation";
import standaloneEn from "../../src/runtime/table/standalone/standaloneTexts.en";
import standaloneFa from "../../src/runtime/table/standalone/standaloneTexts.fa";
import { container, gameId, locale, missingRows, query } from "./workshop";

/*
 * A test page for a game's board: a real table on this device, without the screen around it.
 *
 *   game.html?game=hokm&lang=en&mode=bot&seats=4&level=expert&options=target:3&time=held
 *
 * `mode`: `local` (several people on this device, the default where the game has it), `bot` or `solo`.
 * `options`: options of the table, named as in the game's rules.
 * `time=held`: stops the clock. Nothing moves and no bot plays until `gameTable.pass(ms)`. Use
 * `gameTable.begin()` to start a run of a game that begins with a menu.
 * `chrome=none`: shows the table as it looks without the application around it.
 *
 * In the console, `gameTable` makes moves and puts the table into any position.
 */

const missing = missingRows();
if (missing.length > 0) {
  const text = `${gameId} needs ${missing.join(", and ")}.`;
  container.append(Object.assign(document.createElement("h1"), { textContent: text, dir: "ltr" }));
  throw new Error(text);
}

const isSolo = query.get("mode") === "solo" || !DEVICE_PROFILES[gameId];
// Solo games show their own results, and have texts for them.
if (!isSolo) addTexts(locale, { fa: standaloneFa, en: standaloneEn }[locale], gameId);
await applyLanguage(locale);
const gameTable = isSolo
  ? await (await import("./soloWorkshop")).openSoloWorkshop()
  : await (await import("./deviceWorkshop")).openDeviceWorkshop();

export type GameTable = Awaited<
  ReturnType<typeof import("./deviceWorkshop")["openDeviceWorkshop"]>
>;
Object.assign(window, { gameTable });
