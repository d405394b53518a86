/*
 * Draws the alliance ranking: a mountain picture with emblem markers, the viewer's own alliance,
 * and the ranked list. Board, season mountain and membership come from three separate hooks, so
 * the parts can appear at different moments. The markers decide whether there is a picture,
 * because with none of them RankScene is handed a null mountain and falls back to its heading. An
 * offline board replaces the list with a status line, while the own-alliance box depends on the
 * membership's own offline flag.
 */
import { paths } from "@/catalog/paths";
import { isolateText } from "@/core/format";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { BoardStates } from "@/season/BoardStates";
import { useAllianceBoard, useCurrentSeason } from "@/season/seasonReads";
import type { AllianceBoard } from "@/season/seasonRecords";
import { useMyAlliance } from "@/social/alliance/useMyAlliance";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { AllianceLeagueRow } from "@/ui/alliances/AllianceLeagueRow";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { OwnAlliance } from "./OwnAlliance";
import { RankScene } from "./RankScene";

/**
 * Caps the leaders, not the markers: the viewer's alliance is added on top, so the map can hold
 * six.
 */
const ON_MAP = 5;

export function AllianceBoardView() {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const navigate = useAppNavigate();
  const board = useAllianceBoard();
  const mountain = useCurrentSeason().data?.mountain ?? null;
  const mine = useMyAlliance({ loadMembers: false });
  const { data, offline } = board;
  // The board's own entry wins, and membership fills in while the board is loading or has no own
  // entry. The id from here highlights the row and the marker, and a missing alliance puts the
  // button into the empty state.
  const own = data?.own?.alliance ?? mine.alliance;
  // Offline gives no markers even if earlier data is still held, so the picture disappears
  // together with the list.
  const markers = offline || !data ? [] : markersOf(data, own?.id);
  const title = t("damavand.alliances.title");
  // Built once and placed in one of two spots: inside the scene when there are markers and a
  // mountain, otherwise directly below it. Both conditions must stay exact opposites, or the hint
  // shows twice or not at all.
  const hint = <p className="text-ds-muted text-ds-sm">{t("damavand.alliances.hint")}</p>;
  return (
    <div className="rank-board">
      <RankScene
        heading={<h2 className="font-extrabold text-ds-lg">{title}</h2>}
        mountain={markers.length > 0 ? mountain : null}
        markers={markers}
        label={t("damavand.alliances.mountainLabel")}
      >
        {hint}
      </RankScene>
      {!(markers.length > 0 && mountain) && hint}
      {!mine.offline && <OwnAlliance mine={mine} entry={data?.own ?? null} />}
      {offline ? (
        <p role="status">{t("leaderboard.alliances.offline")}</p>
      ) : (
        <BoardStates
          board={board}
          onRetry={board.reload}
          count={data?.entries.length ?? 0}
          empty={
            <EmptyState
              icon="alliance"
              tone="primary"
              title={t("damavand.alliances.empty")}
              action={
                !own && (
                  <Button
                    icon={<Icon name="shieldPlus" size="sm" />}
                    onClick={() => navigate(paths.alliance)}
                  >
                    {t("alliance.found")}
                  </Button>
                )
              }
            >
              {t("damavand.alliances.emptyHint")}
            </EmptyState>
          }
        >
          <ol aria-label={title} className="standings__rows">
            {data?.entries.map(({ alliance, rank, altitudeCm }) => {
              // Formatted once, so the visible score and the row's accessible label cannot differ.
              const altitude = format(toMetres(altitudeCm));
              return (
                <AllianceLeagueRow
                  key={alliance.id}
                  alliance={alliance}
                  rank={rank ?? 0}
                  score={altitude}
                  unit={t("damavand.metres")}
                  current={alliance.id === own?.id}
                  label={t("damavand.alliances.rowLabel", {
                    name: isolateText(alliance.name),
                    position: format(rank ?? 0),
                    altitude,
                  })}
                  onOpen={() => navigate(paths.allianceProfile(alliance.id))}
                />
              );
            })}
          </ol>
        </BoardStates>
      )}
    </div>
  );
}

function markersOf({ entries, own }: AllianceBoard, ownId: string | undefined) {
  // The own alliance joins only with a rank; an unranked one gets no marker.
  const shown = [...entries.slice(0, ON_MAP), ...(own?.rank != null ? [own] : [])];
  // A Map keeps the first position of a repeated id but the last value. An own alliance ranked 3
  // is in the list twice, yet yields one marker, in third position, with the data of the own
  // entry.
  const byId = new Map(shown.map((entry) => [entry.alliance.id, entry]));
  return [...byId].map(([key, { alliance, altitudeCm }]) => ({
    key,
    altitudeCm,
    figure: <AllianceEmblem alliance={alliance} className="size-full" />,
    current: key === ownId,
  }));
}
