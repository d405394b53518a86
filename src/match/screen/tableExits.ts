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

/** What may cost a table with several seats its game. */
export type SeatedStep = "newGame" | keyof TableExits;

/** The ways away from a device table. Without a network only the library of offline games is left. */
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
