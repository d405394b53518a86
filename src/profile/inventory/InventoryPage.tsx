/*
 * Builds the inventory page from one loaded view: the current look, then shelves of owned, rented
 * and consumable items. Look changes and used items go through two separate hooks, and both are
 * given the inventory's reload. Until a reload brings new data, the answer to a look change
 * overrides the loadout in the view, so the tiles show at once what is worn.
 */
import "./inventory.css";
import { type ReactNode, useId, useState } from "react";
import type { InventoryView, Loadout } from "@/account/economy/shopRecords";
import { type ItemUse, useConsume } from "@/account/economy/useConsume";
import { type LookChange, useLookChange } from "@/account/economy/useLookChange";
import { useInventory } from "@/account/economy/useShop";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import type { Appearance } from "@/domain/appearance";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { SceneHeading } from "@/ui/lobby/SceneHeading";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Ribbon } from "@/ui/surfaces/Ribbon";
import { LookPreview } from "../looks/LookPreview";
import { useEnded, useEndText } from "../looks/useEnd";
import { ConsumableTile } from "./ConsumableTile";
import { InventoryItemTile } from "./InventoryItemTile";

/** `/inventory` */
export default function InventoryPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.home);
  const offline = useOffline();
  const inventory = useInventory();
  const { data, failed, loading, reload } = inventory;
  /** What is worn according to the last answer, until the inventory has been reloaded. */
  const [worn, setWorn] = useState<{ of: typeof data; loadout: Loadout } | null>(null);
  const looks = useLookChange({
    reread: reload,
    // Remembers which data object the answer belongs to, so that the override ends by itself.
    dressed: (appearance) => setWorn({ of: data, loadout: loadoutOf(appearance) }),
  });
  const boosters = useConsume(reload);
  // The hook is on the left of && so that it runs on each render, with null if there is no boost.
  // The result is the boost itself or a falsy value, which is why it can be spread into BoostLine.
  const boosted = !useEnded(data?.boost?.expiresAt ?? null) && data?.boost;

  // The order matters. Offline without data shows nothing, as the offline line above already
  // explains it, and a failure comes before the skeleton because data may be absent in both cases.
  // An active boost keeps the empty state away even if no items are left.
  const content = () => {
    if (offline && !data) return null;
    if (failed) return <RetryState message={t("economy.loadFailed")} onRetry={reload} />;
    if (loading || !data) return <ListSkeleton rows={4} />;
    if (!boosted && isEmpty(data)) return <NothingYet offline={offline} />;
    // Compares by reference: once a reload delivers a new data object, worn.of no longer matches
    // and the loaded loadout applies again, without resetting any state.
    const loadout = worn?.of === data ? worn.loadout : data.loadout;
    return (
      <Things view={{ ...data, loadout }} looks={looks} boosters={boosters} offline={offline} />
    );
  };

  return (
    <PlayerPage pattern="inventory">
      <SceneHeading
        scene={artworkSrc("scene/inventory")}
        title={t("economy.inventory.title")}
        description={t("economy.inventory.subtitle")}
        backLabel={t("common.back")}
        onBack={goBack}
      />
      {offline && (
        <p role="status" className="ds-card p-ds-row text-ds-sm">
          {t("economy.inventory.offline")}
        </p>
      )}
      {boosted && <BoostLine {...boosted} />}
      {content()}
    </PlayerPage>
  );
}

function BoostLine({ multiplier, expiresAt }: NonNullable<InventoryView["boost"]>) {
  const { t } = useTranslation();
  const endText = useEndText();
  return (
    <p role="status" className="inventory-boost ds-tone-success">
      <Icon name="sparkles" />
      {t("economy.store.boostActive", { multiplier, until: endText(expiresAt) })}
    </p>
  );
}

/**
 * Takes the place of all sections, including the look preview, and leads to the shop, which can't
 * be opened from here while offline.
 */
function NothingYet({ offline }: { offline: boolean }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <EmptyState
      icon="bag"
      tone="neutral"
      title={t("economy.inventory.empty")}
      action={
        <Button disabled={offline} onClick={() => navigate(paths.shop)}>
          {t("economy.store.title")}
        </Button>
      }
    >
      {t("economy.inventory.emptyHint")}
    </EmptyState>
  );
}

interface ThingsProps {
  view: InventoryView;
  looks: LookChange;
  boosters: ItemUse;
  offline: boolean;
}

/**
 * Look changes share one busy flag, so saving one marks all item tiles as busy. Consumables are
 * tracked by id instead, so using one leaves the others enabled.
 */
function Things({ view, looks, boosters, offline }: ThingsProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const owned = view.items.filter((item) => item.owned);
  // Ownership wins: an item that is owned and also has a rental date appears on the owned shelf
  // only. An item with neither is on no shelf.
  const rented = view.items.filter((item) => !item.owned && item.rentedUntil !== null);
  const itemTile = (item: InventoryView["items"][number]) => (
    <InventoryItemTile
      key={item.id}
      item={item}
      loadout={view.loadout}
      busy={looks.busy}
      offline={offline}
      onChange={looks.change}
    />
  );

  return (
    <>
      <PageSection
        title={t("economy.inventory.current")}
        action={
          <Button
            variant="ghost"
            size="sm"
            icon={<Illustration name="shop" icon="shop" size="badge" />}
            disabled={offline}
            onClick={() => navigate(paths.shop)}
          >
            {t("economy.store.title")}
          </Button>
        }
      >
        <LookPreview />
      </PageSection>
      <Shelf title={t("economy.inventory.owned")} tone="success">
        {owned.map(itemTile)}
      </Shelf>
      <Shelf title={t("economy.inventory.rented")} tone="info">
        {rented.map(itemTile)}
      </Shelf>
      <Shelf title={t("economy.inventory.consumables")} tone="primary">
        {view.consumables.map((item) => (
          <ConsumableTile
            key={item.id}
            item={item}
            disabled={boosters.using.includes(item.id) || offline}
            onUse={boosters.use}
          />
        ))}
      </Shelf>
    </>
  );
}

interface ShelfProps {
  title: string;
  tone: Tone;
  children: readonly ReactNode[];
}

function Shelf({ title, tone, children }: ShelfProps) {
  const titleId = useId();
  // Hides the heading of an empty shelf as well. It comes after useId, since hooks can't follow a
  // conditional return.
  if (children.length === 0) return null;
  return (
    <section aria-labelledby={titleId} className="ds-page-section">
      <h2 id={titleId}>
        <Ribbon fit="hug" tone={tone}>
          {title}
        </Ribbon>
      </h2>
      <ul className="ds-look-gallery">{children}</ul>
    </section>
  );
}

/**
 * Uses the same conditions as the shelves. Only a null date counts as not rented, so a rental that
 * has run out still fills the page and its tile can say that it expired.
 */
function isEmpty({ items, consumables }: InventoryView): boolean {
  const held = items.some(({ owned, rentedUntil }) => owned || rentedUntil !== null);
  return !held && consumables.length === 0;
}

/**
 * Missing fields become null, meaning nothing is worn in that slot, and nameColor takes the
 * loadout's spelling name_color.
 */
function loadoutOf({ frame = null, banner = null, nameColor = null }: Appearance): Loadout {
  return { frame, banner, name_color: nameColor };
}
