/*
 * Displays the shop's single items as a gallery, with a row of filter buttons above it and, for
 * the filter by sets, a second row and a preview of the whole set. State holds just the player's
 * two choices; what is offered and shown is worked out again from the items on each render. A
 * choice that is no longer on offer is therefore replaced while rendering, without an effect that
 * resets it. The wallet, the lock and the buy callback pass through to the tiles untouched.
 */
import { useId, useState } from "react";
import type { Wallet } from "@/account/economy/economyFigures";
import { LOOK_SETS, type LookSet } from "@/account/economy/lookSets";
import type { StoreItem } from "@/account/economy/shopRecords";
import { useTranslation } from "@/i18n/useTranslation";
import { chipVariants } from "@/ui/controls/chipVariants";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { LookPreview } from "../looks/LookPreview";
import { StoreItemTile } from "./StoreItemTile";
import { offeredFilters, offeredSets, type ShopFilter, shownItems } from "./shelves";

interface ShopShelfProps {
  items: readonly StoreItem[];
  wallet: Wallet | null;
  blocked: boolean;
  onBuy: (item: StoreItem, name: string) => void;
}

/** Single items, filtered by kind or set. */
export function ShopShelf({ items, ...buying }: ShopShelfProps) {
  const { t } = useTranslation();
  const titleId = useId();
  // This is the player's wish, which can differ from the filter in use. It is kept when its kind
  // disappears, so the filter applies again if such an item returns to the catalog.
  const [chosenFilter, setFilter] = useState<ShopFilter>("all");
  const [chosenSet, setSet] = useState<LookSet | null>(null);
  const filters = offeredFilters(items);
  const sets = offeredSets(items);
  // The selected kind or set may have been sold out meanwhile.
  const filter = filters.find((offered) => offered === chosenFilter) ?? "all";
  // With nothing chosen yet, the first offered set is preselected. The result is null only if no
  // set is complete, and then the "sets" filter isn't offered either.
  const set = sets.find((offered) => offered === chosenSet) ?? sets[0] ?? null;

  return (
    <section aria-labelledby={titleId} className="ds-page-section">
      <h2 id={titleId} className="sr-only">
        {t("economy.store.items")}
      </h2>
      {filters.length > 0 && (
        <Choices
          label={t("economy.store.items")}
          tone="special"
          chosen={filter}
          options={filters}
          textOf={(each) => t(`economy.store.filters.${each}`)}
          onChoose={setFilter}
        />
      )}
      {filter === "sets" && set && (
        <>
          <Choices
            label={t("economy.store.filters.sets")}
            tone="primary"
            chosen={set}
            options={sets}
            textOf={(each) => t(`economy.store.sets.${each}`)}
            onChoose={setSet}
          />
          <LookPreview slugs={LOOK_SETS[set]} />
          <p className="text-center text-ds-muted text-ds-sm">{t("economy.store.sets.hint")}</p>
        </>
      )}
      <ul className="ds-look-gallery">
        {shownItems(items, filter, set).map((item) => (
          <StoreItemTile key={item.id} item={item} {...buying} />
        ))}
      </ul>
    </section>
  );
}

interface ChoicesProps<Value extends string> {
  label: string;
  tone: Tone;
  chosen: Value;
  options: readonly Value[];
  textOf: (value: Value) => string;
  onChoose: (value: Value) => void;
}

/**
 * Value is inferred from the props, so onChoose receives the same literal type that the state
 * setter accepts, and a filter can't be mixed up with a set. The pressed state comes from the
 * parent alone; the buttons keep none of their own.
 */
function Choices<Value extends string>({
  label,
  tone,
  chosen,
  options,
  textOf,
  onChoose,
}: ChoicesProps<Value>) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields.
    <div role="group" aria-label={label} className={`ds-shop-filters ${toneClasses[tone]}`}>
      {options.map((value) => (
        <button
          key={value}
          type="button"
          aria-pressed={value === chosen}
          className={chipVariants({ size: "sm" })}
          onClick={() => onChoose(value)}
        >
          {textOf(value)}
        </button>
      ))}
    </div>
  );
}
