import { type Selector, transform, type Visitor } from "lightningcss";

/**
 * Returns the rules of a built style sheet that this markup needs, so that a page can inline them
 * and paint before the style sheet has loaded. A rule is kept when all names in its selector occur
 * in the markup, on whichever elements.
 */
export function neededStyles(css: string, markup: string): string {
  const names = namesIn(markup);
  const kept = rewritten(css, {
    Selector: (selector) => (isNeeded(selector, names) ? undefined : []),
  });
  return withoutUnused(kept);
}

function rewritten(css: string, visitor: Visitor<never>): string {
  const sheet = { filename: "needed.css", code: Buffer.from(css), minify: true, visitor };
  return transform(sheet).code.toString();
}

function isNeeded(selector: Selector, names: ReadonlySet<string>): boolean {
  return selector.every((part) => {
    if (part.type === "type") return names.has(part.name);
    if (part.type === "class") return names.has(`.${part.name}`);
    if (part.type === "id") return names.has(`#${part.name}`);
    if (part.type === "pseudo-element") return !part.kind.startsWith("view-transition");
    const isChoice = part.type === "pseudo-class" && (part.kind === "is" || part.kind === "where");
    return !isChoice || part.selectors.some((each) => isNeeded(each, names));
  });
}

/** Tags, `.classes` and `#ids`. */
function namesIn(markup: string): ReadonlySet<string> {
  const names = new Set(["html", "body"]);
  for (const [, tag, attributes = ""] of markup.matchAll(/<([a-z]\w*)([^>]*)/gi)) {
    names.add(tag!.toLowerCase());
    for (const [, name, value = ""] of attributes.matchAll(/\b(class|id)="([^"]*)"/g)) {
      for (const each of value.split(/\s+/)) names.add((name === "id" ? "#" : ".") + each);
    }
  }
  return names;
}

/** Removes custom properties and keyframes that no rule uses, and repeats until nothing changes. */
function withoutUnused(css: string): string {
  const values = new Set<string>();
  const words: string[] = [];
  rewritten(css, {
    Variable: ({ name }) => void values.add(name.ident),
    CustomIdent: (word) => void words.push(word),
    // An `animation` with a `var()` in it isn't parsed, so its keyframes' name is a plain token.
    Token: { ident: ({ value }) => void words.push(value) },
  });
  const isUnused = (name: string) => name.startsWith("--") && !values.has(name);
  // The `@keyframes` rule itself accounts for one occurrence.
  const isUsed = (name: string) => words.indexOf(name) !== words.lastIndexOf(name);
  const kept = rewritten(css, {
    Declaration: { custom: ({ name }) => (isUnused(name) ? [] : undefined) },
    Rule: {
      keyframes: ({ value }) => (isUsed(value.name.value) ? undefined : []),
      property: ({ value }) => (isUnused(value.name) ? [] : undefined),
    },
  });
  return kept.length === css.length ? kept : withoutUnused(kept);
}
