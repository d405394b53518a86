/*
 * Edits the design of an alliance flag under a large preview. The design belongs to the parent:
 * each choice and the random button pass a complete new design to `onChange`, and the preview
 * changes once it comes back as `value`. Local state covers just the open tab and the colour part
 * being edited. Both kinds of tab end in the same list of radio options, which derives each option
 * from the current design.
 */
import "./flagBuilder.css";
import { type CSSProperties, useId, useState } from "react";
import { type AllianceFlagDesign, FLAG_PARTS } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { AllianceFlag } from "./AllianceFlag";
import { randomFlagDesign } from "./randomFlagDesign";

/**
 * The first three are keys of the design and go straight to the choices. `colors` is not a key: it
 * stands for the four parts below.
 */
const FLAG_TABS = ["shape", "symbol", "pattern", "colors"] as const;
const COLOR_PARTS = ["primary", "secondary", "ink", "rim"] as const;

interface FlagBuilderProps {
  value: AllianceFlagDesign;
  onChange: (design: AllianceFlagDesign) => void;
  /**
   * Set on the `fieldset`, which natively disables the buttons and inputs inside it, so it isn't
   * passed on to them.
   */
  disabled?: boolean;
}

export function FlagBuilder({ value, onChange, disabled = false }: FlagBuilderProps) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<(typeof FLAG_TABS)[number]>("shape");
  // Kept here and not in the colours section, so it survives a switch to another tab and back. It
  // is also the `key` of the choices, as `tab` is for the other parts, so each part starts with
  // fresh inputs instead of reusing those of the last one.
  const [colorPart, setColorPart] = useState<(typeof COLOR_PARTS)[number]>("primary");
  const partName = (part: string) => t(`alliance.flag.parts.${part}`);
  return (
    <fieldset disabled={disabled} aria-label={t("alliance.flag.title")} className="ds-flag-builder">
      <div className="ds-flag-builder__preview">
        <div role="img" aria-label={t("alliance.flag.preview")} className="ds-flag-builder__art">
          <AllianceFlag design={value} />
        </div>
        <div className="ds-flag-builder__toolbar">
          <span>{t("alliance.flag.previewShort")}</span>
          <Button
            size="sm"
            variant="ghost"
            icon={<Icon name="refresh" size="sm" />}
            onClick={() => onChange(randomFlagDesign(value))}
          >
            {t("alliance.flag.randomize")}
          </Button>
        </div>
      </div>
      <Tabs
        label={t("alliance.flag.partsLabel")}
        value={tab}
        onChange={setTab}
        tabs={FLAG_TABS.map((part) => ({ value: part, label: partName(part) }))}
      />
      <div role="tabpanel" id={tabPanelId(tab)} aria-labelledby={tabId(tab)}>
        {tab === "colors" ? (
          <section className="ds-flag-builder__section">
            <SegmentedControl
              size="sm"
              className="ds-flag-builder__color-parts"
              label={t("alliance.flag.colorPart")}
              value={colorPart}
              onChange={setColorPart}
              options={COLOR_PARTS.map((part) => ({ value: part, label: partName(part) }))}
            />
            <FlagPartChoices key={colorPart} part={colorPart} design={value} onChange={onChange} />
          </section>
        ) : (
          <FlagPartChoices key={tab} part={tab} design={value} onChange={onChange} />
        )}
      </div>
    </fieldset>
  );
}

interface FlagPartChoicesProps {
  /**
   * Indexes both `FLAG_PARTS` and the design, so the options and the checked value always belong
   * to the same part.
   */
  part: keyof AllianceFlagDesign;
  design: AllianceFlagDesign;
  onChange: (design: AllianceFlagDesign) => void;
}

/**
 * All options of one part of a flag. Shapes, patterns and symbols are previewed on the flag itself.
 */
export function FlagPartChoices({ part, design, onChange }: FlagPartChoicesProps) {
  const { t } = useTranslation();
  // Shared `name` of the inputs, which makes the browser treat them as one group. Being unique per
  // instance, it keeps two lists on a page from unchecking each other.
  const group = useId();
  // `some` is used because `includes` on this tuple would not accept a `part` of the wider key
  // type.
  const isColor = COLOR_PARTS.some((each) => each === part);
  return (
    <div
      role="radiogroup"
      aria-label={t(`alliance.flag.parts.${part}`)}
      className="ds-flag-builder__choices"
      data-colors={isColor || undefined}
    >
      {FLAG_PARTS[part].map((choice) => {
        // The current design with this one part replaced. With `part` as `shape` and `choice` as
        // `banner`, it keeps the symbol, pattern and colours and changes the outline. The same
        // object is drawn as the preview and passed to `onChange`, so the player gets exactly what
        // the option shows.
        const candidate: AllianceFlagDesign = { ...design, [part]: choice };
        // The four colour parts share the names under `palette`, while other parts have names of
        // their own, such as `alliance.flag.shape.banner`.
        const name = t(`alliance.flag.${isColor ? "palette" : part}.${choice}`);
        return (
          <label key={choice} className="ds-flag-builder__option">
            <input
              type="radio"
              name={group}
              aria-label={name}
              className="sr-only"
              checked={design[part] === choice}
              onChange={() => onChange(candidate)}
            />
            {isColor ? (
              <span className="ds-flag-builder__swatch" style={swatchOf(choice)} />
            ) : (
              <AllianceFlag design={candidate} />
            )}
            <span className="ds-flag-builder__name">{name}</span>
            <span className="ds-flag-builder__selected" aria-hidden="true">
              <Icon name="check" size="sm" />
            </span>
          </label>
        );
      })}
    </div>
  );
}

/**
 * Passes the colour to the stylesheet as a custom property: `gold` becomes
 * `var(--ds-flag-color-gold)`. The cast is needed because `CSSProperties` has no custom
 * properties.
 */
const swatchOf = (color: string) =>
  ({ "--ds-flag-swatch": `var(--ds-flag-color-${color})` }) as CSSProperties;
