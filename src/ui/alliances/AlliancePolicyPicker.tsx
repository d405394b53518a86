/*
 * Lets the player choose who may join an alliance, as a group of radio buttons with one card per
 * entry of `JOIN_POLICIES`. The choice is controlled: a card is checked when its policy equals
 * `value`, and choosing one calls `onChange`, so nothing changes until the parent passes a new
 * value. Key presses bubble up from the cards to the group, which handles them in one place.
 */
import { JOIN_POLICIES, type JoinPolicy } from "@/domain/alliances";
import "./alliances.css";
import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { RadioButton } from "@/ui/controls/RadioButton";
import { moveAmongRadios } from "@/ui/controls/radioKeys";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { POLICY_LOOKS } from "./allianceLooks";

interface AlliancePolicyPickerProps {
  value: JoinPolicy;
  onChange: (policy: JoinPolicy) => void;
  label: string;
  disabled?: boolean;
}

export function AlliancePolicyPicker({
  value,
  onChange,
  label,
  disabled = false,
}: AlliancePolicyPickerProps) {
  const { t } = useTranslation();
  // The key handler needs the text direction, because the card to the left is the next one in a
  // right-to-left layout.
  const { dir } = useLanguageAttributes();
  // Prefix for two ids per card: for `open` they end in `-open` for the title and `-open-hint` for
  // the hint. The title becomes the card's name and the hint its description, so both must keep
  // the same pattern as the `aria` attributes.
  const id = useId();
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className="ds-alliance-policy"
      onKeyDown={(event) => moveAmongRadios(event, dir)}
    >
      {JOIN_POLICIES.map((policy) => {
        const { tone, icon } = POLICY_LOOKS[policy];
        return (
          <RadioButton
            key={policy}
            checked={policy === value}
            onChoose={() => onChange(policy)}
            disabled={disabled}
            aria-labelledby={`${id}-${policy}`}
            aria-describedby={`${id}-${policy}-hint`}
            data-motion=""
            className={joinClasses("ds-alliance-policy__option", toneClasses[tone])}
          >
            <span className="ds-alliance-policy__icon">
              <Icon name={icon} size="md" />
            </span>
            <span className="ds-alliance-policy__copy">
              <span id={`${id}-${policy}`} className="ds-alliance-policy__title">
                {t(`alliance.policies.${policy}`)}
              </span>
              <span id={`${id}-${policy}-hint`} className="ds-alliance-policy__hint">
                {t(`alliance.policyHints.${policy}`)}
              </span>
            </span>
            <span className="ds-alliance-policy__check">
              <Icon name="check" size="sm" />
            </span>
          </RadioButton>
        );
      })}
    </div>
  );
}
