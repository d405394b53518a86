/** Everything in a style sheet up to the next `;` or the block that follows. */
const RULE = /([^{};]*)([{;])/y;
/** At-rules whose blocks hold rules. */
const HOLDS_RULES = /^@(media|supports|layer|container)\b/;

/**
 * The part of a built style sheet that some markup needs to look as it does with all of it: a page can
 * carry that along, and be drawn before the style sheet is there. A rule counts when all its names occur in the markup, whichever element has them.
 */
export function neededStyles(css: string, markup: string): string {
  const names = namesIn(markup);
  const kept = rulesOf(css.replace(/\/\*.*?\*\//gs, ""))
    .map((rule) => neededRule(rule, names))
    .join("");
  return withoutUnread(kept);
}

interface Rule {
  /** Selector or at-rule. */
  head: string;
  /** What stands between its braces; null for a mere statement. */
  body: string | null;
}

function rulesOf(css: string): Rule[] {
  const rules: Rule[] = [];
  for (let at = 0; at < css.length; ) {
    RULE.lastIndex = at;
    const [found, before = "", mark] = RULE.exec(css) ?? [];
    if (!found) break;
    const head = before.trim();
    at += found.length;
    if (mark === ";") rules.push({ head, body: null });
    else {
      const end = endOfBlock(css, at);
      rules.push({ head, body: css.slice(at, end) });
      at = end + 1;
    }
  }
  return rules;
}

function endOfBlock(css: string, start: number): number {
  let depth = 1;
  for (let at = start; at < css.length; at++) {
    if (css[at] === "{") depth++;
    else if (css[at] === "}" && --depth === 0) return at;
  }
  throw new Error("A block of the style sheet has no end");
}

function neededRule({ head, body }: Rule, names: ReadonlySet<string>): string {
  if (body === null) return head.startsWith("@layer") ? `${head};` : "";
  if (HOLDS_RULES.test(head)) {
    const inner = rulesOf(body)
      .map((rule) => neededRule(rule, names))
      .join("");
    return inner && `${head}{${inner}}`;
  }
  if (head.startsWith("@")) return `${head}{${body}}`;
  const selectors = splitSelectors(head).filter((selector) => isNeeded(selector, names));
  return selectors.length > 0 ? `${selectors.join(",")}{${body}}` : "";
}

/** At the commas between selectors, not those within brackets. */
const splitSelectors = (head: string) => head.split(/,(?![^(]*\))/);

const INNERMOST = /:([\w-]+)\(([^()]*)\)/;

function isNeeded(selector: string, names: ReadonlySet<string>): boolean {
  if (selector.includes("::view-transition")) return false;
  let plain = selector.replace(/\[[^\]]*\]/g, " ");
  for (let found = INNERMOST.exec(plain); found; found = INNERMOST.exec(plain)) {
    const [group, kind, inner] = found;
    const isChoice = kind === "is" || kind === "where";
    if (isChoice && !inner!.split(",").some((each) => isNeeded(each, names))) return false;
    plain = plain.replace(group, " ");
  }
  const asked = plain.replace(/::?[\w-]+/g, " ").match(/[.#]?(?:\\.|[\w-])+/g) ?? [];
  return asked.every((name) => names.has(name.replaceAll("\\", "")));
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

/** Leaves out values and movements that none of the rules asks for, until all are asked for. */
function withoutUnread(css: string): string {
  const isRead = (name: string) => css.split(name).length > 2;
  const kept = css
    .replace(/(?<=[{;])(--[\w-]+):[^;{}]*;?/g, (declaration, name: string) =>
      new RegExp(`${name}(?![\\w-]|:)`).test(css) ? declaration : "",
    )
    .replace(/@(?:keyframes|property) ([\w-]+)\{(?:[^{}]|\{[^{}]*\})*\}/g, (rule, name: string) =>
      isRead(name) ? rule : "",
    )
    .replace(/(?<=[{};])[^{};]*\{\}/g, "");
  return kept.length === css.length ? kept : withoutUnread(kept);
}
