/*
 * Renders one benefit of an alliance as a picture with a title and text; it is a list item, so the
 * parent has to be a list.
 */
import "./alliances.css";
import type { ReactNode } from "react";
import type { IconName } from "@/ui/icons/Icon";
import { AllianceArt, type AllianceArtSlot } from "./AllianceArt";

interface AllianceBenefitProps {
  slot: AllianceArtSlot;
  icon: IconName;
  title: ReactNode;
  children: ReactNode;
}

/**
 * Uses the picture's default tone and size.
 */
export function AllianceBenefit({ slot, icon, title, children }: AllianceBenefitProps) {
  return (
    <li className="ds-alliance-benefit">
      <AllianceArt slot={slot} icon={icon} />
      <span className="min-w-0">
        <span className="ds-alliance-benefit__title">{title}</span>
        <span className="ds-alliance-benefit__body">{children}</span>
      </span>
    </li>
  );
}
