/*
 * Shows the shop: a heading, a link to the inventory, and below them the offers and single items.
 * One component holds the catalog's resource state and gives it to the purchase hook, along with a
 * setter for the prize. The loading, failed, empty and filled views all derive from that one
 * state. A press on a tile's buy button goes to the purchase hook, and a prize that the hook hands
 * to the setter reaches the sheet beside the shelves. The offline flag is read once at the top and
 * passed down, where it blocks buying.
 */
import "./shop.css";
import { useState } from "react";
import type { LookPrize, StoreCatalog } from "@/account/economy/shopRecords";
import { type Purchase, usePurchase } from "@/account/economy/usePurchase";
import { useShop } from "@/account/economy/useShop";
import { useWallet } from "@/account/economy/useWallet";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import type { ResourceState } from "@/core/requests/useResource";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { SceneHeading } from "@/ui/lobby/SceneHeading";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Ribbon } from "@/ui/surfaces/Ribbon";
import { WearNowSheet } from "../looks/WearNowSheet";
import { ShopShelf } from "./ShopShelf";
import { StoreOfferTile } from "./StoreOfferTile";

/** `/shop` */
export default function ShopPage() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  const offline = useOffline();
  return (
    <PlayerPage pattern="shop">
      <SceneHeading
        scene={artworkSrc("scene/shop")}
        title={t("economy.store.title")}
        description={t("economy.store.subtitle")}
        backLabel={t("common.back")}
        onBack={goBack}
      />
      <div className="ds-shop-links">
        <Button
          variant="ghost"
          icon={<Illustration name="inventory" icon="bag" size="badge" />}
          onClick={() => navigate(paths.inventory)}
        >
          {t("economy.inventory.title")}
        </Button>
      </div>
      {offline && (
        <p role="status" className="ds-card p-ds-row text-ds-sm">
          {t("economy.commerceOffline")}
        </p>
      )}
      <Stock offline={offline} />
    </PlayerPage>
  );
}

/**
 * The prize lives here rather than in Shelves, which returns early for a skeleton or an error. The
 * sheet is its sibling, so it stays mounted whatever state the catalog is in.
 */
function Stock({ offline }: { offline: boolean }) {
  const shop = useShop();
  const [prize, setPrize] = useState<LookPrize | null>(null);
  const purchase = usePurchase(shop, setPrize);
  return (
    <>
      <Shelves shop={shop} purchase={purchase} offline={offline} />
      <WearNowSheet prize={prize} onClose={() => setPrize(null)} />
    </>
  );
}

interface ShelvesProps {
  shop: ResourceState<StoreCatalog>;
  purchase: Purchase;
  offline: boolean;
}

function Shelves({ shop, purchase: { busy, buyItem, buyOffer }, offline }: ShelvesProps) {
  const { t } = useTranslation();
  const { data, failed, loading, reload } = shop;
  const { wallet } = useWallet();
  // Spread into the offers and the shelf alike, so they share one lock: while one purchase is
  // busy, the other tiles can't be bought either.
  const buying = { wallet, blocked: busy || offline };

  // The order of these checks matters. Offline without data renders nothing, because the page
  // already shows its offline notice; checked after the failure, it would add a retry button that
  // can't help yet. Offline with data goes on, so a loaded catalog can still be browsed with
  // buying blocked.
  if (offline && !data) return null;
  if (failed) return <RetryState message={t("economy.loadFailed")} onRetry={reload} />;
  if (loading) return <ListSkeleton rows={5} />;
  if (!data || isEmpty(data)) {
    return (
      <EmptyState icon="shop" title={t("economy.store.empty")}>
        {t("economy.store.emptyHint")}
      </EmptyState>
    );
  }
  return (
    <>
      {data.offers.length > 0 && (
        <section aria-label={t("economy.offer.bundle")} className="ds-page-section">
          <Ribbon as="h2" fit="hug" tone="reward">
            {t("economy.offer.bundle")}
          </Ribbon>
          <ul className="flex flex-col gap-ds-row">
            {data.offers.map((offer) => (
              <StoreOfferTile key={offer.id} offer={offer} {...buying} onBuy={buyOffer} />
            ))}
          </ul>
        </section>
      )}
      <ShopShelf items={data.items} {...buying} onBuy={buyItem} />
    </>
  );
}

/**
 * Both lists have to be empty. With no items and one offer the page still shows the bundle, above
 * a shelf without tiles.
 */
const isEmpty = ({ items, offers }: StoreCatalog) => items.length === 0 && offers.length === 0;
