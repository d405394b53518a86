/*
 * Shows a large picture together with a heading and optional texts, badges and an action. The
 * elements follow each other as preview, artwork, scrim, back button and copy, and the optional
 * ones are left out entirely when they aren't given. The heading names the whole section for
 * screen readers.
 */
import "./lobbyHero.css";
import { type ReactNode, useId } from "react";
import { Picture } from "@/ui/artwork/Picture";
import { IconButton } from "@/ui/buttons/IconButton";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

interface LobbyHeroProps {
  artworkSrc: string;
  /** A small picture that is already cached. It is shown blurred while the large one loads. */
  previewSrc?: string;
  /**
   * Empty by default, which marks the picture as decoration beside the title. Set it if the
   * picture says something that the texts don't.
   */
  artworkAlt?: string;
  title: ReactNode;
  subtitle?: ReactNode;
  eyebrow?: ReactNode;
  meta?: ReactNode;
  badges?: ReactNode;
  /**
   * Label and handler come as one object, so the button can't be given one without the other.
   */
  back?: { label: string; onClick: () => void };
  action?: ReactNode;
  headingLevel?: 1 | 2;
  /** Visible from the start, so load it first. */
  priority?: boolean;
  className?: string;
}

export function LobbyHero({
  artworkSrc,
  previewSrc,
  artworkAlt = "",
  title,
  subtitle,
  eyebrow,
  meta,
  badges,
  back,
  action,
  headingLevel = 1,
  priority = false,
  className,
}: LobbyHeroProps) {
  const titleId = useId();
  const Heading = headingLevel === 1 ? "h1" : "h2";
  // The preview stays in the document after the artwork has loaded, since nothing here removes it.
  // `priority` sets two hints at once: true gives `eager` with `high`, false gives `lazy` with
  // `auto`.
  return (
    <section
      className={joinClasses("ds-lobby-hero", className)}
      aria-labelledby={titleId}
      data-motion=""
    >
      {previewSrc && (
        <span
          className="ds-lobby-hero__preview"
          style={{ backgroundImage: `url("${previewSrc}")` }}
          aria-hidden="true"
        />
      )}
      <Picture
        className="ds-lobby-hero__artwork"
        src={artworkSrc}
        alt={artworkAlt}
        width={512}
        height={512}
        loading={priority ? "eager" : "lazy"}
        fetchPriority={priority ? "high" : "auto"}
        decoding="auto"
        fallback={
          <span className="ds-lobby-hero__artwork ds-lobby-hero__artwork--fallback">
            <Icon name="games" size="xl" />
          </span>
        }
      />
      <span className="ds-lobby-hero__scrim" aria-hidden="true" />
      {back && (
        <IconButton
          icon="arrowPrev"
          size="lg"
          label={back.label}
          onClick={back.onClick}
          className="ds-lobby-hero__back absolute"
        />
      )}
      <div className="ds-lobby-hero__copy">
        {eyebrow && <p className="ds-lobby-hero__eyebrow">{eyebrow}</p>}
        <Heading id={titleId} className="ds-lobby-hero__title">
          {title}
        </Heading>
        {subtitle && <p className="ds-lobby-hero__subtitle">{subtitle}</p>}
        {meta && <div className="ds-lobby-hero__meta">{meta}</div>}
        {badges && <div className="ds-lobby-hero__badges">{badges}</div>}
        {action && <div className="ds-lobby-hero__action">{action}</div>}
      </div>
    </section>
  );
}
