/*
 * Renders the stage for a featured game: a decorative sky, a scene picture or the inline ridge,
 * the texts, the game's picture on its table, and the action. `sky`, `urgent` and `loading` end up
 * as attributes on the section. `LobbyPiece` decides on the game's picture by itself, so the texts
 * and the action don't wait for it.
 */
import { type ReactNode, useId } from "react";
import { Picture } from "@/ui/artwork/Picture";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Skeleton } from "@/ui/surfaces/Skeleton";

interface GameLobbyProps {
  /** Picture of the featured game, 512 × 512. */
  artworkSrc?: string;
  /** Background, 1296 × 432. */
  sceneSrc?: string;
  /** The table below the featured game, 960 × 420. */
  tableSrc?: string;
  sky: "dawn" | "day" | "dusk" | "night";
  /** Something needs the player's attention now. */
  urgent?: boolean;
  /**
   * Puts a skeleton in place of the artwork and table and sets `aria-busy`. The other content
   * stays visible.
   */
  loading?: boolean;
  brand?: ReactNode;
  /**
   * Rendered inside the eyebrow paragraph, so it appears only together with an `eyebrow`.
   */
  greeting?: ReactNode;
  eyebrow?: ReactNode;
  title: ReactNode;
  description?: ReactNode;
  action?: ReactNode;
  status?: ReactNode;
  headingLevel?: 1 | 2;
}

/** The top of the home screen, with one featured game and one main action. */
export function GameLobby({
  artworkSrc,
  sceneSrc,
  tableSrc,
  sky,
  urgent = false,
  loading = false,
  brand,
  greeting,
  eyebrow,
  title,
  description,
  action,
  status,
  headingLevel = 1,
}: GameLobbyProps) {
  // Ties the section to its heading, so that the title becomes the section's accessible name.
  const titleId = useId();
  // The variable needs its capital letter, because JSX takes a lowercase name for a literal HTML
  // tag.
  const Heading = headingLevel === 1 ? "h1" : "h2";
  // `|| undefined` leaves an attribute out when its flag is false. React would write a false
  // `data-urgent` as the text "false", and a selector that tests for the attribute's presence
  // would still match.
  return (
    <section
      className="ds-game-lobby"
      aria-labelledby={titleId}
      aria-busy={loading || undefined}
      data-sky={sky}
      data-urgent={urgent || undefined}
    >
      <div className="ds-game-lobby__sky" aria-hidden="true">
        <span className="ds-game-lobby__stars" />
        <span className="ds-game-lobby__orb" />
        <span className="ds-game-lobby__glow" data-motion="" />
      </div>
      <Picture
        className="ds-game-lobby__scene"
        src={sceneSrc}
        width={1296}
        height={432}
        fallback={RIDGE}
      />
      <div className="ds-game-lobby__intro">
        {eyebrow && (
          <p className="ds-game-lobby__eyebrow">
            {urgent && <span className="ds-game-lobby__live" aria-hidden="true" />}
            {greeting && <span className="ds-game-lobby__greeting">{greeting}</span>}
            <span>{eyebrow}</span>
          </p>
        )}
        {brand}
        <Heading id={titleId} className="ds-game-lobby__title">
          {title}
        </Heading>
        {description && <p className="ds-game-lobby__description">{description}</p>}
        {status}
      </div>
      <LobbyPiece artworkSrc={artworkSrc} tableSrc={tableSrc} loading={loading} />
      {action && <div className="ds-game-lobby__action">{action}</div>}
    </section>
  );
}

/** Inline SVG, so that it is there immediately and can use the colours of the time of day. */
const RIDGE = (
  <svg
    className="ds-game-lobby__scene ds-game-lobby__scene--native"
    data-placeholder-art="home-stage-ridge"
    viewBox="0 0 432 144"
    preserveAspectRatio="xMidYMax slice"
    aria-hidden="true"
  >
    <path
      className="ds-game-lobby__far"
      d="M0 112l58-30 34 16 46-30 40 22h96l42-26 48 32 30-14 38 24v38H0z"
    />
    <path className="ds-game-lobby__peak" d="M92 144L206 40q7-6 14 0l118 104z" />
    <path className="ds-game-lobby__shade" d="M213 37q4 0 7 3l118 104h-92l-22-56 6-18z" />
    <path
      className="ds-game-lobby__snow"
      d="M206 40q7-6 14 0l33 29-9 9-9-6-8 13-11-12-10 15-9-14-10 9-6-9-9 4z"
    />
    <path d="M0 128q60-22 128-10t140-2 164 2v26H0z" />
  </svg>
);

interface LobbyPieceProps {
  artworkSrc?: string;
  tableSrc?: string;
  loading: boolean;
}

function LobbyPiece({ artworkSrc, tableSrc, loading }: LobbyPieceProps) {
  // Both hooks run before the early returns below, because React needs the same hooks in the same
  // order on every render.
  const artwork = useWorkingPicture(artworkSrc);
  const table = useWorkingPicture(tableSrc);
  // Loading wins even if a working picture is already there.
  if (loading) return <Skeleton className="ds-game-lobby__pending" />;
  // The table is never shown without the artwork. The reverse is allowed: artwork without a table
  // is drawn alone, and `data-placeholder-art` then marks the missing table.
  if (!artwork.src) return null;
  return (
    <div
      className="ds-game-lobby__piece"
      data-placeholder-art={table.src ? undefined : "home-stage-table"}
      aria-hidden="true"
    >
      {table.src && (
        <img
          className="ds-game-lobby__table"
          src={table.src}
          onError={table.onError}
          alt=""
          width={960}
          height={420}
          decoding="async"
          draggable={false}
        />
      )}
      <img
        className="ds-game-lobby__artwork"
        src={artwork.src}
        onError={artwork.onError}
        alt=""
        width={512}
        height={512}
        fetchPriority="high"
        draggable={false}
        data-motion=""
      />
    </div>
  );
}
