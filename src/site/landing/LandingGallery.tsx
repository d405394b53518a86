/*
 * Shows the game catalog as cards that can be narrowed by a search text and by one category. Both
 * filters are local state, and the visible list is derived from them again on every render, so
 * there is no second copy to keep in step. The chips and the search field set the filters, the
 * summary reports how many games are left, and the cards pass a chosen game's id up through
 * `onPlay`.
 */
import { useRef, useState } from "react";
import { galleryCategories, inGalleryOrder } from "@/catalog/galleryOrder";
import { type GameCategory, gameCatalog } from "@/catalog/games";
import { matchesSearch } from "@/catalog/searchText";
import { isNativePlatform } from "@/core/native/nativeShell";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { chipVariants } from "@/ui/controls/chipVariants";
import { TextField } from "@/ui/controls/TextField";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { BLOG_CATALOG_URL, BLOG_URL } from "../publicAddresses";
import type { SiteGuide } from "../siteGuides";
import { LandingGameCard } from "./LandingGameCard";
import { LandingSectionHeading } from "./LandingSectionHeading";

interface LandingGalleryProps {
  onPlay: (gameId: string) => void;
  /**
   * A card gets the first guide whose `game` equals its id. Without a match `find` gives
   * undefined, and the card leaves out its guide link.
   */
  guides: readonly SiteGuide[];
}

export function LandingGallery({ onPlay, guides }: LandingGalleryProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  // Held so that `reset` can focus the field.
  const search = useRef<HTMLInputElement>(null);
  const [query, setQuery] = useState("");
  // Null means that no category is chosen, which lets all of them through.
  const [category, setCategory] = useState<GameCategory | null>(null);

  const nameOf = (id: GameCategory) => t(`gamesPage.categories.${id}`);
  // Decides whether the summary is visible and the reset button exists. A query of spaces alone
  // doesn't count: with "  " and no category this is false.
  const filtering = query.trim() !== "" || category !== null;
  // A game must pass both tests. Names in both languages are searched along with the extra terms,
  // so a game can be found by its English name while the page is Persian. The default for
  // `searchTerms` matters, because spreading undefined into an array throws.
  const shown = inGalleryOrder(gameCatalog, language).filter(
    ({ categories, names, searchTerms = [] }) =>
      (category === null || categories.includes(category)) &&
      matchesSearch(query, [names.fa, names.en, ...searchTerms]),
  );

  // Pressing a chip sets the category and never toggles it: a second press on the same chip
  // changes nothing, and the way back is the chip with the null id. That one leaves the search
  // text as it is, unlike `reset`.
  const chip = (id: GameCategory | null, label: string) => (
    <button
      key={id}
      type="button"
      className={chipVariants()}
      aria-pressed={category === id}
      onClick={() => setCategory(id)}
    >
      {label}
    </button>
  );

  // The button that calls this disappears once nothing is filtered. Moving the focus to the search
  // field keeps keyboard users from losing their place.
  function reset(): void {
    setQuery("");
    setCategory(null);
    search.current?.focus();
  }

  // The status paragraph stays in the document while nothing is filtered and is only hidden
  // visually. Screen readers announce changes in a live region more reliably if it existed before
  // the change.
  return (
    <section
      id="landing-games"
      className="landing-section landing-gallery"
      aria-labelledby="landing-games-title"
      tabIndex={-1}
    >
      <div className="landing-container">
        <div className="landing-gallery-heading">
          <LandingSectionHeading id="landing-games-title" title="website.collectionTitle" />
          {!isNativePlatform() && (
            <div className="landing-gallery-links">
              <a href={BLOG_URL}>
                {t("website.gallery.guides")}
                <Icon name="arrowNext" size="sm" />
              </a>
              <a href={BLOG_CATALOG_URL}>
                {t("website.gameCatalog")}
                <Icon name="friends" size="sm" />
              </a>
            </div>
          )}
        </div>
        <div className="landing-filters">
          <div className="ds-search">
            <Icon name="search" size="sm" className="ds-search__icon" />
            <TextField
              type="search"
              inputRef={search}
              value={query}
              onChange={setQuery}
              ariaLabel={t("website.gallery.search")}
              placeholder={t("website.gallery.searchPlaceholder")}
              autoComplete="off"
              spellCheck={false}
            />
          </div>
          {/* biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields. */}
          <div
            role="group"
            className="landing-categories"
            aria-label={t("website.gallery.categories")}
          >
            {chip(null, `${t("website.gallery.all")} ${format(gameCatalog.length)}`)}
            {galleryCategories(gameCatalog, language, nameOf).map(({ id }) => chip(id, nameOf(id)))}
          </div>
        </div>
        <div className={joinClasses("landing-summary", !filtering && "sr-only")}>
          <p role="status">
            {t("website.gallery.showing", {
              shown: format(shown.length),
              total: format(gameCatalog.length),
            })}
          </p>
          {filtering && (
            <Button variant="ghost" size="sm" onClick={reset}>
              {t("website.gallery.reset")}
            </Button>
          )}
        </div>
        {shown.length > 0 ? (
          <ul className="landing-game-results" aria-label={t("website.gallery.results")}>
            {shown.map((game) => (
              <LandingGameCard
                key={game.id}
                game={game}
                locale={language}
                onPlay={onPlay}
                guide={guides.find((guide) => guide.game === game.id)}
              />
            ))}
          </ul>
        ) : (
          <EmptyState icon="search" title={t("website.gallery.empty")}>
            {t("website.gallery.emptyHint")}
          </EmptyState>
        )}
      </div>
    </section>
  );
}
