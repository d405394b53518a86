import { expect, it } from "vitest";
import { NOTIFICATION_KINDS } from "@/domain/vocabulary";
import { type Declaration, exportsOf, usedBy } from "./declarations";
import { downloadOf } from "./textsPlugin";
import type { Texts } from "./translation";

/** Asks for screens that somebody else will show. */
const FETCHES_AHEAD = "fetchWhatFollows";

/** Code that shows some of its texts only where something else has brought them. */
const BROUGHT_BEFORE: Record<string, string[]> = {
  // The names of pictures, where one is chosen.
  "builtInAvatars.ts": ["profile"],
  // Why something was refused: in the screens of alliances, and where settings are changed.
  "allianceApi.ts": ["alliance"],
  "useMyAlliance.ts": ["alliance"],
  "settingsValues.ts": ["sheets"],
  // Only the chat itself knows of unread lines.
  "TabBar.tsx": ["chat"],
  // It fetches them before it speaks.
  "PushFollower.tsx": ["settings"],
  // On a page of its own, and for documents.
  "AuthFooter.tsx": ["website"],
  "pageMeta.ts": ["legal"],
  // To report somebody by their code.
  "PlayerCodeLookup.tsx": ["support"],
  // Bots have no profile.
  "PlayerProfileLink.tsx": ["friends"],
  // As small links, on home and the landing page.
  "OfficialChannels.tsx": ["friends", "landing"],
  // On a game's page.
  "InviteCodeForm.tsx": ["play"],
  // On home.
  "FocusCard.tsx": ["landing", "play"],
  "RewardCard.tsx": ["landing"],
  // Of other players.
  "SeasonAscentCard.tsx": ["profile"],
  // The filters have texts whose keys begin alike.
  "LibraryGameCard.tsx": ["refine"],
  // In the sheets and the result of a table, which come with them.
  "GameBotRoute.tsx": ["play"],
  "DeviceShell.tsx": ["sheets"],
  "DeviceStatusScreen.tsx": ["handoff"],
  "DeviceTable.tsx": ["sheets"],
  "GuestResultNote.tsx": ["sheets"],
  // In matches between people.
  "match/shell/": ["online", "friends"],
};

const KINDS: readonly string[] = NOTIFICATION_KINDS;

const START = "start";

const downloadOfText = new Map(
  Object.entries(
    import.meta.glob<Texts>(["./texts/*.fa.ts", "./texts/hubs/cards.*.ts"], {
      import: "default",
      eager: true,
    }),
  ).flatMap(([path, texts]) => {
    const name = downloadOf(path).replace(".fa", "");
    return keysIn(texts).map((key) => [key, name] as const);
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
const arriving = exportsOf("src/app/main.tsx", "*").map(
  (each) => [each, new Set([START])] as const,
);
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
  /** The download that brings the text. */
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
  const before = Object.keys(BROUGHT_BEFORE).find((place) => file.includes(`/${place}`));
  return [...strings].flatMap((key) => {
    if (!/^\w+\./.test(key) || KINDS.includes(key)) return [];
    const form = new RegExp(
      `^${key.replaceAll(".", "\\.").replaceAll("*", ".+")}(You)?(_\\w+)?(\\..+)?$`,
    );
    const [start] = key.split("*");
    const texts = [...downloadOfText].filter(
      ([text]) => text.startsWith(start!) && form.test(text),
    );
    return [...new Set(texts.map(([, name]) => name))]
      .filter((name) => name !== START)
      .map((name) => ({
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
