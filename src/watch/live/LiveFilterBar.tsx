/*
 * Shows which live matches are selected and lets the player change that. The selection isn't kept
 * here: it arrives as props and leaves through `onChoose`, filter and game together, while only
 * the open state of the sheet is local. The control knows just two groups of people, so anything
 * narrower appears as a separate button that removes it. That button and the sheet share one
 * `clear`.
 */
import { useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { joinForLocale } from "@/core/joinForLocale";
import { useTranslation } from "@/i18n/useTranslation";
import type { LiveFilter } from "@/social/watching/liveMatch";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";
import { LiveFilterSheet } from "./LiveFilterSheet";

export interface LiveChoice {
  filter: LiveFilter;
  /**
   * Id of the selected game, or null for all games.
   */
  game: string | null;
}

interface LiveFilterBarProps extends LiveChoice {
  onChoose: (filter: LiveFilter, game: string | null) => void;
}

export function LiveFilterBar({ filter, game, onChoose }: LiveFilterBarProps) {
  const { language, t } = useTranslation();
  const { byId } = useGames();
  const [open, setOpen] = useState(false);
  // With "popular" or "pros" selected this is "all", so choosing "all" in the control changes
  // nothing. The narrower filter is removed with the button below it or in the sheet.
  const people = peopleOf(filter);
  const narrowed = isNarrowed({ filter, game });
  // Goes back to the group that the selection belongs to: "popular" with a game becomes "all"
  // without one, and "friends" with a game stays "friends". The check matters for the sheet, which
  // offers clearing even when nothing is narrowed.
  const clear = () => {
    if (narrowed) onChoose(people, null);
  };
  return (
    <div className="flex flex-col items-start gap-2">
      <div className="flex w-full items-center gap-2">
        <SegmentedControl
          label={t("live.filters.label")}
          value={people}
          options={(["all", "friends"] as const).map((value) => ({
            value,
            label: t(`live.filters.${value}`),
          }))}
          onChange={(value) => value !== people && onChoose(value, game)}
          className="flex-1"
        />
        <Button
          variant="ghost"
          className="px-3 text-ds-sm"
          icon={<Icon name="filter" size="sm" />}
          onClick={() => setOpen(true)}
        >
          {t("live.filters.open")}
        </Button>
      </div>
      {narrowed && (
        <Button variant="ghost" size="sm" aria-label={t("live.noResults.action")} onClick={clear}>
          {joinForLocale(language, [
            filter !== people && t(`live.filters.${filter}`),
            game !== null && (byId.get(game)?.names[language] ?? game),
          ])}
          <Icon name="close" size="sm" />
        </Button>
      )}
      <LiveFilterSheet
        open={open}
        onClose={() => setOpen(false)}
        filter={filter}
        game={game}
        onChoose={onChoose}
        onClear={clear}
      />
    </div>
  );
}

/** The page offers "all" and "friends" directly; the other filters belong to "all". */
function peopleOf(filter: LiveFilter): "all" | "friends" {
  return filter === "friends" ? "friends" : "all";
}

/** Whether more is selected than "all" or "friends". */
export function isNarrowed({ filter, game }: LiveChoice): boolean {
  // "pros" belongs to "all" and differs from it, so it is narrowed even without a game. "friends"
  // alone equals its own group and is not.
  return game !== null || filter !== peopleOf(filter);
}
