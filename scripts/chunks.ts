import type { BuildOptions } from "vite";

/**
 * Which modules come in one file, each with all that it imports: many small files compress worse. A
 * module that two of them want goes with the one that stands higher here.
 */
export const CHUNKS = [
  // Phones keep the framework when a release changes only the application.
  together("react", 4, "node_modules/(react|react-dom|scheduler)/"),
  // What each first visit needs.
  together(
    "start",
    3,
    "src/app/(main|App).tsx",
    "src/i18n/texts/(games|gameCards).fa.ts",
    "src/account/currentUser.ts",
    "src/ui/avatars/(Avatar|PlayerName|avatarSrc).tsx?",
    "src/ui/navigation/NavIcon.tsx",
  ),
  // The addresses of pictures, which come with the first of them.
  together("artwork", 2, "src/ui/artwork/artworkTable.ts"),
  // What a game's page and its table both need.
  together(
    "play",
    2,
    "src/catalog/gameModules.ts",
    "src/i18n/texts/match.fa.ts",
    "src/catalog/setup/(botLevel|savedPosition).ts",
    "src/runtime/checkpoints/(checkpoint|progressStorage).ts",
  ),
  // Sheets and what stands on them, for the first that opens.
  together(
    "sheets",
    1,
    "src/account/navigation/useSignUpBlockedReason.ts",
    "src/catalog/setup/BotLevelChoice.tsx",
    "src/ui/navigation/Action(Row|Sheet).tsx",
    "src/ui/overlays/ConfirmModal.tsx",
  ),
  // A table, whatever is played at it.
  together(
    "table",
    1,
    "src/match/screen/GameBotRoute.tsx",
    "src/runtime/bots/canonicalJson.ts",
    "src/runtime/device/botSeats.ts",
    "src/runtime/table/boardModule.ts",
  ),
  // What a table asks for once its board stands.
  together(
    "tableLater",
    0,
    "src/match/device/(lastingWorker|reportResult).ts",
    "src/match/screen/(BotLevelSheet|DeviceSheets|GuestResultNote).tsx",
    "src/match/shell/(TableOptions|tips/TipGuide).tsx",
    "src/match/shell/result/(MatchResultPanel|preloadResultPictures).tsx?",
    "src/runtime/table/layers/tableLayers.ts",
    "src/ui/artwork/eventArtwork.ts",
  ),
  { name: gameOf },
];

/** A page that runs has these; every list of files to fetch ahead would name them again. */
const ALWAYS_THERE = /\/(react|rolldown-runtime|start)-[^/]*\.(js|css)$/;

export const modulePreload: BuildOptions["modulePreload"] = {
  resolveDependencies: (_file, files, { hostType }) =>
    hostType === "html" ? files : files.filter((file) => !ALWAYS_THERE.test(file)),
};

function together(name: string, priority: number, ...paths: string[]) {
  const test = new RegExp(`/(${paths.join("|")})`.replaceAll("/", "[\\\\/]"));
  return { name, priority, test };
}

/** A game's board and its rules are always needed together. */
function gameOf(module: string): string | null {
  return /[\\/]games[\\/]([^\\/]+)[\\/](package|rules)\.ts$/.exec(module)?.[1] ?? null;
}
