/*
 * Connects the hub of a game to navigation. `GameRouteGuard` supplies the id and the profile, and
 * the hub's callbacks turn a chosen mode and table into an address through `modePath`. Signing in
 * receives that same address as its destination.
 */
import { useAppNavigate } from "@/account/navigation/useAppNavigate";
import { useGoBack } from "@/account/navigation/useGoBack";
import { useSignInRedirect } from "@/account/navigation/useSignInRedirect";
import { useSessionToken } from "@/core/useSession";
import { GameRouteGuard } from "../online/GameRouteGuard";
import { paths } from "../paths";
import { GameHub } from "./GameHub";
import { modePath } from "./modePath";

/** The page of the game that the address names. */
export default function GameHubRoute() {
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.games);
  const signIn = useSignInRedirect();
  const signedIn = useSessionToken() !== null;
  // The key makes React build a new hub when the id changes, so choices made for one game don't
  // carry over to another. `startOver` travels in the navigation state, not in the address.
  return (
    <GameRouteGuard onCatalogFailure="retry">
      {(gameId, profile) => (
        <GameHub
          key={gameId}
          profile={profile}
          signedIn={signedIn}
          onBack={goBack}
          onResume={() => navigate(paths.game.resume(gameId))}
          onStart={(mode, { startOver, ...table } = {}) =>
            navigate(modePath(gameId, mode, table), startOver && { state: { startOver } })
          }
          onJoinRoom={(code) => navigate(paths.joinByCode(code))}
          onRequireLogin={(mode, table) =>
            signIn(modePath(gameId, mode, table), { reason: "play" })
          }
        />
      )}
    </GameRouteGuard>
  );
}
