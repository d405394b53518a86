/*
 * Renders a modal dialog that takes the focus when it appears and hands it back when it goes. The
 * heading names the dialog through a generated id. Above it stands an illustration if artwork is
 * given, otherwise a large emblem of the icon.
 */
import { type ReactNode, useId, useLayoutEffect, useRef } from "react";
import type { ArtworkKey } from "../artwork/artworkTable";
import { returnFocus } from "../foundations/returnFocus";
import type { Tone } from "../foundations/tones";
import type { IconName } from "../icons/Icon";
import { Illustration } from "./Illustration";
import { StateEmblem } from "./StateEmblem";

interface LayerGateProps {
  icon: IconName;
  artwork?: ArtworkKey;
  tone?: Tone;
  title: ReactNode;
  description?: ReactNode;
  details?: ReactNode;
  action?: ReactNode;
}

/** Content of a full-screen gate. */
export function LayerGate({
  icon,
  artwork,
  tone = "special",
  title,
  description,
  details,
  action,
}: LayerGateProps) {
  const titleId = useId();
  const gate = useRef<HTMLDivElement>(null);

  // The focused element must be read before the gate takes the focus, or the cleanup would hand
  // back the gate itself. The empty dependency list limits this to mounting and unmounting, so a
  // later render doesn't pull the focus away from a button inside. The div can be focused from
  // code because of its tabIndex of -1.
  useLayoutEffect(() => {
    const focused = document.activeElement;
    gate.current?.focus();
    return () => returnFocus(focused);
  }, []);

  return (
    <div
      ref={gate}
      role="dialog"
      aria-modal="true"
      aria-labelledby={titleId}
      tabIndex={-1}
      className="ds-layer-gate"
    >
      <div className="ds-layer-gate__content">
        {artwork ? (
          <Illustration name={artwork} icon={icon} tone={tone} size="xl" />
        ) : (
          <StateEmblem icon={icon} tone={tone} size="lg" />
        )}
        <h1 id={titleId} className="text-ds-2xl font-extrabold">
          {title}
        </h1>
        {description && <div className="text-ds-muted">{description}</div>}
        {details}
        {action}
      </div>
    </div>
  );
}
