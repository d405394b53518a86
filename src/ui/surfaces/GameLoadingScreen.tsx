/*
 * Covers the time until a game's table appears, with a large picture behind and a small centred
 * column in front. GameLoadingBackdrop chooses and lays out the picture, and can also be used
 * alone with other children. GameLoadingScreen wraps it and adds an icon or loader, the game's
 * name and a status text. Both take the same artwork name, from which gameArtwork builds a
 * "loading" picture and an "icon" picture.
 */
import type { ReactNode } from "react";
import { hasSlowConnection } from "@/core/connection/goodConnection";
import type { ArtworkKey } from "../artwork/artworkTable";
import { fadeInWhenLoaded } from "../artwork/fadeInWhenLoaded";
import { gameArtwork } from "../artwork/gameArtwork";
import { iconSizes } from "../artwork/iconSizes";
import { joinClasses } from "../foundations/joinClasses";
import type { Tone } from "../foundations/tones";
import type { IconName } from "../icons/Icon";
import { ArtworkBackdrop } from "./ArtworkBackdrop";
import { ContextLoader } from "./ContextLoader";

interface GameLoadingBackdropProps {
  /** The catalog's name for the game's pictures. */
  artwork?: string;
  fullscreen?: boolean;
  className?: string;
  children?: ReactNode;
}

/** The game's picture, shown while its table loads. */
export function GameLoadingBackdrop({
  artwork,
  fullscreen = false,
  className,
  children,
}: GameLoadingBackdropProps) {
  // On a slow connection, the picture would delay the table.
  const picture = artwork && !hasSlowConnection() && gameArtwork(artwork, "loading");
  // The layout follows the picture, not the artwork name. Without a picture, as on a slow
  // connection, the content is centred; with one, it starts 45% down the screen so that it doesn't
  // cover the detailed half.
  return (
    <div
      className={joinClasses(
        "game-loading relative isolate grid p-ds-panel",
        // The upper half of the picture is the detailed one.
        picture ? "game-loading--artwork justify-items-center pt-[45dvh]" : "place-items-center",
        fullscreen ? "game-loading--fullscreen ds-page" : "h-full",
        className,
      )}
    >
      {picture && <ArtworkBackdrop src={picture} priority />}
      {children}
    </div>
  );
}

interface GameLoadingScreenProps extends Omit<GameLoadingBackdropProps, "className"> {
  /** What is loading; announced by screen readers. */
  label?: ReactNode;
  icon?: IconName;
  tone?: Tone;
  /**
   * Passed to the loader, so it has no effect when artwork is set; the same goes for icon and
   * tone.
   */
  illustration?: ArtworkKey;
  gameName?: ReactNode;
}

/**
 * Used for the source sizes and for the width and height attributes, which reserve an 80 by 80
 * square before the image has loaded.
 */
const ICON_PX = 80;

export function GameLoadingScreen({
  label,
  icon = "dice",
  tone = "special",
  artwork,
  illustration,
  gameName,
  fullscreen,
  children,
}: GameLoadingScreenProps) {
  // The small icon doesn't depend on the connection check, so a slow connection still shows the
  // game's icon on a plain backdrop.
  return (
    <GameLoadingBackdrop artwork={artwork} fullscreen={fullscreen}>
      <div className="flex flex-col items-center gap-ds-row text-center">
        {artwork ? (
          <img
            ref={fadeInWhenLoaded}
            src={gameArtwork(artwork, "icon")}
            {...iconSizes(gameArtwork(artwork, "icon"), ICON_PX)}
            alt=""
            width={ICON_PX}
            height={ICON_PX}
            draggable={false}
            className="rounded-2xl drop-shadow-lg"
          />
        ) : (
          <ContextLoader icon={icon} tone={tone} illustration={illustration} />
        )}
        {gameName && <h2 className="font-bold text-ds-xl">{gameName}</h2>}
        {label && (
          <p role="status" className="text-ds-muted">
            {label}
          </p>
        )}
        {children}
      </div>
    </GameLoadingBackdrop>
  );
}
