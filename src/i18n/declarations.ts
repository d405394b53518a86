/*
 * Parses source files with Vite's parser and links their top-level declarations by name.
 * `exportsOf` gives the declarations to start from, and `usedBy` gives the next ones, so a caller
 * can walk from there through the code. `moduleOf` supplies both with the parsed module, and reads
 * each file once. The walk can return to where it has been, so the caller has to remember which
 * declarations it has visited.
 */
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { parseSync, Visitor } from "vite";

/*
 * Finds out which code uses which, for tests. Follows single declarations instead of whole modules,
 * as a bundler does.
 */

/** A function, component or constant at the top level of a module. */
export interface Declaration {
  file: string;
  /** Empty for code that runs on import. */
  names: string[];
  /** All identifiers in its code. */
  mentions: Set<string>;
  /** String literals and templates, with `*` in place of inserted values. */
  strings: Set<string>;
  /** Modules that it imports dynamically, outside `withTexts`. */
  fetches: string[];
  lateParts: LatePart[];
}

/**
 * One call of `withTexts`. For `withTexts(() => import("./Shop"), "shop")`, `modules` has the path
 * of the file and `texts` has "shop".
 */
export interface LatePart {
  modules: string[];
  texts: string[];
}

/**
 * Returns the declaration behind an export. For `*`, returns all exports and the code that runs on
 * import.
 */
export function exportsOf(file: string, name: string): Declaration[] {
  const { declarations, exported } = moduleOf(file);
  if (name === "*") {
    const running = declarations.filter(({ names }) => names.length === 0);
    return [...running, ...[...exported.keys()].flatMap((each) => exportsOf(file, each))];
  }
  // A name that isn't exported is looked up among the module's own declarations; if it isn't there
  // either, the result is empty.
  const { from, original } = exported.get(name) ?? { from: file, original: name };
  // A re-export leads to another module, which may pass it on again, so this repeats until the
  // declaring module is reached.
  if (from !== file) return exportsOf(from, original);
  return declarations.filter(({ names }) => names.includes(original));
}

/** Returns the declarations that this one uses, in its own module and in others. */
export function usedBy({ file, mentions, fetches }: Declaration): Declaration[] {
  const { declarations, imported } = moduleOf(file);
  // Code without names runs whenever the module is imported, so it counts as used by every
  // declaration beside it. A function's own name is among its mentions, so it finds itself too.
  const beside = declarations.filter(
    ({ names }) => names.length === 0 || names.some((name) => mentions.has(name)),
  );
  // Mentions are compared by local name, then looked up by the name in the other module: `import {
  // a as b }` is found through "b" and followed as "a". Modules in `lateParts` aren't followed
  // here.
  const others = [...imported]
    .filter(([name]) => mentions.has(name))
    .flatMap(([, { from, original }]) => exportsOf(from, original));
  return [...beside, ...others, ...fetches.flatMap((module) => exportsOf(module, "*"))];
}

interface Module {
  declarations: Declaration[];
  imported: Map<string, Origin>;
  exported: Map<string, Origin>;
}

/** The module that declares a name, and the name within that module. */
interface Origin {
  from: string;
  original: string;
}

/**
 * Parsed modules by path. Repeated lookups return the same `Declaration` objects, so callers can
 * recognise them by identity.
 */
const modules = new Map<string, Module>();

function moduleOf(file: string): Module {
  const module = modules.get(file) ?? readModule(file);
  modules.set(file, module);
  return module;
}

/**
 * Records where imports lead without reading those files, so modules that import each other can't
 * cause an endless loop here.
 */
function readModule(file: string): Module {
  const { program, module } = parseSync(file, readFileSync(file, "utf8"));
  const imported = new Map<string, Origin>();
  for (const { moduleRequest, entries } of module.staticImports) {
    const from = findModule(file, moduleRequest.value);
    for (const { importName, localName, isType } of entries) {
      // Packages and type imports are left out, because they lead to no code of this project that
      // runs.
      if (from && !isType) imported.set(localName.value, { from, original: wordFor(importName) });
    }
  }
  const exported = new Map<string, Origin>();
  for (const entry of module.staticExports.flatMap(({ entries }) => entries)) {
    const { moduleRequest, exportName, importName, localName, isType } = entry;
    const from = moduleRequest ? findModule(file, moduleRequest.value) : file;
    // For `export { a as b } from "./c"` the original is "a" in the other module; for `export { a
    // as b }` it is "a" in this one.
    const original = wordFor(moduleRequest ? importName : localName);
    if (from && !isType) exported.set(wordFor(exportName), { from, original });
  }
  const declarations = program.body
    .filter(isCode)
    .map((statement) => readDeclaration(file, { ...program, body: [statement] }));
  return { declarations, imported, exported };
}

/**
 * A namespace import becomes `*`, which `exportsOf` expands to the whole module. Other entries
 * without a name become "default", the fallback in `namesOf` too.
 */
const wordFor = ({ kind, name }: { kind: string; name?: string | null }) =>
  name ?? (kind === "NamespaceObject" ? "*" : "default");

function readDeclaration(file: string, code: Program): Declaration {
  const found: Declaration = {
    file,
    names: namesOf(code.body[0]!),
    mentions: new Set(),
    strings: new Set(),
    fetches: [],
    lateParts: [],
  };
  const { mentions, strings, fetches, lateParts } = found;
  const types = new Set<unknown>();
  let part: (LatePart & { namesFrom: number }) | undefined;
  new Visitor({
    Identifier: ({ name }) => void mentions.add(name),
    JSXIdentifier: ({ name }) => void mentions.add(name),
    // The visitor reaches a type before the literal inside it, so `Literal` can tell that the
    // string is part of a type and skip it.
    TSLiteralType: ({ literal }) => void types.add(literal),
    Literal(literal) {
      if (typeof literal.value !== "string" || types.has(literal)) return;
      // Strings after the first argument are names of texts. Those inside it, such as the path of
      // the import, go to `strings`.
      if (part && literal.start > part.namesFrom) part.texts.push(literal.value);
      else strings.add(literal.value);
    },
    TemplateLiteral: ({ quasis }) =>
      void strings.add(quasis.map(({ value }) => value.raw).join("*")),
    CallExpression(call) {
      if (!isLatePart(call)) return;
      part = { modules: [], texts: [], namesFrom: call.arguments[0]!.end };
      lateParts.push(part);
    },
    "CallExpression:exit"(call) {
      // Closes the part, so that later imports in the same statement count as `fetches` again.
      if (isLatePart(call)) part = undefined;
    },
    ImportExpression({ source }) {
      const module = source.type === "Literal" && findModule(file, String(source.value));
      if (module) (part?.modules ?? fetches).push(module);
    },
  }).visit(code);
  return found;
}

const isLatePart = ({ callee }: CallExpression) =>
  callee.type === "Identifier" && callee.name === "withTexts";

type Program = ReturnType<typeof parseSync>["program"];
type Statement = Program["body"][number];
type CallExpression = Parameters<
  NonNullable<ConstructorParameters<typeof Visitor>[0]["CallExpression"]>
>[0];

/** True unless the statement is an import or a type. */
function isCode(statement: Statement): boolean {
  if (statement.type !== "ExportNamedDeclaration") return !/^(Import|TS)/.test(statement.type);
  // `export { a }` has no declaration of its own; `readModule` takes it from the list of exports
  // instead.
  return statement.declaration !== null && isCode(statement.declaration);
}

function namesOf(statement: Statement): string[] {
  switch (statement.type) {
    case "ExportNamedDeclaration":
      return namesOf(statement.declaration!);
    case "ExportDefaultDeclaration":
      return ["id" in statement.declaration ? statement.declaration.id!.name : "default"];
    case "FunctionDeclaration":
    case "ClassDeclaration":
      return [statement.id!.name];
    case "VariableDeclaration":
      // Destructured variables give no names, so their statement is treated as code that runs on
      // import.
      return statement.declarations.flatMap(({ id }) => (id.type === "Identifier" ? id.name : []));
    default:
      return [];
  }
}

/** Returns undefined for packages. */
function findModule(file: string, path: string): string | undefined {
  if (!/^(@\/|\.)/.test(path)) return undefined;
  // "@/core/clock" becomes "src/core/clock", relative to the working directory. For other paths,
  // ".." removes the name of the importing file.
  const full = path.startsWith("@/") ? join("src", path.slice(2)) : join(file, "..", path);
  return [full, `${full}.ts`, `${full}.tsx`].find(
    (each) => /\.tsx?$/.test(each) && existsSync(each),
  );
}
