/*
 * Connects a game's page to navigation, sign-in and analytics. The guard supplies the game's id
 * and profile, and the callbacks turn the player's choices into paths. Starting a mode or joining
 * a room is counted before the navigation begins; resuming isn't counted.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { GameRouteGuard } from "@/catalog/online/GameRouteGuard";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { GameHub } from "./GameHub";
import { modePath } from "./modePath";

export default function GameHubRoute() {
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.games);
  const signIn = useSignInRedirect();
  const signedIn = useSessionToken() !== null;
  return (
    <GameRouteGuard>
      {(gameId, profile) => (
        <GameHub
          key={gameId}
          profile={profile}
          signedIn={signedIn}
          onBack={goBack}
          onResume={() => navigate(paths.game.resume(gameId))}
          onStart={(mode, { startOver, ...table } = {}) => {
            // The saved position travels in the navigation state and the other options in the
            // path. The default `{}` allows a start without options.
            countStart(gameId, mode);
            navigate(modePath(gameId, mode, table), startOver && { state: { startOver } });
          }}
          onJoinRoom={(code) => {
            countStart(gameId, "room");
            signIn(paths.joinByCode(code), { reason: "play" });
          }}
          onRequireLogin={(mode, table) => {
            // The path already contains the mode and table, so the choice isn't lost on the way
            // through sign-in.
            countStart(gameId, mode);
            signIn(modePath(gameId, mode, table), { reason: "play" });
          }}
        />
      )}
    </GameRouteGuard>
  );
}

function countStart(gameId: string, mode: string): void {
  lateJourney.use((journey) => journey.start(gameId, mode));
}
