/*
 * Lays out the leaderboards page: a hero with the guide button, the tabs, and one panel for each
 * visited board. The address hook owns the selected board, the game and the visited list, and the
 * tabs and game picker report changes back to it. Panels of visited boards stay mounted and are
 * merely hidden, so switching tabs keeps their state, and a board that was not visited costs
 * nothing.
 */
import "./rankings.css";
import { useTranslation } from "@/i18n/useTranslation";
import { artworkTable } from "@/ui/artwork/artworkTable";
import { Picture } from "@/ui/artwork/Picture";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { mountainSrc } from "@/ui/ladder/mountainSrc";
import { RankHero } from "@/ui/ladder/RankHero";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { AllianceBoardView } from "./AllianceBoardView";
import { DamavandGuideButton } from "./DamavandGuideButton";
import { RankingBoardPanel } from "./RankingBoardPanel";
import { BOARDS, type Board, useBoardAddress } from "./useBoardAddress";

/**
 * Typed by Board, so a new board without a label and icon here fails to compile. The order of the
 * tabs comes from BOARDS, not from this table.
 */
const LOOKS: Record<Board, { label: string; icon: IconName }> = {
  damavand: { label: "damavand.title", icon: "flag" },
  games: { label: "leaderboard.boards.games", icon: "games" },
  alliances: { label: "leaderboard.boards.alliances", icon: "alliance" },
};

/** `/leaderboards`: the season's mountain, and one board per game. */
export default function LeaderboardsPage() {
  const { t } = useTranslation();
  // The selected board has to be in the visited list; otherwise its tab would be active with no
  // panel showing.
  const { board, gameId, visited, showBoard, pickGame } = useBoardAddress();
  return (
    <PlayerPage
      pattern="rankings"
      backdrop={<Picture src={mountainSrc} width={960} height={570} className="ds-club-summit" />}
    >
      <RankHero
        title={t("leaderboard.title")}
        artworkSrc={artworkTable.rankingTrophy}
        action={<DamavandGuideButton />}
      />
      <Tabs
        label={t("leaderboard.boards.label")}
        value={board}
        onChange={showBoard}
        tabs={BOARDS.map((value) => ({
          value,
          label: t(LOOKS[value].label),
          icon: <Icon name={LOOKS[value].icon} size="sm" />,
        }))}
      />
      {visited.map((each) => (
        <div
          key={each}
          role="tabpanel"
          id={tabPanelId(each)}
          aria-labelledby={tabId(each)}
          hidden={each !== board}
        >
          {each === "alliances" ? (
            <AllianceBoardView />
          ) : (
            <RankingBoardPanel mode={each} gameId={gameId} onPickGame={pickGame} />
          )}
        </div>
      ))}
    </PlayerPage>
  );
}
