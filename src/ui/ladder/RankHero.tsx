/*
 * Lays out the head of a page with a title, an optional description, a decorative picture and an
 * optional action.
 */
import "./ranking.css";
import type { ReactNode } from "react";
import { Picture } from "@/ui/artwork/Picture";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

interface RankHeroProps {
  title: ReactNode;
  description?: ReactNode;
  action?: ReactNode;
  /**
   * The picture is hidden from screen readers, so anything important in it must also be in the
   * text. A trophy icon is passed as its fallback.
   */
  artworkSrc: string;
  className?: string;
}

/**
 * `title` becomes the page's h1, so use this once per page. `action` is placed as given, after the
 * picture, and brings its own element.
 */
export function RankHero({ title, description, action, artworkSrc, className }: RankHeroProps) {
  return (
    <header className={joinClasses("ds-rank-hero", className)}>
      <div className="ds-rank-hero__copy">
        <h1 className="font-extrabold text-ds-2xl">{title}</h1>
        {description && <p className="text-ds-muted text-ds-sm">{description}</p>}
      </div>
      <span className="ds-rank-hero__art" aria-hidden="true">
        <Picture
          src={artworkSrc}
          width={256}
          height={256}
          fallback={<Icon name="trophy" size="xl" />}
        />
      </span>
      {action}
    </header>
  );
}
