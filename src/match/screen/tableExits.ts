import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";

export interface TableExits {
  exit(): void;
  changeGame(): void;
  signUp(): void;
}

/** Steps that may lose the game, and so may ask first. */
export type SeatedStep = "newGame" | keyof TableExits;

/** Where to go from a table on this device. Offline, only the list of offline games works. */
export function useTableExits(gameId: string): TableExits {
  const offline = useOffline();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const hub = paths.game.hub(gameId);
  return {
    exit: useGoBack(offline ? paths.solo : hub),
    changeGame: () => navigate(offline ? paths.solo : paths.games, { replace: true }),
    signUp: () => signIn(hub, { reason: "rewards" }),
  };
}
