/*
 * Shows past seasons in two tabs, the player's own results and the hall of all seasons. Each tab
 * has its own component, which makes its own read and passes it to the shared `SeasonList` along
 * with a function that renders a row. The second one is mounted when its tab is first opened and
 * then kept, while `hidden` decides which panel is visible.
 */
import "./honors.css";
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useGoBack } from "@/navigation/useGoBack";
import { seasonName } from "@/season/seasonName";
import { useSeasonHall, useSeasonResults } from "@/season/seasonReads";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { HallSeasonCard } from "./HallSeasonCard";
import { SeasonList } from "./SeasonList";
import { SeasonResultCard } from "./SeasonResultCard";

/**
 * The keys serve as tab values, in this order, and as the last part of the translation keys; the
 * values are icon names. A new tab also needs a panel below.
 */
const TABS = { mine: "profile", all: "trophy" } as const;

type HallTab = keyof typeof TABS;

/** `/seasons/hall`: results of past seasons. */
export default function HallOfHonorsPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.profile);
  const [tab, setTab] = useState<HallTab>("mine");
  // Never goes back to false. The hall isn't read before it is wanted, and returning to the first
  // tab hides its panel without discarding its state.
  const [hasSeenAll, setHasSeenAll] = useState(false);
  const tabs = Object.keys(TABS) as HallTab[];
  // The ids must come from the same helpers as those of the tabs, or assistive technology can't
  // connect a panel with its tab.
  const panel = (name: HallTab) => ({
    role: "tabpanel",
    id: tabPanelId(name),
    "aria-labelledby": tabId(name),
    hidden: tab !== name,
    className: "season-hall",
  });
  return (
    <PlayerPage pattern="honors">
      <PageHeading
        emblem={<Illustration name="honors" icon="trophy" size="sm" />}
        title={t("damavand.hall.title")}
        description={t("damavand.hall.subtitle")}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      <Tabs
        label={t("damavand.hall.tabs.label")}
        value={tab}
        tabs={tabs.map((value) => ({
          value,
          label: t(`damavand.hall.tabs.${value}`),
          icon: <Icon name={TABS[value]} size="sm" />,
        }))}
        onChange={(value) => {
          setTab(value);
          if (value === "all") setHasSeenAll(true);
        }}
      />
      <div {...panel("mine")}>
        <OwnSeasons />
      </div>
      {hasSeenAll && (
        <div {...panel("all")}>
          <AllSeasons />
        </div>
      )}
    </PlayerPage>
  );
}

/** Longer ones aren't valid. */
const MAX_KEY = 16;

function OwnSeasons() {
  const { t, language } = useTranslation();
  const results = useSeasonResults();
  // With `?season=abc`, the result whose season key is "abc" gets the focus. Without the
  // parameter, the key is an empty string.
  const seasonKey = new URLSearchParams(useAppLocation().search).get("season") ?? "";
  // Undefined until the results arrive. A settling season adds a notice above the list and, if the
  // list is empty, changes the hint to one about waiting.
  const settling = results.data?.settling;
  return (
    <>
      {settling && (
        <p role="status" className="ds-card p-ds-row text-ds-sm">
          {t("seasons.settling", { season: seasonName(settling, language) })}
        </p>
      )}
      <SeasonList
        list={results}
        emptyTitle={t("damavand.hall.emptyMine")}
        emptyHint={t(settling ? "seasons.waitForFinal" : "damavand.hall.emptyMineHint")}
        renderRow={(result) => (
          <SeasonResultCard
            result={result}
            focus={seasonKey.length <= MAX_KEY && result.season.key === seasonKey}
          />
        )}
      />
    </>
  );
}

function AllSeasons() {
  const { t } = useTranslation();
  // Obtained once for the whole list and passed down, so the cards don't each need the hook.
  const openProfile = useOpenPlayerProfile();
  return (
    <SeasonList
      list={useSeasonHall()}
      emptyTitle={t("damavand.hall.emptyAll")}
      emptyHint={t("damavand.hall.emptyAllHint")}
      renderRow={(hallSeason) => (
        <HallSeasonCard hallSeason={hallSeason} openProfile={openProfile} />
      )}
    />
  );
}
