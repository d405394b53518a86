import { expect, it } from "vitest";
import { NOTIFICATION_KINDS } from "@/domain/vocabulary";
import { type Declaration, exportsOf, usedBy } from "./declarations";
import { downloadOf } from "./textsPlugin";
import type { Texts } from "./translation";

/** Only preloads screens, without showing them. */
const FETCHES_AHEAD = "fetchWhatFollows";

/** Files that show some of their texts only on screens that have loaded them already. */
const BROUGHT_BEFORE: Record<string, string[]> = {
  // Names of pictures: shown where players choose one.
  "builtInAvatars.ts": ["profile"],
  // Error messages: shown on screens of alliances.
  "allianceApi.ts": ["alliance"],
  "useMyAlliance.ts": ["alliance"],
  // Titles of documents: shown on the sign-in page and on the documents.
  "AuthFooter.tsx": ["website"],
  "pageMeta.ts": ["legal"],
  // Labels for reporting a player by code.
  "PlayerCodeLookup.tsx": ["support"],
  // Bots have no profile.
  "PlayerProfileLink.tsx": ["friends"],
  // Small links: shown on home and on the landing page.
  "OfficialChannels.tsx": ["friends", "landing"],
  // Labels on a game's page.
  "InviteCodeForm.tsx": ["play"],
  // The compact cards of home.
  "FocusCard.tsx": ["landing", "play"],
  "RewardCard.tsx": ["landing"],
  // Texts about other players.
  "SeasonAscentCard.tsx": ["profile"],
  // Its template also matches keys of the filters.
  "LibraryGameCard.tsx": ["refine"],
  // Shown in sheets and results, which load these texts, and for tables on one device.
  "SeatedShell.tsx": ["sheets"],
  "NextSteps.tsx": ["sheets"],
  "GuestResultNote.tsx": ["sheets"],
  "TableStatusScreen.tsx": ["handoff"],
  // Shown in online matches only.
  "match/shell/": ["online", "friends"],
};

const exceptionFor = (place: string, name: string) => `${name} in ${place}`;
const EXCEPTIONS = Object.entries(BROUGHT_BEFORE).flatMap(([place, names]) =>
  names.map((name) => exceptionFor(place, name)),
);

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

it("every screen and late part loads the texts that it shows", () => {
  const neededExceptions = new Set<string>();
  const faults = [...there].flatMap(([{ file, lateParts }, known]) =>
    lateParts.flatMap(({ modules, texts }) => {
      const uses = [...broughtBy(modules)].flatMap(textsOf);
      const missing = uses.filter(({ name, exception }) => {
        if (known.has(name) || texts.includes(name)) return false;
        if (exception) neededExceptions.add(exception);
        return !exception;
      });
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
  expect(EXCEPTIONS.filter((each) => !neededExceptions.has(each))).toEqual([]);
});

/** For each declaration, the texts that are loaded on every path that leads to it. */
const there = new Map<Declaration, ReadonlySet<string>>();
const arriving = exportsOf("src/app/main.ts", "*").map((each) => [each, new Set([START])] as const);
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
  /** The download that contains the text. */
  name: string;
  use: string;
  /** The entry of `EXCEPTIONS` that allows it, if any. */
  exception: string | null;
}

const uses = new Map<Declaration, Use[]>();

function textsOf(declaration: Declaration): Use[] {
  const known = uses.get(declaration) ?? findTexts(declaration);
  uses.set(declaration, known);
  return known;
}

function findTexts({ file, strings }: Declaration): Use[] {
  const place = Object.keys(BROUGHT_BEFORE).find((each) => file.includes(`/${each}`));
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
        exception:
          place && BROUGHT_BEFORE[place]!.includes(name) ? exceptionFor(place, name) : null,
      }));
  });
}

function keysIn(texts: Texts, path = ""): string[] {
  return Object.entries(texts).flatMap(([key, text]) =>
    typeof text === "string" ? [path + key] : keysIn(text, `${path}${key}.`),
  );
}
