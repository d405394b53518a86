/*
 * Shows prices, discounts, catalogue tiles and the daily reward trail with constant data. Two
 * sample prices, one full and one reduced, are passed to the price tags, badges and tiles, so the
 * same figures can be compared across layouts. There is no state and the buy buttons have no
 * handler.
 */
import type { Price } from "@/domain/price";
import { Button } from "@/ui/buttons/Button";
import { CatalogTile } from "@/ui/economy/CatalogTile";
import { DailyStepTrail } from "@/ui/economy/DailyStepTrail";
import { DiscountBadge } from "@/ui/economy/DiscountBadge";
import { PriceTag } from "@/ui/economy/PriceTag";
import { PageSection } from "@/ui/surfaces/PageSection";
import { useSay } from "./useSay";

/**
 * One reward per step, seven in all. The last trail passes taken as 7 to match this length, so
 * changing the length means changing that number too.
 */
const WEEK = [10, 10, 15, 15, 20, 25, 40];
/**
 * Without a discount, list and paid are equal.
 */
const FULL: Price = { currency: "gem", list: 120, paid: 120, discount: 0 };
/**
 * The three amounts have to agree, as nothing here computes them: 1200 listed less 300 discount
 * leaves 900 paid.
 */
const REDUCED: Price = { currency: "gem", list: 1200, paid: 900, discount: 300 };

export function EconomyShelf() {
  const say = useSay();
  // Props common to the three trails, which then differ only in progress and compactness.
  const trail = {
    rewards: WEEK,
    label: say("هفته", "Week"),
    // Turns the number into plain digits, so the label reads the same in both languages.
    stepLabel: (step: number) => `${step}`,
  };
  // A React element is an immutable description, so this one can be placed in all four tiles, each
  // of which mounts its own button.
  const buy = <Button size="sm">{say("خرید", "Buy")}</Button>;
  // The first two trails have 3 steps taken and step 4 open; the third has all 7 taken and null
  // for no open step. DiscountBadge takes the price's fields as separate props, hence the spread.
  return (
    <>
      <PageSection title={say("خوان‌ها", "Steps")}>
        <DailyStepTrail {...trail} taken={3} open={4} />
        <DailyStepTrail {...trail} taken={3} open={4} compact />
        <DailyStepTrail {...trail} taken={7} open={null} compact />
      </PageSection>
      <PageSection title={say("قیمت‌ها", "Prices")}>
        <div className="flex flex-wrap items-center gap-3">
          <PriceTag price={FULL} />
          <PriceTag price={REDUCED} size="lg" />
          <DiscountBadge {...REDUCED} />
        </div>
      </PageSection>
      <PageSection title={say("چیزها", "Things")}>
        <ul className="flex flex-col gap-ds-row">
          <CatalogTile
            icon="sparkles"
            name={say("یک چیز با نامی بسیار دراز", "A thing with a very long name indeed")}
            meta={say("از یک بازی", "Of a game")}
            price={<PriceTag price={REDUCED} />}
            action={buy}
          />
          <CatalogTile
            layout="product"
            tone="primary"
            icon="sparkles"
            name={say("بسته", "Bundle")}
            meta={say("دو قاب و یک بنر", "Two frames and a banner")}
            badges={<DiscountBadge {...REDUCED} />}
            price={<PriceTag price={REDUCED} size="lg" />}
            action={buy}
          />
        </ul>
        <ul className="grid grid-cols-2 gap-ds-row">
          <CatalogTile
            layout="gallery"
            icon="palette"
            name={say("رنگ", "Colour")}
            price={<PriceTag price={FULL} />}
            action={buy}
          />
          <CatalogTile
            layout="gallery"
            icon="frameAdd"
            name={say("قاب", "Frame")}
            badges={<DiscountBadge {...REDUCED} />}
            price={<PriceTag price={REDUCED} />}
            action={buy}
          />
        </ul>
      </PageSection>
    </>
  );
}
