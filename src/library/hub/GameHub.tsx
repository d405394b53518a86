/*
 * Builds the page of one game: a hero that can resume a running match, a notice if the game is
 * unavailable, and tabs for play, ranking and the lesson. The address says which tab is wanted,
 * and the profile and lesson texts decide which tabs exist. Ranking and lesson load their code
 * separately, and the lesson is also fetched ahead of time. Starting a game is left to the
 * callbacks, which pass through to the play tab.
 */
import "./hub.css";
import "@/i18n/lessons";
import { Suspense, useEffect } from "react";
import { usePreloadGame } from "@/catalog/preloadGame";
import { latePart } from "@/core/defer/latePart";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { hasTextDownload, loadTexts, withTexts } from "@/i18n/texts";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { LobbyHero } from "@/ui/lobby/LobbyHero";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Badge } from "@/ui/surfaces/Badge";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { HubPlayTab, type HubPlayTabProps } from "./HubPlayTab";
import { useActiveMatch } from "./useActiveMatch";
import { HUB_TABS, useHubAddress } from "./useHubAddress";

/**
 * Lazy, so it has to be rendered inside `Suspense`. The effect below uses `preload` to fetch it
 * before its tab is opened.
 */
const HowToPlay = lazyWithPreload(() => import("./HowToPlay"));
const MissionHint = latePart(
  withTexts(() => import("./MissionHint"), "missions"),
  "MissionHint",
);
const HubRankingTab = lazyWithPreload(
  withTexts(() => import("./HubRankingTab"), "leaderboard", "seasons", "friends"),
);

/**
 * The omitted props are worked out by the page itself, from the match, the address, the tabs and
 * the language. All others go to the play tab unchanged.
 */
export interface GameHubProps
  extends Omit<HubPlayTabProps, "playing" | "startsWithBots" | "onHowTo" | "onRanking" | "title"> {
  onBack: () => void;
  /** Returns to the player's unfinished online match. */
  onResume: () => void;
}

/** The page of one game. */
export function GameHub({ onBack, onResume, ...play }: GameHubProps) {
  // Read from `play` without removing them, because the play tab needs both as well.
  const { profile, signedIn } = play;
  const { id, names, presentation, availability } = profile;
  const { t } = useTranslation();
  const title = names[useLanguage()];
  // The flag is false for guests and for games without online play, which have no online match to
  // resume.
  const match = useActiveMatch(id, signedIn && profile.online !== null);
  const address = useHubAddress();
  usePreloadGame(id);

  const lesson = presentation.hubKey;
  const hasLesson = hasTextDownload(lesson);
  // Preloaded, because it is small and one tab away.
  useEffect(() => {
    // Without a lesson to download there is no how-to tab either, so nothing is fetched.
    if (!hasLesson) return;
    // The result of `whenIdle` becomes the cleanup of the effect, run when the page closes or the
    // lesson changes.
    return whenIdle(() => {
      HowToPlay.preload();
      // A failure can be ignored at this point: the how-to tab loads the texts again when opened
      // and offers a retry.
      loadTexts(lesson).catch(() => {});
    });
  }, [hasLesson, lesson]);
  // Has an entry for each tab, and the filter below keeps the order of `HUB_TABS`.
  const exists = { play: true, ranking: profile.ranking !== null, howto: hasLesson };
  const tabs = HUB_TABS.filter((each) => exists[each]);
  // The address can ask for a tab that this game lacks. With `ranking` in the address and no
  // ranking in the profile, the play tab is shown.
  const tab = exists[address.tab] ? address.tab : "play";
  // Both conditions are needed before the ranking tab gets its `onPlayRanked` handler; otherwise
  // it receives undefined.
  const countsNow = availability.ranked && profile.modes.includes("quick");
  // With a single tab no tab bar is rendered, so the panel also drops its `tabpanel` role and the
  // label that would point to a tab that isn't there. A game with the status `coming` gets no
  // notice.
  return (
    <PlayerPage pattern="hub" className="ds-hub">
      <LobbyHero
        priority
        artworkSrc={gameArtwork(presentation.artwork)}
        previewSrc={gameArtwork(presentation.artwork, "icon")}
        title={title}
        subtitle={t(`${presentation.hubKey}.cardSubtitle`)}
        back={{ label: t("local.back"), onClick: onBack }}
        eyebrow={match && t("hub.resumeTitle")}
        badges={
          match?.myTurn && (
            <Badge tone="success" icon={<Icon name="timer" size="sm" />}>
              {t("hub.yourTurn")}
            </Badge>
          )
        }
        action={
          match && (
            <Button
              variant="special"
              size="lg"
              block
              disabled={!availability.available}
              onClick={onResume}
            >
              {t("activity.resume")}
            </Button>
          )
        }
      />
      {!availability.available && availability.status !== "coming" && (
        <p role="status" className="ds-hub__status">
          <Icon name="lock" size="sm" />
          {t(`hub.unavailable.${availability.status}`, {
            defaultValue: t("hub.unavailable.default"),
          })}
        </p>
      )}
      {address.isForMission && <MissionHint availability={availability} />}
      {tabs.length > 1 && (
        <Tabs
          label={title}
          value={tab}
          tabs={tabs.map((value) => ({ value, label: t(`hub.tabs.${value}`) }))}
          onChange={address.showTab}
        />
      )}
      <div
        {...(tabs.length > 1 && { role: "tabpanel", "aria-labelledby": tabId(tab) })}
        id={tabPanelId(tab)}
        className="ds-hub__panel"
      >
        {tab === "play" && (
          <HubPlayTab
            {...play}
            title={title}
            playing={match !== null}
            startsWithBots={address.startsWithBots}
            onHowTo={hasLesson ? () => address.showTab("howto") : undefined}
            onRanking={() => address.showTab("ranking")}
          />
        )}
        {tab === "ranking" && (
          <Suspense fallback={<RankSkeleton rows={5} />}>
            <HubRankingTab
              profile={profile}
              signedIn={signedIn}
              onPlayRanked={countsNow ? () => address.showTab("play") : undefined}
            />
          </Suspense>
        )}
        {tab === "howto" && (
          <Suspense fallback={<ListSkeleton rows={3} media="hidden" />}>
            <HowToPlay
              hubKey={presentation.hubKey}
              images={gameArtwork(presentation.artwork, "guide")}
              gameId={id}
            />
          </Suspense>
        )}
      </div>
    </PlayerPage>
  );
}
