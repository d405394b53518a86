/*
 * Offers group size, devices, order, category and pins as chips in a sheet. It keeps no state of
 * its own: a choice goes to `setLibraryFilters`, and the parent passes the new `filters` and
 * `results` back, so the chips and the count in the footer follow while the sheet is open. Closing
 * therefore has nothing to save or discard.
 */
import { categoriesBySize } from "@/catalog/categories";
import type { GameCard } from "@/catalog/gameCard";
import type { GameCategory } from "@/catalog/games";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { chipVariants } from "@/ui/controls/chipVariants";
import { haptics } from "@/ui/foundations/haptics";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ChipChoice } from "./ChipChoice";
import { GROUP_SIZES } from "./chooseGames";
import {
  type GroupDevices,
  type LibraryFilters,
  type LibraryOrder,
  NO_FILTERS,
  setLibraryFilters,
} from "./libraryFilters";

interface RefineSheetProps {
  /**
   * The parent keeps the sheet mounted after the first opening, so this can be false while it is
   * rendered.
   */
  open: boolean;
  onClose: () => void;
  /**
   * `players` is a number, with 0 for any size, but the chips hold strings. A size of 2 is shown
   * as "2" and turned back with `Number` before it is stored.
   */
  filters: LibraryFilters;
  /** The games before filtering. */
  cards: readonly GameCard[];
  /**
   * Number of games that match the current filters, shown on the button that closes the sheet.
   */
  results: number;
  /**
   * Removes the choice of playing in a room with a device each.
   */
  deviceOnly: boolean;
  /**
   * Without an account, the button for pinned games is left out.
   */
  signedIn: boolean;
  /** All filters have their defaults. */
  untouched: boolean;
}

/**
 * Partial, so a category without an entry still gets a chip, just without a picture. "dice" shares
 * its artwork name with "all" and differs in the icon.
 */
const CATEGORY_ART: Readonly<
  Partial<Record<GameCategory | "all", { name: ArtworkKey; icon: IconName }>>
> = {
  all: { name: "games", icon: "games" },
  board: { name: "categoryBoard", icon: "board" },
  cards: { name: "categoryCards", icon: "cards" },
  dice: { name: "games", icon: "dice" },
  puzzle: { name: "categoryPuzzle", icon: "bulb" },
  arcade: { name: "categoryArcade", icon: "target" },
};

/**
 * The chips appear in this sequence. A new order also needs a text under `savedGames.order`.
 */
const ORDERS: readonly LibraryOrder[] = ["recommended", "recent", "name"];

/** The filters of the library. Each choice applies immediately. */
export default function RefineSheet({
  open,
  onClose,
  filters,
  cards,
  results,
  deviceOnly,
  signedIn,
  untouched,
}: RefineSheetProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { format } = useNumberFormat();
  // Used for the chip labels and passed to `categoriesBySize`, so both work with the same
  // translated names.
  const nameOf = (category: GameCategory) => t(`gamesPage.categories.${category}`);
  // Built from the games before filtering. With the filtered ones, choosing "board" could remove
  // the other categories, and the player couldn't switch directly to "cards".
  const categories = categoriesBySize(cards, language, nameOf).map(({ id }) => id);
  // "any" and "local" stay available without a server, while "room" is offered only if online play
  // is possible.
  const devices: GroupDevices[] = deviceOnly ? ["any", "local"] : ["any", "local", "room"];
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={t("gamesPage.refine")}
      footer={
        <>
          <Button
            variant="ghost"
            className="px-2 text-ds-sm"
            disabled={untouched}
            onClick={() => setLibraryFilters(NO_FILTERS)}
          >
            {t("gamesPage.clearFilters")}
          </Button>
          <Button className="px-2" onClick={onClose}>
            {t("gamesPage.showResults", { count: results, n: format(results) })}
          </Button>
        </>
      }
    >
      <div className="flex flex-col gap-3.5">
        <ChipChoice
          label={t("gamesPage.groupSize")}
          value={`${filters.players}`}
          options={[0, ...GROUP_SIZES].map((size) => ({
            value: `${size}`,
            label: size === 0 ? t("gamesPage.anySize") : format(size),
          }))}
          onChange={(size) => setLibraryFilters({ players: Number(size) })}
        />
        <ChipChoice
          label={t("gamesPage.devices")}
          value={filters.devices}
          options={devices.map((value) => ({ value, label: t(`gamesPage.together.${value}`) }))}
          onChange={(value) => setLibraryFilters({ devices: value })}
        />
        <ChipChoice
          label={t("savedGames.order.label")}
          value={filters.order}
          options={ORDERS.map((value) => ({ value, label: t(`savedGames.order.${value}`) }))}
          onChange={(order) => setLibraryFilters({ order })}
        />
        <ChipChoice
          label={t("gamesPage.filtersLabel")}
          value={filters.category}
          options={(["all", ...categories] as const).map((value) => ({
            value,
            label: (
              <>
                {CATEGORY_ART[value] && <Illustration {...CATEGORY_ART[value]} size="badge" />}
                {value === "all" ? t("gamesPage.filters.all") : nameOf(value)}
              </>
            ),
          }))}
          onChange={(category) => setLibraryFilters({ category })}
        />
        {signedIn && (
          <button
            type="button"
            className={chipVariants({ className: "ds-tone-primary self-start px-3" })}
            aria-pressed={filters.pinnedOnly}
            onClick={() => {
              // This button isn't a `ChipChoice`, because it switches on and off by itself and
              // doesn't pick one of several values. It therefore sets `aria-pressed` and triggers
              // the haptic tap itself.
              haptics.tap();
              setLibraryFilters({ pinnedOnly: !filters.pinnedOnly });
            }}
          >
            <Icon name="pin" size="sm" />
            {t("savedGames.collection")}
          </button>
        )}
      </div>
    </Sheet>
  );
}
