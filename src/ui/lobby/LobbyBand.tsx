/*
 * Builds a pressable row from a title, optional icon, body and figure, and a closing arrow. `name`
 * serves as the label, so the body and figure are attached as descriptions to keep them available
 * to screen readers. The background picture is optional and its load errors go back to
 * `useWorkingPicture`.
 */
import "./lobbyBand.css";
import { type ReactNode, useId } from "react";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

interface LobbyBandProps {
  icon?: ReactNode;
  /** A number or portrait before the arrow. */
  figure?: ReactNode;
  /** 960 × 570 pixels. */
  sceneSrc?: string;
  title: ReactNode;
  /** Accessible name. */
  name: string;
  children?: ReactNode;
  onClick?: () => void;
  disabled?: boolean;
  className?: string;
}

/** A wide link to another screen, with a picture behind it. */
export function LobbyBand({
  icon,
  figure,
  sceneSrc,
  title,
  name,
  children,
  onClick,
  disabled = false,
  className,
}: LobbyBandProps) {
  const id = useId();
  const scene = useWorkingPicture(sceneSrc);
  // An id is listed only if its element is rendered below. Children without a figure give just the
  // `-body` id; with neither, the empty string becomes undefined and the attribute is left out.
  const describedBy = [children && `${id}-body`, figure && `${id}-figure`]
    .filter(Boolean)
    .join(" ");
  // The scenic class and the image test the same `scene.src`, so they come and go together.
  return (
    <Pressable
      label={name}
      aria-describedby={describedBy || undefined}
      onClick={onClick}
      disabled={disabled}
      className={joinClasses("ds-lobby-band", scene.src && "ds-lobby-band--scenic", className)}
    >
      {scene.src && (
        <img
          className="ds-lobby-band__scene"
          src={scene.src}
          onError={scene.onError}
          alt=""
          width={960}
          height={570}
          loading="lazy"
          decoding="async"
          draggable={false}
        />
      )}
      {icon && <span className="ds-lobby-band__icon">{icon}</span>}
      <span className="ds-lobby-band__copy">
        <span className="ds-lobby-band__title">{title}</span>
        {children && (
          <span id={`${id}-body`} className="ds-lobby-band__body">
            {children}
          </span>
        )}
      </span>
      {figure && (
        <span id={`${id}-figure`} className="ds-lobby-band__figure">
          {figure}
        </span>
      )}
      <Icon name="arrowNext" size="sm" className="ds-lobby-band__arrow" />
    </Pressable>
  );
}
