/**
 * Which modules come in one file, each with all that it imports: many small files compress worse. A
 * module that two of them want goes with the one that stands higher here.
 */
export const CHUNKS = [
  // Phones keep the framework when a release changes only the application.
  together("react", 3, "node_modules/(react|react-dom|scheduler)/"),
  // What each first visit needs.
  together("start", 2, "src/app/(main|App).tsx", "src/i18n/texts/(games|gameCards).fa.ts"),
  // What tables have in common with screens that must not fetch a whole table for it.
  together(
    "play",
    1,
    "src/account/(currentUser|navigation/useSignUpBlockedReason).ts",
    "src/match/levels/resumableBotGame.ts",
    "src/ui/avatars/(Avatar|PlayerName|avatarSrc).tsx?",
    "src/ui/navigation/(ActionRow|NavIcon).tsx",
  ),
  // A table, whatever is played at it.
  together("table", 0, "src/match/screen/GameBotRoute.tsx", "src/runtime/table/boardModule.ts"),
  { name: gameOf },
];

function together(name: string, priority: number, ...paths: string[]) {
  const test = new RegExp(`/(${paths.join("|")})`.replaceAll("/", "[\\\\/]"));
  return { name, priority, test };
}

/** A game's board and its rules are always needed together. */
function gameOf(module: string): string | null {
  return /[\\/]games[\\/]([^\\/]+)[\\/](package|rules)\.ts$/.exec(module)?.[1] ?? null;
}
