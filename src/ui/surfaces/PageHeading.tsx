/*
 * Lays out the top of a page: an emblem, the page's h1 with a line above and a description below,
 * and actions at the end. Parts without content leave no empty element behind, but the h1 is
 * always rendered.
 */
import type { ReactNode } from "react";
import { joinClasses } from "../foundations/joinClasses";

interface PageHeadingProps {
  title: ReactNode;
  /** A short line above the title. */
  eyebrow?: ReactNode;
  description?: ReactNode;
  /**
   * Hidden from screen readers, so it mustn't carry information that the title lacks.
   */
  emblem?: ReactNode;
  actions?: ReactNode;
  className?: string;
}

export function PageHeading({
  title,
  eyebrow,
  description,
  emblem,
  actions,
  className,
}: PageHeadingProps) {
  return (
    <header className={joinClasses("ds-page-heading", className)}>
      {emblem && (
        <div className="shrink-0" aria-hidden="true">
          {emblem}
        </div>
      )}
      <div className="ds-page-heading__copy">
        {eyebrow && <p className="text-ds-xs font-extrabold text-ds-gold uppercase">{eyebrow}</p>}
        <h1 className="text-ds-2xl font-extrabold">{title}</h1>
        {description && <p className="text-ds-sm text-ds-muted">{description}</p>}
      </div>
      {actions && <div className="ds-page-heading__actions">{actions}</div>}
    </header>
  );
}
