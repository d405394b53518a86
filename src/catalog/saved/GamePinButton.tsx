/*
 * Shows a toggle that pins one game and takes its whole state from the `savedGames` store. A press
 * asks the store for the opposite state; the button changes only once the server has confirmed it,
 * and a failure appears as an alert below.
 */
import { useRef } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { savedGames } from "./savedGames";

interface GamePinButtonProps {
  gameId: string;
  title: string;
}

/** Pins a game to the top of the player's list. Hidden for visitors. */
export function GamePinButton({ gameId, title }: GamePinButtonProps) {
  const { t } = useTranslation();
  const signedIn = useSessionToken() !== null;
  const offline = useOffline();
  const saved = useStore(savedGames, ({ games }) => games.some((game) => game.gameId === gameId));
  // Busy and failed are kept per game, so a pending change leaves the buttons of other games
  // usable.
  const busy = useStore(savedGames, (state) => state.busy.includes(gameId));
  const failed = useStore(savedGames, (state) => state.errors.includes(gameId));
  const button = useRef<HTMLButtonElement>(null);
  // Has to come after the hooks, which React needs in the same order on every render, also when
  // the player signs in or out.
  if (!signedIn) return null;

  const change = async () => {
    const pressed = button.current;
    // Looked up before the wait, because a button that has left the document by then may no longer
    // have this ancestor.
    const results = pressed?.closest<HTMLElement>(".ds-library__results");
    await savedGames.set(gameId, !saved);
    // Pinning moves the row, and a moved or disabled button loses the focus, so restore it.
    requestAnimationFrame(() => {
      const { activeElement, body } = document;
      // Focus on the body means that it was lost. If the player has moved on to another element,
      // it stays there.
      if (activeElement !== body && activeElement !== pressed) return;
      (pressed?.isConnected ? pressed : results)?.focus({ preventScroll: true });
    });
  };

  const label = t(saved ? "savedGames.removeNamed" : "savedGames.saveNamed", { game: title });
  return (
    <div className="ds-library-game__pin">
      <Button
        ref={button}
        variant="ghost"
        size="sm"
        icon={<Icon name="pin" size="sm" />}
        aria-pressed={saved}
        aria-label={label}
        title={label}
        disabled={offline}
        busy={busy}
        onClick={change}
      >
        <span className="sr-only">{t(saved ? "savedGames.saved" : "savedGames.save")}</span>
      </Button>
      {failed && (
        <p role="alert" className="ds-library-game__pin-error">
          {t("savedGames.errors.write")}
        </p>
      )}
    </div>
  );
}
