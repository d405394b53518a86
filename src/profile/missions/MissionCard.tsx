import { type RefObject, useId, useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { MissionRewardBadges } from "@/season/MissionRewardBadges";
import { sendMissionEvent } from "@/season/missionEvents";
import type { MissionMatch } from "@/season/missionMatches";
import { useItemName, useMissionTitle } from "@/season/missionTexts";
import type { Mission } from "@/season/missionTypes";
import type { MissionClaims } from "@/season/useMissionClaims";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { FramePreviewTile } from "../looks/FramePreviewTile";
import { captionKey, missionArtwork, ruleKey } from "./missionLooks";

/** Shared by all cards of the screen. */
export interface CardWorld extends MissionClaims {
  offline: boolean;
  /** The last request failed, so the missions may be outdated. */
  stale: boolean;
  wayTo: (mission: Mission) => MissionMatch;
  /** The cards' elements, by mission. */
  cards: Map<Mission["id"], HTMLElement>;
}

interface MissionCardProps {
  mission: Mission;
  world: CardWorld;
}

export function MissionCard({ mission, world }: MissionCardProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const titleOf = useMissionTitle();
  const itemName = useItemName();
  const { id, complete, claimed, reward } = mission;
  const place = useRef<HTMLLIElement>(null);
  const rule = ruleKey(mission);
  const lent = reward.loan?.item;
  const state = () => {
    if (claimed) return "taken";
    return complete ? "ready" : "open";
  };
  return (
    <li
      ref={(card) => {
        place.current = card;
        if (card) world.cards.set(id, card);
        return () => {
          world.cards.delete(id);
        };
      }}
      tabIndex={-1}
      aria-labelledby={titleId}
      data-state={state()}
      className="ds-card ds-mission-card"
    >
      <div className="ds-mission-card__goal">
        <Illustration name={missionArtwork(mission)} icon="missions" size="fill" />
        <div>
          <h3 id={titleId} className="font-extrabold">
            {titleOf(mission)}
          </h3>
          {rule && <p className="text-ds-muted text-ds-xs">{t(rule)}</p>}
          <div className="ds-mission-card__reward">
            <span className="sr-only">{t("economy.mission.reward")}</span>
            <MissionRewardBadges mission={mission} />
            {claimed && (
              <Badge tone="success" icon={<Icon name="check" size="sm" />}>
                {t("economy.mission.claimed")}
              </Badge>
            )}
          </div>
        </div>
        {lent && cosmeticKind(lent) && <FramePreviewTile slug={lent} name={itemName(lent)} />}
      </div>
      {!claimed && <NextStep mission={mission} world={world} card={place} />}
    </li>
  );
}

interface NextStepProps extends MissionCardProps {
  card: RefObject<HTMLLIElement | null>;
}

/** Progress of a mission, and a button for the next step. */
function NextStep({ mission, world, card }: NextStepProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { target, complete } = mission;
  const progress = Math.min(mission.progress, target);
  const count = Math.max(0, target - mission.progress);
  return (
    <div className="ds-mission-card__next">
      <ProgressBar
        value={progress}
        max={target}
        tone={complete ? "success" : "special"}
        label={t("economy.mission.progressLabel", { progress, target })}
        caption={
          <span className="flex justify-between gap-2">
            <span>{t(captionKey(mission), { count })}</span>
            <bdi dir="ltr">{`${format(progress)} / ${format(target)}`}</bdi>
          </span>
        }
      />
      {complete ? (
        <ClaimButton mission={mission} world={world} card={card} />
      ) : (
        <PlayButton mission={mission} world={world} />
      )}
    </div>
  );
}

function ClaimButton({ mission, world, card }: NextStepProps) {
  const { t } = useTranslation();
  const busy = world.claiming.includes(mission.id);
  // The button disappears with the reward, the card stays.
  useFocusWhileBusy(busy, card);
  return (
    <Button
      size="sm"
      variant="reward"
      busy={busy}
      disabled={world.offline}
      onClick={() => world.claim(mission)}
    >
      {t("economy.mission.claim")}
    </Button>
  );
}

/** Why the button is disabled, or doesn't lead directly to a match. */
const HINTS = {
  loading: "economy.mission.findingGame",
  failed: "economy.mission.playLoadFailed",
  none: "economy.mission.gameUnavailable",
  elsewhere: "economy.mission.finishCurrent",
  open: null,
} as const;

function PlayButton({ mission, world }: MissionCardProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { offline, stale } = world;
  const { state, destination } = world.wayTo(mission);
  const hint = offline ? null : stale ? "economy.loadFailed" : HINTS[state];
  return (
    <>
      <Button
        size="sm"
        disabled={offline || stale || !destination}
        onClick={() => {
          if (!destination) return;
          sendMissionEvent(mission.period, "play");
          navigate(destination.path);
        }}
      >
        {t(destination?.resume ? "activity.resume" : "economy.mission.play")}
      </Button>
      {hint && <p className="ds-mission-card__hint">{t(hint)}</p>}
    </>
  );
}
