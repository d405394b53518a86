/*
 * Lists what an alliance offers, built from a fixed table whose names also select the translated
 * title and text.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceBenefit } from "@/ui/alliances/AllianceBenefit";
import { CardList } from "@/ui/surfaces/CardList";

/**
 * `name` is part of the text keys: "chat" leads to `alliance.landing.benefits.chat.title` and
 * `.body`. A new entry therefore needs both texts.
 */
const BENEFITS = [
  { name: "ascent", slot: "benefitAscent", icon: "mountain" },
  { name: "chat", slot: "benefitChat", icon: "chat" },
  { name: "identity", slot: "benefitIdentity", icon: "flag" },
] as const;

/** For players without an alliance. */
export function AllianceBenefits() {
  const { t } = useTranslation();
  return (
    <CardList>
      <ul className="divide-y divide-ds-line">
        {BENEFITS.map(({ name, slot, icon }) => (
          <AllianceBenefit
            key={name}
            slot={slot}
            icon={icon}
            title={t(`alliance.landing.benefits.${name}.title`)}
          >
            {t(`alliance.landing.benefits.${name}.body`)}
          </AllianceBenefit>
        ))}
      </ul>
    </CardList>
  );
}
