import type { Rolldown } from "vite";

/** Dependencies between the modules and files of a build. */
export interface FileGraph {
  has(module: string): boolean;
  /** Scripts that the page itself loads. */
  entries: string[];
  /**
   * These modules and all their imports. Dynamic imports are followed where `follows` returns true.
   */
  reachedFrom(
    modules: readonly string[],
    follows: (importer: string, imported: string) => boolean,
  ): string[];
  /** The files to load for these modules, with their styles and assets. */
  filesOf(modules: readonly string[]): string[];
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
    reachedFrom(modules, follows) {
      const reached = new Set(modules);
      for (const module of reached) {
        const info = graph.getModuleInfo(module);
        if (!info) throw new Error(`The build has no module ${module}`);
        const later = info.dynamicallyImportedIds.filter((imported) => follows(module, imported));
        for (const id of [...info.importedIds, ...later]) {
          if (graph.getModuleInfo(id)) reached.add(id);
        }
      }
      return [...reached];
    },
    filesOf(modules) {
      const brought = new Set(modules.flatMap((module) => chunkOf.get(module) ?? []));
      return [...new Set([...brought].flatMap((chunk) => [...filesWith(chunk)]))];
    },
  };

  /** Loading a chunk loads all its imports, even those that only its other modules need. */
  function filesWith(chunk: Rolldown.OutputChunk): Set<string> {
    const files = new Set([chunk.fileName]);
    for (const file of files) {
      const each = bundle[file];
      if (each?.type !== "chunk") continue;
      const { importedCss = [], importedAssets = [] } = each.viteMetadata ?? {};
      for (const other of [...each.imports, ...importedCss, ...importedAssets]) files.add(other);
    }
    return new Set([...files].map((file) => `/${file}`));
  }
}
