/*
 * Lays out a dismissible question with a picture, a heading, a text and the answers passed as
 * children. It holds no open state: the close button just calls onClose, and the caller has to
 * stop rendering the card.
 */
import { type ReactNode, type Ref, useId } from "react";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { IconButton } from "@/ui/buttons/IconButton";
import type { IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Panel } from "@/ui/surfaces/Panel";

interface PromptCardProps {
  artwork: ArtworkKey;
  icon: IconName;
  title: string;
  body: string;
  closeLabel: string;
  onClose: () => void;
  /**
   * Receives the block around the picture, the texts and the close button, not the h2 itself.
   */
  headingRef?: Ref<HTMLDivElement>;
  /** The answer buttons. */
  children: ReactNode;
}

/** A question that can be dismissed. */
export function PromptCard({
  artwork,
  icon,
  title,
  body,
  closeLabel,
  onClose,
  headingRef,
  children,
}: PromptCardProps) {
  // A generated id keeps the link between panel and heading unique when several prompts are on one
  // page.
  const titleId = useId();
  return (
    <Panel className="home-prompt" aria-labelledby={titleId}>
      <div ref={headingRef} className="home-prompt__question">
        <Illustration name={artwork} icon={icon} size="sm" />
        <div className="min-w-0 flex-1">
          <h2 id={titleId} className="font-extrabold text-ds-md leading-snug">
            {title}
          </h2>
          <p className="text-ds-muted text-ds-xs">{body}</p>
        </div>
        <span className="home-prompt__close">
          <IconButton icon="close" label={closeLabel} onClick={onClose} />
        </span>
      </div>
      {children}
    </Panel>
  );
}
