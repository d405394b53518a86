/*
 * Draws one alliance in a ranked list as a list item filled by a single button. The place, emblem,
 * name and score all sit inside that button, so a click anywhere on it calls `onOpen`. The row
 * holds no state: the caller supplies the rank, the score and the spoken label, and `current` both
 * marks the item for styling and swaps the tag for a "your alliance" text.
 */
import "../ladder/ranking.css";
import { type ReactNode, useId } from "react";
import type { AllianceSummary } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { RankPlace } from "@/ui/ladder/RankPlace";
import { AllianceEmblem } from "./AllianceEmblem";
import { AllianceTag } from "./AllianceFacts";

interface AllianceLeagueRowProps {
  alliance: AllianceSummary;
  rank: number;
  /**
   * Rendered inside `bdi`, so its digits keep their order beside `unit` in right-to-left text.
   */
  score: ReactNode;
  unit: ReactNode;
  /** The player's own alliance. */
  current: boolean;
  /** Accessible name. */
  label: string;
  onOpen: () => void;
}

export function AllianceLeagueRow({
  alliance,
  rank,
  score,
  unit,
  current,
  label,
  onOpen,
}: AllianceLeagueRowProps) {
  const { t } = useTranslation();
  // Links the small line under the name to the button as its description, since `label` names the
  // button without it.
  const id = useId();
  return (
    <li className="ds-alliance-league-row" data-current={current || undefined}>
      <Pressable
        scale="control"
        className="ds-alliance-league-row__button"
        label={label}
        aria-describedby={id}
        onClick={onOpen}
      >
        <RankPlace rank={rank} />
        <AllianceEmblem alliance={alliance} className="size-10" />
        <span className="ds-alliance-league-row__identity">
          <bdi className="truncate font-extrabold">{alliance.name}</bdi>
          <span id={id} className="text-ds-muted text-ds-xs">
            {current ? t("alliance.landing.yourAlliance") : <AllianceTag tag={alliance.tag} />}
          </span>
        </span>
        <span className="ds-alliance-league-row__score">
          <bdi>{score}</bdi> {unit}
        </span>
      </Pressable>
    </li>
  );
}
