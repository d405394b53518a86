/*
 * Picks what a failed online game offers the player: nothing without an error, a countdown during
 * a cooldown, otherwise a message with one button that fits the error key.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { useTranslation } from "@/i18n/useTranslation";
import { RetryState } from "@/ui/surfaces/RetryState";
import type { OnlinePlay, PlayView } from "../onlinePlay";
import { CooldownNotice } from "./CooldownNotice";

interface LobbyErrorProps {
  view: PlayView;
  play: OnlinePlay;
  onLeaveParty: () => void;
}

export const IN_PARTY = "party.errors.already_in_party";

export function LobbyError({ view, play, onLeaveParty }: LobbyErrorProps) {
  const { t } = useTranslation();
  const { error, cooldownUntil } = view;
  if (error === null) return null;
  // Checked before the actions below, so a cooldown wins over whatever button the error key would
  // get.
  if (cooldownUntil !== null) return <CooldownNotice until={cooldownUntil} onSearch={play.begin} />;

  const reload = () => {
    lateJourney.get()?.retry("table");
    location.reload();
  };
  // Keyed by the same text key that is shown as the message. Errors belong here when trying again
  // is not the way out.
  const actions: Record<string, [label: string, act: () => void]> = {
    "matches.errors.already_playing": ["match.backToMatch", () => void play.backToMatch()],
    [IN_PARTY]: ["room.toParty", onLeaveParty],
    "match.assetsFailed": ["crash.reload", reload],
  };
  // An error without an entry gets the plain retry.
  const [label, act] = actions[error] ?? ["common.retry", play.retry];
  return (
    <div className="p-ds-gutter">
      <RetryState message={t(error)} retryLabel={t(label)} onRetry={act} />
    </div>
  );
}
