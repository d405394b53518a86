declare module "virtual:texts/start.fa.ts" {
  const texts: import("./translation").Texts;
  export default texts;
}

/** Downloads by name, as `textsPlugin.ts` writes them. */
declare module "virtual:texts/*" {
  const downloads: Record<string, () => Promise<{ default: import("./translation").Texts }>>;
  export default downloads;
}
