import { existsSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import type { Plugin, Rolldown } from "vite";

/**
 * Modules that are bundled into one chunk, each with its imports, because many small files compress
 * worse. A module that two chunks need goes to the one with the higher priority. A path that ends
 * in a slash means a whole folder.
 */
const CHUNK_CONTENTS: Record<string, { priority: number; paths: string[] }> = {
  // Kept apart, so that phones keep it cached when only the application changes.
  react: {
    priority: 5,
    paths: ["node_modules/react/", "node_modules/react-dom/", "node_modules/scheduler/"],
  },
  // What every first visit needs.
  start: {
    priority: 4,
    paths: [
      "src/app/boot/begin.tsx",
      "src/app/App.tsx",
      "src/account/currentUser.ts",
      "src/ui/avatars/Avatar.tsx",
      "src/ui/avatars/PlayerName.tsx",
    ],
  },
  // The list of games, and what a game's page shares with it.
  library: {
    priority: 3,
    paths: ["src/library/list/GameLibrary.tsx", "virtual:texts/library.fa.ts"],
  },
  // The addresses of pictures, loaded with the first picture.
  artwork: { priority: 3, paths: ["src/ui/artwork/artworkTable.ts"] },
  // What a game's page and its table both need.
  play: {
    priority: 3,
    paths: [
      "src/catalog/gameModules.ts",
      "virtual:texts/match.fa.ts",
      "src/match/setup/botLevel.ts",
      "src/match/setup/savedPosition.ts",
      "src/device/checkpoints/checkpoint.ts",
      "src/device/checkpoints/progressStorage.ts",
      "src/device/tabLock.ts",
      "src/core/fnv1a.ts",
      "src/runtime/markup.ts",
    ],
  },
  // What every table needs, whatever the game. Modules that only some games use must not end up
  // here.
  table: {
    priority: 2,
    paths: [
      "src/match/screen/GameBotRoute.tsx",
      "src/runtime/rules/rulesKit.ts",
      "src/runtime/scene/boardInput.ts",
      "src/runtime/scene/boardScene.ts",
      "src/runtime/scene/canvasTexture.ts",
      "src/runtime/table/boardModule.ts",
      "src/runtime/table/gamePackage.ts",
      "src/runtime/table/styles/",
    ],
  },
  // For boards with rows and columns, which most games have.
  grid: {
    priority: 2,
    paths: ["src/runtime/scene/cellTargets.ts", "src/runtime/scene/canvasShapes.ts"],
  },
  // Serialises moves, for bots and for several people on one device.
  moves: { priority: 2, paths: ["src/runtime/bots/canonicalJson.ts"] },
  // Loaded once the board is shown.
  tableLater: {
    priority: 1,
    paths: [
      "src/catalog/botModules.ts",
      "src/match/device/lastingWorker.ts",
      "src/match/device/reportResult.ts",
      "src/match/talk/DeviceTalk.tsx",
      "src/match/screen/SeatedSheets.tsx",
      "src/match/screen/GuestResultNote.tsx",
      "src/match/screen/NextSteps.tsx",
      "src/match/shell/TableMenuSheet.tsx",
      "src/match/shell/status/ReconnectOverlay.tsx",
      "src/match/shell/status/Announcer.tsx",
      "src/match/shell/tips/TipGuide.tsx",
      "src/match/shell/result/MatchResultPanel.tsx",
      "src/match/shell/result/preloadResultPictures.ts",
      "src/runtime/scene/loadSounds.ts",
      "src/runtime/table/layers/tableLayers.ts",
      "src/ui/artwork/eventArtwork.ts",
    ],
  },
};

/**
 * Small modules that are mostly needed together, without their imports. As separate files they
 * would cost more than they contain, since every preload list names them. A module that both
 * imports one of these and is imported by one belongs here too: chunks that import each other run
 * in the wrong order.
 */
const SMALL_MODULES: Record<string, string[]> = {
  // Friends, messages, parties and alliances, for badges and lists of people.
  people: [
    "src/social/alliance/myAlliance.ts",
    "src/social/chat/sendOnce.ts",
    "src/social/direct/directMessages.ts",
    "src/social/friends/friends.ts",
    "src/social/party/partyApi.ts",
    "src/social/party/partyInbox.ts",
    "src/social/pending/pending.ts",
    "src/social/pending/pendingSources.ts",
  ],
  // What a game's page and its online matches both need.
  onlineGame: ["src/catalog/online/GameRouteGuard.tsx", "src/match/online/activeMatch.ts"],
  // Links to other players and to their matches.
  company: [
    "src/social/friends/PlayerProfileLink.tsx",
    "src/social/friends/useOpenPlayerProfile.ts",
    "src/social/watching/useWatchTable.ts",
    "src/social/watching/watchable.ts",
    "src/ui/avatars/PlayerRow.tsx",
    "src/ui/buttons/copyText.ts",
    "src/ui/buttons/shareImage.ts",
    "src/ui/buttons/shareText.ts",
    "src/ui/toasts/useCopy.ts",
  ],
  // Applies new versions of the application.
  updates: [
    "src/core/update/appUpdateInfo.ts",
    "src/core/update/startUpdateApplier.ts",
    "src/core/update/trackEditedFields.ts",
  ],
  // Where an unfinished sign-in continues.
  signInPlace: [
    "src/account/signIn/sentCode.ts",
    "src/app/login/loginIntent.ts",
    "src/app/login/sanitizeDestination.ts",
  ],
  // Only the Android application loads these; it has all files on the phone.
  android: ["src/account/storeUpdate/", "src/app/native/", "src/offline/native/"],
  // Helpers of some boards and lessons, without imports of their own.
  boardTools: [
    "src/runtime/grid/directions.ts",
    "src/runtime/grid/hexagons.ts",
    "src/runtime/scene/canvasDrawing.ts",
    "src/runtime/scene/dice/pips.ts",
    "src/runtime/scene/fingertip.ts",
    "src/runtime/scene/loopingSound.ts",
    "src/runtime/scene/mixColors.ts",
    "src/runtime/scene/swipeDirection.ts",
    "src/runtime/solo/boardMargins.ts",
    "src/runtime/solo/goalFigure.ts",
    "src/runtime/solo/inputSources.ts",
    "src/runtime/table/watchCover.ts",
  ],
  // For games that move by themselves.
  runs: [
    "src/runtime/solo/heldKeys.ts",
    "src/runtime/solo/levelMap.css",
    "src/runtime/solo/levelMap.ts",
    "src/runtime/solo/movingScene.ts",
    "src/runtime/solo/pointerCarry.ts",
    "src/runtime/solo/runModule.ts",
    "src/runtime/solo/runPanel.css",
    "src/runtime/solo/runPanel.ts",
    "src/runtime/solo/thumbPads.css",
    "src/runtime/solo/thumbPads.ts",
  ],
  // Shared by all conversations.
  talk: [
    "src/social/chat/ChatLog.tsx",
    "src/social/chat/MessageLine.tsx",
    "src/social/chat/StickerMessage.tsx",
    "src/social/chat/chatMessages.ts",
    "src/social/chat/transcript.ts",
    "src/social/chat/useFollowTail.ts",
    "src/social/chat/useLineReport.tsx",
    "src/social/reports/LateReportDialog.ts",
  ],
};

/**
 * Modules that only one game's tables need become one chunk per game, and those in a shared folder
 * of several games one chunk per folder. Everything else is left to the bundler. No game loads
 * another game's code.
 */
export const GAME_FILES: Rolldown.CodeSplittingGroup = {
  name: gameChunkOf,
  includeDependenciesRecursively: false,
};

/**
 * Table modules that other screens import too get chunks of their own. Otherwise those screens
 * would load the engine as well.
 */
const SHARED_WITH_SCREENS: Rolldown.CodeSplittingGroup = {
  name: sharedChunkOf,
  priority: 2,
  includeDependenciesRecursively: false,
};

/**
 * Modules that most tables load later but some games need at the start: each becomes a chunk of its
 * own.
 */
const SOMETIMES_EARLY: Rolldown.CodeSplittingGroup = {
  name: earlyChunkOf,
  priority: 1.5,
  includeDependenciesRecursively: false,
};

export const CHUNKS: Rolldown.CodeSplittingGroup[] = [
  SHARED_WITH_SCREENS,
  SOMETIMES_EARLY,
  ...Object.entries(CHUNK_CONTENTS).map(([name, { priority, paths }]) => ({
    name,
    priority,
    test: (module: string) => paths.some((path) => isAt(module, path)),
  })),
  ...Object.entries(SMALL_MODULES).map(([name, paths]) => ({
    name,
    priority: 2,
    includeDependenciesRecursively: false,
    test: (module: string) => paths.some((path) => isAt(module, path)),
  })),
  GAME_FILES,
];

/**
 * Fails the build when a path above no longer exists; its chunk would otherwise silently fall
 * apart.
 */
export function chunkPaths(
  paths = [
    ...Object.values(CHUNK_CONTENTS).flatMap((group) => group.paths),
    ...Object.values(SMALL_MODULES).flat(),
  ],
): Plugin {
  function refuse(gone: string[]): void {
    if (gone.length > 0)
      throw new Error(`scripts/chunks.ts names what is not there: ${gone.join(", ")}`);
  }
  const isVirtual = (path: string) => path.startsWith("virtual:");
  return {
    name: "chunk-paths",
    configResolved({ root }) {
      refuse(paths.filter((path) => !isVirtual(path) && !existsSync(join(root, path))));
    },
    buildEnd(error) {
      if (!error) refuse(paths.filter((path) => isVirtual(path) && !this.getModuleInfo(path)));
    },
  };
}

function isAt(module: string, path: string): boolean {
  const place = `/${module.replaceAll("\\", "/")}`;
  return path.endsWith("/") ? place.includes(`/${path}`) : place.endsWith(`/${path}`);
}

/** Modules that are loaded for a table, or for watching one. */
export const TABLE_MODULES =
  /(^|[\\/])src[\\/](games|match|runtime|watch[\\/](companion|screen))[\\/]/;

function sharedChunkOf(module: string, graph: Rolldown.ChunkingContext): string | null {
  const isWantedElsewhere = entriesTo(module, graph).some(
    (entry) => entry !== module && !TABLE_MODULES.test(entry),
  );
  if (!isWantedElsewhere) return null;
  const importers = importersOf(module, graph);
  const file = ["table", "tableLater"].find((name) =>
    CHUNK_CONTENTS[name]!.paths.some((path) => importers.some((importer) => isAt(importer, path))),
  );
  return file ? `${file}Shared` : null;
}

function earlyChunkOf(module: string, graph: Rolldown.ChunkingContext): string | null {
  const isLater = importersOf(module, graph).some((importer) =>
    CHUNK_CONTENTS.tableLater!.paths.some((path) => isAt(importer, path)),
  );
  if (!isLater || !entriesTo(module, graph).some((entry) => TABLE_ENTRY.test(entry))) return null;
  return basename(module).replace(/\.\w+$/, "");
}

/**
 * Returns the game or shared folder whose chunk the module belongs to, or null when no table needs
 * it to open.
 */
function gameChunkOf(module: string, graph: Rolldown.ChunkingContext): string | null {
  const entries = entriesTo(module, graph);
  if (!entries.some(opensTable)) return null;
  // Lessons use these drawings too, on a page without a table.
  if (entries.some((entry) => LESSON_ENTRY.test(entry))) return null;
  const [folder, ...others] = new Set(entries.map(folderInGames));
  return others.length === 0 ? folder! : folderInGames(module);
}

const TABLE_ENTRY = /[\\/]src[\\/]games[\\/][^\\/]+[\\/](package|rules)\.ts$/;
const SOLO_ENTRY = /[\\/]solo\.ts$/;

/** A game without rules is only played solo, so its table always needs the solo run. */
function opensTable(entry: string): boolean {
  const isOnlySolo = SOLO_ENTRY.test(entry) && !existsSync(join(dirname(entry), "rules.ts"));
  return TABLE_ENTRY.test(entry) || isOnlySolo;
}

const LESSON_ENTRY = /[\\/]src[\\/]games[\\/][^\\/]+[\\/]practice\.ts$/;

function folderInGames(module: string): string | null {
  return /[\\/]src[\\/]games[\\/]([^\\/]+)[\\/]/.exec(module)?.[1] ?? null;
}

/** The entry points and dynamically imported modules that load this one. */
function entriesTo(module: string, graph: Rolldown.ChunkingContext): string[] {
  return importersOf(module, graph).filter((id) => {
    const info = graph.getModuleInfo(id);
    return info?.isEntry || info?.dynamicImporters.length;
  });
}

/** All modules that import this one directly or indirectly, itself included. */
function importersOf(module: string, graph: Rolldown.ChunkingContext): string[] {
  const seen = new Set([module]);
  for (const id of seen) {
    for (const importer of graph.getModuleInfo(id)?.importers ?? []) seen.add(importer);
  }
  return [...seen];
}
