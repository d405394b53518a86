/*
 * Renders an alliance as a list item, with a pressable area for its flag, name and facts and, if
 * given, a join button. The button is placed beside the pressable area, because interactive
 * elements must not be nested. Without a button, the row itself tells when the alliance is full,
 * and it shows a hint for opening if there is a handler.
 */
import "./alliances.css";
import { type ReactNode, useId } from "react";
import { isolateText } from "@/core/format";
import { type AllianceSummary, isAllianceFull } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { AllianceEmblem } from "./AllianceEmblem";
import { AllianceCapacity, AllianceTag } from "./AllianceFacts";

interface AllianceDirectoryRowProps {
  alliance: AllianceSummary;
  /** The join button. */
  cta?: ReactNode;
  onOpen?: () => void;
}

export function AllianceDirectoryRow({ alliance, cta, onOpen }: AllianceDirectoryRowProps) {
  // The name is isolated twice, with `bdi` on the screen and with `isolateText` in the label,
  // which is plain text and can't contain elements.
  const { t } = useTranslation();
  // Connects the line with members and policy as the description, since the label names only the
  // action and the alliance.
  const id = useId();
  // A description of nothing but spaces becomes empty, so its line is left out as if there were
  // none.
  const description = alliance.description?.trim();
  return (
    <li className="ds-alliance-directory-row">
      <Pressable
        scale="none"
        className="ds-alliance-directory-row__identity"
        label={t("alliance.openProfile", { name: isolateText(alliance.name) })}
        aria-describedby={id}
        onClick={onOpen}
      >
        <AllianceEmblem alliance={alliance} className="ds-alliance-directory-row__flag" />
        <span className="ds-alliance-directory-row__copy">
          <span className="ds-alliance-directory-row__title">
            <span className="ds-alliance-directory-row__name">
              <bdi>{alliance.name}</bdi>
            </span>
            <AllianceTag tag={alliance.tag} className="ds-alliance-directory-row__tag" />
          </span>
          <span id={id} className="ds-alliance-directory-row__meta">
            <span className="ds-alliance-directory-row__count">
              <Icon name="friends" size="sm" />
              <AllianceCapacity alliance={alliance} />
            </span>{" "}
            <span>{t(`alliance.policies.${alliance.joinPolicy}`)}</span>{" "}
            {!cta && isAllianceFull(alliance) && <span>{t("alliance.cta.full")}</span>}
          </span>
          {description && (
            <span dir="auto" className="ds-alliance-directory-row__description">
              {description}
            </span>
          )}
          {!cta && onOpen && (
            <span className="ds-alliance-directory-row__view" aria-hidden="true">
              {t("alliance.directory.view")}
              <Icon name="arrowNext" size="sm" className="ds-alliance-chevron" />
            </span>
          )}
        </span>
      </Pressable>
      {cta && <span className="ds-alliance-directory-row__action">{cta}</span>}
    </li>
  );
}
