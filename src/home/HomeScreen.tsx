/*
 * Builds the home page from the data of useHome and decides what its buttons do. The hero, the
 * notices, the row of games and the company section all receive parts of the same home value, so
 * they describe the same moment. Opening a card, from the row or from the main button, goes
 * through useOpenCard, whose picker is rendered at the end of the page. News and company are
 * separate late parts, so the hero and the row don't have to wait for their code.
 */
import "./home.css";
import { useEffect } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import type { GameCard } from "@/catalog/gameCard";
import { paths } from "@/catalog/paths";
import { preloadGameWhenIdle } from "@/catalog/preloadGame";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useOpenCard } from "@/library/list/useOpenCard";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { GameRail, GameRailSkeleton } from "./GameRail";
import { HomeHero } from "./HomeHero";
import { heroPath } from "./heroPick";
import { HOME_RAIL_HEAD } from "./homeRecommendations";
import { useIntendedValue } from "./steadyPicks";
import { useHome } from "./useHome";
import { useIsLate } from "./useIsLate";
import { useTehranTime } from "./useTehranTime";

/** Not needed at first, so these are loaded after the first render. */
const HomeNews = latePart(
  withTexts(() => import("./HomeNews"), "landing", "activity"),
  "HomeNews",
);
/**
 * Exposes the fetch of the late part, so that other modules can request the news without rendering
 * this screen.
 */
export const fetchHomeNews = HomeNews.fetch;
const HomeCompany = latePart(
  withTexts(() => import("./HomeCompany"), "landing", "live", "friends"),
  "HomeCompany",
);

/** Entry animations run only on the first visit. */
const FRESH_MS = 1400;

export default function HomeScreen() {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const navigate = useAppNavigate();
  const { hour, day } = useTehranTime();
  const { retry: reconnect } = useConnectivity();
  const home = useHome(day);
  const isFresh = !useIsLate(FRESH_MS);
  const { hero, heroBusy, railBusy, offline, deviceOnly, signedIn, waiting } = home;
  const { open, opensTable, picker } = useOpenCard({
    surface: "home",
    deviceOnly,
    offline,
    readiness: home.readiness,
  });

  // Counts only games that are available and ranked. A game missing from the waiting table gives
  // undefined, which becomes 0, so the sum below can't turn into NaN.
  const waitingFor = ({ id, available, ranked }: GameCard) =>
    (available && ranked && waiting[id]) || 0;
  // For a table or a saved game the hero shows no number of waiting players, since pressing the
  // button continues an existing game.
  const heroWaiting = hero.kind === "game" ? waitingFor(hero.card) : 0;
  // Used for the row's description, which appears only if more players wait than the hero already
  // shows. With 3 in the hero and 3 in total it stays hidden; with 5 in total it says 5, including
  // those 3.
  const allWaiting = home.rail.reduce((sum, card) => sum + waitingFor(card), 0);
  // Unavailable games stay visible online but are dropped offline. If this leaves the row empty
  // and nothing is loading, the whole section disappears.
  const rail = home.others.filter((game) => game.available || !offline);
  // The key is the path the button leads to, or null while the hero is loading. Two hero objects
  // with the same path therefore count as the same target.
  const meantHero = useIntendedValue(hero, heroBusy ? null : heroPath(hero));

  const reportTap = (target: string) => lateJourney.use((journey) => journey.tap(target));
  function play(): void {
    reportTap("home_play");
    // Takes the hero from meantHero at the time of the press instead of using the one from the
    // render. It hides the outer hero on purpose, so all branches below act on the same value.
    const hero = meantHero();
    // The list of games would be of no use offline, so the button tries to connect again, matching
    // its retry label.
    if (hero.kind === "none" && offline) reconnect();
    else if (hero.kind === "game" && opensTable(hero.card)) open(hero.card, 0);
    else navigate(heroPath(hero));
  }

  // The effect depends on the id, a plain string, so a new hero object for the same game doesn't
  // start the preload again.
  const goesOn = !heroBusy && hero.kind === "saved" ? hero.card.id : null;
  useEffect(() => {
    if (goesOn) preloadGameWhenIdle(goesOn);
  }, [goesOn]);

  return (
    <PlayerPage
      pattern="home"
      className={joinClasses("ds-game-home", isFresh && "ds-game-home--fresh")}
    >
      <HomeHero
        hero={hero}
        hour={hour}
        busy={heroBusy}
        signedIn={signedIn}
        offline={offline}
        waiting={heroWaiting}
        onPress={play}
      />
      <HomeNews home={home} />
      {(railBusy || rail.length > 0) && (
        <PageSection
          title={t("landing.gamesForYou")}
          description={
            !railBusy &&
            allWaiting > heroWaiting &&
            t("gamesPage.waiting", { count: allWaiting, n: format(allWaiting) })
          }
          action={
            <Button
              variant="ghost"
              size="sm"
              onClick={() => {
                reportTap("home_all_games");
                navigate(paths.games);
              }}
            >
              {t("landing.viewAllGames")}
            </Button>
          }
        >
          {railBusy ? (
            <GameRailSkeleton />
          ) : (
            <GameRail
              // If other games are suggested, the row starts again from its beginning.
              key={rail
                .slice(0, HOME_RAIL_HEAD)
                .map(({ id }) => id)
                .join()}
              games={rail}
              waiting={waiting}
              onOpen={open}
            />
          )}
        </PageSection>
      )}
      <HomeCompany home={home} />
      {picker}
    </PlayerPage>
  );
}
