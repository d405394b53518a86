import { useAppNavigate } from "@/account/navigation/useAppNavigate";
import { useGoBack } from "@/account/navigation/useGoBack";
import { useSignInRedirect } from "@/account/navigation/useSignInRedirect";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connectivityContext";

export interface TableExits {
  exit(): void;
  changeGame(): void;
  signUp(): void;
}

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
