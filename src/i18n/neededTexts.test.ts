import { expect, it } from "vitest";
import { NOTIFICATION_KINDS } from "@/domain/vocabulary";
import { type Declaration, exportsOf, usedBy } from "./declarations";
import type { Texts } from "./translation";

/** Asks for screens that somebody else will show. */
const FETCHES_AHEAD = "fetchWhatFollows";

/** Code that shows some of its texts only where something else has brought them. */
const BROUGHT_BEFORE: Record<string, string[]> = {
  // The names of pictures, where one is chosen.
  "src/ui/avatars/builtInAvatars.ts": ["profile"],
  // Why something was refused: in the screens of alliances, and where settings are changed.
  "src/social/alliance/allianceApi.ts": ["alliance"],
  "src/social/alliance/useMyAlliance.ts": ["alliance"],
  "src/account/settings/settingsValues.ts": ["matchSheets"],
  // Only the chat itself knows of unread lines.
  "src/app/frame/TabBar.tsx": ["chat"],
  // It fetches them before it speaks.
  "src/app/push/PushFollower.tsx": ["settings"],
  // On a page of its own, and for documents.
  "src/account/signIn/AuthFooter.tsx": ["website"],
  "src/site/pageMeta.ts": ["legal"],
  // To report somebody by their code.
  "src/social/friends/PlayerCodeLookup.tsx": ["support"],
  // Bots have no profile.
  "src/social/friends/PlayerProfileLink.tsx": ["friends"],
  // As small links, on home and the landing page.
  "src/catalog/OfficialChannels.tsx": ["friends", "home"],
  // On a game's page.
  "src/social/invite/InviteCodeForm.tsx": ["play"],
  // On home.
  "src/season/today/FocusCard.tsx": ["home", "play"],
  "src/season/today/RewardCard.tsx": ["home"],
  // Of other players.
  "src/ui/ladder/SeasonAscentCard.tsx": ["profile"],
  // The filters have texts whose keys begin alike.
  "src/library/list/LibraryGameCard.tsx": ["refine"],
  // In the sheets and the result of a table, which come with them.
  "src/match/screen/GameBotRoute.tsx": ["play"],
  "src/match/screen/DeviceShell.tsx": ["matchSheets"],
  "src/match/screen/DeviceStatusScreen.tsx": ["handoff"],
  "src/match/screen/DeviceTable.tsx": ["matchSheets"],
  "src/match/screen/GuestResultNote.tsx": ["matchSheets"],
  // In matches between people.
  "src/match/shell/": ["online", "friends"],
};

const KINDS: readonly string[] = NOTIFICATION_KINDS;

const START = ["common", "navigation"];

const fileOfText = new Map(
  Object.entries(
    import.meta.glob<Texts>("./texts/*.fa.ts", { import: "default", eager: true }),
  ).flatMap(([path, texts]) => {
    const file = /(\w+)\.fa\.ts$/.exec(path)![1]!;
    return keysIn(texts).map((key) => [key, file] as const);
  }),
);

it("brings the texts with every screen and late part that shows them", () => {
  const faults = [...there].flatMap(([{ file, lateParts }, known]) =>
    lateParts.flatMap(({ modules, texts }) => {
      const uses = [...broughtBy(modules)].flatMap(textsOf);
      const missing = uses.filter(
        ({ name, broughtBefore }) => !broughtBefore && !known.has(name) && !texts.includes(name),
      );
      const vain = texts.filter(
        (name) => known.has(name) || !uses.some((use) => use.name === name),
      );
      const part = `${file} → ${modules.join(", ")}`;
      return [
        ...new Set(missing.map(({ name, use }) => `${part} lacks ${name}: ${use}`)),
        ...vain.map((name) => `${part} names ${name} in vain`),
      ];
    }),
  );
  expect(faults).toEqual([]);
});

/** Which texts are there wherever a declaration is, whichever way it came. */
const there = new Map<Declaration, ReadonlySet<string>>();
const arriving = exportsOf("src/app/main.tsx", "*").map((each) => [each, new Set(START)] as const);
for (const [declaration, texts] of arriving) {
  const before = there.get(declaration);
  const now = new Set([...texts].filter((name) => before?.has(name) ?? true));
  if (now.size === before?.size) continue;
  there.set(declaration, now);
  for (const each of comingWith(declaration)) arriving.push([each, now]);
  for (const { modules, texts } of declaration.lateParts) {
    const more = new Set([...now, ...texts]);
    for (const each of exportsOfAll(modules)) arriving.push([each, more]);
  }
}

function broughtBy(modules: string[]): Set<Declaration> {
  const all = new Set(exportsOfAll(modules));
  for (const each of all) {
    for (const other of comingWith(each)) all.add(other);
  }
  return all;
}

function exportsOfAll(modules: string[]): Declaration[] {
  return modules.flatMap((module) => exportsOf(module, "*"));
}

function comingWith(declaration: Declaration): Declaration[] {
  return usedBy(declaration).filter(({ names }) => !names.includes(FETCHES_AHEAD));
}

interface Use {
  /** The file of texts. */
  name: string;
  use: string;
  broughtBefore: boolean;
}

const uses = new Map<Declaration, Use[]>();

function textsOf(declaration: Declaration): Use[] {
  const known = uses.get(declaration) ?? findTexts(declaration);
  uses.set(declaration, known);
  return known;
}

function findTexts({ file, strings }: Declaration): Use[] {
  const before = Object.keys(BROUGHT_BEFORE).find((place) => file.startsWith(place));
  return [...strings].flatMap((key) => {
    if (!/^[\w*]+\./.test(key) || KINDS.includes(key)) return [];
    const [start] = key.split("*");
    const form = new RegExp(
      `^${key.replaceAll(".", "\\.").replaceAll("*", ".+")}(You)?(_\\w+)?(\\..+)?$`,
    );
    const texts = [...fileOfText].filter(([text]) => text.startsWith(start!) && form.test(text));
    const names = [...new Set(texts.map(([, name]) => name))].filter(
      (name) => !START.includes(name),
    );
    // Of a key that begins with a value only a rare ending tells the file.
    if (start === "" && names.length > 1) return [];
    return names.map((name) => ({
      name,
      use: `${key} in ${file}`,
      broughtBefore: before !== undefined && BROUGHT_BEFORE[before]!.includes(name),
    }));
  });
}

function keysIn(texts: Texts, path = ""): string[] {
  return Object.entries(texts).flatMap(([key, text]) =>
    typeof text === "string" ? [path + key] : keysIn(text, `${path}${key}.`),
  );
}
