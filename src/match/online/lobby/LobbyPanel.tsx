/*
 * Maps the phase of online play to one screen: the queue, a loading screen, the room, or a button
 * that starts a search. The checks run from top to bottom and the first match wins, so their order
 * matters. A phase that fits none of them renders nothing.
 */
import { useStore } from "@/core/useStore";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import type { MatchStart, PlayView } from "../onlinePlay";
import { QueueSearchPanel, type QueueSearchPanelProps } from "./QueueSearchPanel";
import { RoomPanel } from "./RoomPanel";

interface LobbyPanelProps extends QueueSearchPanelProps {
  view: PlayView;
  start: MatchStart;
}

export function LobbyPanel(props: LobbyPanelProps) {
  const { play, view, profile, start } = props;
  const { t } = useTranslation();
  const language = useLanguage();
  const { searching } = useStore(play.search.view);
  const { phase, error } = view;
  const { artwork } = profile.presentation;

  // Without this, a failed connection would fall through to the loading screen and seem to go on
  // forever.
  if (phase === "connecting" && error) return null;
  // The phase alone is not enough: until the search store reports `searching`, or if the start is
  // not a quick one, the loading screen below appears instead.
  if (phase === "searching" && start.kind === "quick" && searching) {
    return <QueueSearchPanel {...props} />;
  }
  if (phase === "connecting" || phase === "searching") {
    const connecting = phase === "connecting";
    return (
      <GameLoadingScreen
        fullscreen
        artwork={artwork}
        gameName={profile.names[language]}
        icon={connecting ? "online" : "search"}
        tone="info"
        label={t(connecting ? "online.connecting" : "online.searching")}
      />
    );
  }
  if (phase === "room" && play.room) {
    return <RoomPanel room={play.room} profile={profile} me={play.me()?.publicId ?? null} />;
  }
  // An error hides the start button here, because LobbyError draws a button of its own for it.
  if (phase !== "lobby" || error) return null;
  return (
    <div className="flex flex-1 flex-col items-center justify-center gap-ds-row p-ds-panel text-center">
      <p>{t(view.resumeEnded ? "online.resumeEnded" : "online.ready")}</p>
      <Button size="lg" icon={<Icon name="search" />} onClick={play.begin}>
        {t("online.findMatch")}
      </Button>
    </div>
  );
}
