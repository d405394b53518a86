/*
 * Turns the picked suggestion into the lobby at the top of the home screen. One hero value drives
 * the whole display: its kind selects the texts, the button label, the icon and whether a greeting
 * appears, so these stay in agreement. While the suggestion is loading, the lobby gets only a sky
 * and a loading title. No state is kept here, and a press goes to the parent, which decides where
 * it leads.
 */
import { hasText, type Translate } from "@/i18n/translation";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { hasBotLevels } from "@/match/setup/levelledBots";
import { resumableBotGame } from "@/match/setup/resumableBotGame";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { GameLobby } from "@/ui/lobby/GameLobby";
import type { HeroPick } from "./heroPick";
import { greetingAt, skyAt } from "./useTehranTime";

interface HomeHeroProps {
  hero: HeroPick;
  /** Current hour in Tehran. */
  hour: number;
  /** The suggestion is still loading. */
  busy: boolean;
  signedIn: boolean;
  offline: boolean;
  /** Number of players waiting for an opponent in this game. */
  waiting: number;
  onPress: () => void;
}

/** The top of the home screen with the suggested game. */
export function HomeHero(props: HomeHeroProps) {
  const { hero, hour, busy, signedIn, offline, waiting, onPress } = props;
  const { t } = useTranslation();
  const sky = skyAt(hour);
  // The hero may still change at this point, so nothing that depends on it is rendered yet. The
  // sky needs only the hour and is already right.
  if (busy) return <GameLobby loading sky={sky} title={t("common.loading")} />;
  // Both kinds continue something unfinished, so they get the replay icon and no greeting. The
  // other two kinds greet the player by the hour and show the play icon.
  const resumes = hero.kind === "table" || hero.kind === "saved";
  return (
    <GameLobby
      sky={sky}
      urgent={hero.kind === "table" && hero.myTurn}
      artworkSrc={hero.card?.iconArtwork}
      greeting={!resumes && t(`landing.greeting.${greetingAt(hour)}`)}
      {...heroTexts(hero, offline, t)}
      status={hero.card && <HeroStatus waiting={waiting} signedIn={signedIn || offline} />}
      action={
        <Button
          size="lg"
          block
          icon={<Icon name={resumes ? "replay" : "play"} />}
          onClick={onPress}
        >
          {actionLabel(hero, offline, t)}
        </Button>
      }
    />
  );
}

/**
 * The number of waiting players takes precedence over the note for guests. The caller also passes
 * true for signedIn when offline, so a guest without a connection doesn't see that note. If nobody
 * waits and signedIn is true, the result is false, which React renders as nothing.
 */
function HeroStatus({ waiting, signedIn }: { waiting: number; signedIn: boolean }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  if (waiting > 0) {
    return (
      <p className="ds-home-status" data-live>
        {t("gamesPage.waiting", { count: waiting, n: format(waiting) })}
      </p>
    );
  }
  return (
    !signedIn && (
      <p className="ds-home-status">
        <Icon name="check" size="sm" />
        {t("landing.guestNoAccount")}
      </p>
    )
  );
}

/**
 * The result is spread into the props of GameLobby, so its keys must be names of props there.
 */
function heroTexts(hero: HeroPick, offline: boolean, t: Translate) {
  const game = hero.card?.title;
  switch (hero.kind) {
    case "table":
      return {
        eyebrow: t("landing.resumeEyebrow"),
        title: t(hero.myTurn ? "landing.yourTurnIn" : "landing.waitingIn", { game }),
        description: t(hero.myTurn ? "landing.continueTable" : "landing.resumeWaiting"),
      };
    case "saved":
      return {
        eyebrow: t("landing.onDevice"),
        title: game,
        description: t("landing.savedDeviceHint"),
      };
    case "game": {
      const { subtitleKey } = hero.card;
      return {
        eyebrow: t(hero.returning ? "landing.returningEyebrow" : "landing.featuredEyebrow"),
        title: t("landing.recommendGame", { game }),
        description: t(hasText(subtitleKey) ? subtitleKey : "landing.pickMode"),
      };
    }
    case "none":
      // Without a connection and without a game there is nothing to feature, so this result has no
      // eyebrow.
      if (offline) {
        return {
          title: t("gamesPage.offlineEmpty"),
          description: t("gamesPage.offlineEmptyHint"),
        };
      }
      return {
        eyebrow: t("landing.featuredEyebrow"),
        title: t("landing.playHeading"),
        description: t("landing.pickMode"),
      };
  }
}

function actionLabel(hero: HeroPick, offline: boolean, t: Translate): string {
  const game = hero.card?.title;
  if (hero.kind === "none") return t(offline ? "offline.retry" : "landing.chooseGame");
  if (hero.kind === "game") return t("landing.playGame", { game });
  // False for a table and null for a saved game without a level to show; both end in the plain
  // resume label.
  const level = hero.kind === "saved" && savedLevel(hero.session);
  if (!level) return t("landing.resumeGame", { game });
  return t("landing.resumeGameAtLevel", { game, level: t(`botLevel.levels.${level}.title`) });
}

/** Bot level of a saved game, if it was chosen by the player. */
function savedLevel({ mode, gameId, seats }: Extract<HeroPick, { kind: "saved" }>["session"]) {
  if (mode !== "bot" || !hasBotLevels(gameId)) return null;
  return resumableBotGame(gameId, seats)?.level ?? null;
}
