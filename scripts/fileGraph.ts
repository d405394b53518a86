import type { Rolldown } from "vite";

/** Which files of a build a module needs. */
export interface FileGraph {
  has(module: string): boolean;
  /** What the page itself asks for. */
  entries: string[];
  /**
   * Every file that comes with these modules, and what the modules that `fetchesLater` accepts ask
   * for when they run.
   */
  filesOf(modules: string[], fetchesLater: (module: string) => boolean): string[];
}

export function createFileGraph(
  graph: Pick<Rolldown.PluginContext, "getModuleInfo">,
  bundle: Rolldown.OutputBundle,
): FileGraph {
  const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
  const chunkOf = new Map(chunks.flatMap((chunk) => chunk.moduleIds.map((id) => [id, chunk])));

  return {
    entries: chunks.filter((chunk) => chunk.isEntry).map((chunk) => `/${chunk.fileName}`),
    has: (module) => graph.getModuleInfo(module) !== null,
    filesOf(modules, fetchesLater) {
      const seen = new Set(modules);
      const files = new Set<string>();
      for (const module of seen) {
        const info = graph.getModuleInfo(module);
        if (!info) throw new Error(`The build has no module ${module}`);
        const next = fetchesLater(module) ? info.dynamicallyImportedIds : [];
        for (const id of [...info.importedIds, ...next]) if (graph.getModuleInfo(id)) seen.add(id);
        const chunk = chunkOf.get(module);
        if (chunk) for (const file of filesWith(chunk)) files.add(`/${file}`);
      }
      return [...files];
    },
  };

  /** A chunk brings all that it imports, also for modules that share it. */
  function filesWith(chunk: Rolldown.OutputChunk): Set<string> {
    const files = new Set([chunk.fileName]);
    for (const file of files) {
      const each = bundle[file];
      if (each?.type !== "chunk") continue;
      const { importedCss = [], importedAssets = [] } = each.viteMetadata ?? {};
      for (const other of [...each.imports, ...importedCss, ...importedAssets]) files.add(other);
    }
    return files;
  }
}
