/*
 * Offers a game and a narrower public filter as a draft, and reports the choice only when it is
 * confirmed. The sheet is a frame around the form, which copies the current selection into its own
 * state and edits that copy. Both buttons close the sheet first and then report, one with the
 * draft and the other without it.
 */
import { useId, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { useTranslation } from "@/i18n/useTranslation";
import type { LiveFilter } from "@/social/watching/liveMatch";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { SelectField } from "@/ui/controls/SelectField";
import { Sheet } from "@/ui/overlays/Sheet";

interface LiveFilterSheetProps {
  open: boolean;
  onClose: () => void;
  filter: LiveFilter;
  game: string | null;
  onChoose: (filter: LiveFilter, game: string | null) => void;
  onClear: () => void;
}

/** Changes apply when they are confirmed. */
export function LiveFilterSheet({ open, ...form }: LiveFilterSheetProps) {
  const { t } = useTranslation();
  return (
    <Sheet open={open} onClose={form.onClose} title={t("live.filters.title")} dismissLabel={null}>
      <FilterForm {...form} />
    </Sheet>
  );
}

/**
 * Option value for null in the select. `onChange` turns it back into null, so the draft and
 * `onChoose` get either the id of a game or null.
 */
const ANY_GAME = "";
/**
 * "friends" is missing because the bar offers it directly. The form hides this whole control while
 * "friends" is the filter, so the control's value is one of these three.
 */
const PUBLIC_FILTERS = ["all", "popular", "pros"] as const;

function FilterForm({ onClose, onChoose, onClear, ...shown }: Omit<LiveFilterSheetProps, "open">) {
  const { language, t } = useTranslation();
  const { profiles } = useGames();
  // The current selection is only the starting value. Later changes to `shown` don't reach the
  // draft while the form stays mounted.
  const [filter, setFilter] = useState(shown.filter);
  const [game, setGame] = useState(shown.game);
  const headingId = useId();
  const hintId = useId();
  const watched = profiles.filter(
    ({ online, presentation }) => online && presentation.supportsSpectators,
  );
  // Null for "all" and "friends". That leaves out the paragraph and also the `aria-describedby`,
  // which would otherwise point to an id that isn't on the page.
  const hint = filter === "popular" || filter === "pros" ? t(`live.filters.${filter}Hint`) : null;

  const apply = () => {
    onClose();
    // Compares with the selection in force, not with the previous click. If "all" is in force,
    // choosing "pros" and then "all" again only closes the sheet.
    if (filter !== shown.filter || game !== shown.game) onChoose(filter, game);
  };
  // The draft plays no part here. `onClear` works on the selection in force, so a game chosen in
  // the form but not confirmed is simply dropped.
  const clear = () => {
    onClose();
    onClear();
  };
  return (
    <div className="flex flex-col gap-ds-stack">
      <SelectField
        label={t("live.game.label")}
        value={game ?? ANY_GAME}
        options={[
          { value: ANY_GAME, label: t("live.game.all") },
          ...watched.map(({ id, names }) => ({ value: id, label: names[language] })),
        ]}
        onChange={(value) => setGame(value === ANY_GAME ? null : value)}
      />
      {filter !== "friends" && (
        <div className="flex flex-col gap-1.5">
          <p id={headingId} className="font-extrabold text-ds-muted text-ds-sm">
            {t("live.filters.show")}
          </p>
          <SegmentedControl
            label={t("live.filters.show")}
            size="sm"
            value={filter}
            options={PUBLIC_FILTERS.map((value) => ({ value, label: t(`live.filters.${value}`) }))}
            onChange={setFilter}
            aria-describedby={hint ? hintId : undefined}
          />
          {hint && (
            <p id={hintId} className="text-ds-muted text-ds-xs">
              {hint}
            </p>
          )}
        </div>
      )}
      <div className="flex flex-col gap-2">
        <Button block onClick={apply}>
          {t("live.filters.apply")}
        </Button>
        <Button variant="ghost" block onClick={clear}>
          {t("live.noResults.action")}
        </Button>
      </div>
    </div>
  );
}
