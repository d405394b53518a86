/*
 * Renders a page heading, over a background picture if `scene` is given. The two forms place the
 * back button differently: without a picture it is a text button after the actions, with one it is
 * an arrow button before them.
 */
import type { ReactNode } from "react";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { ArtworkBackdrop } from "@/ui/surfaces/ArtworkBackdrop";
import { PageHeading } from "@/ui/surfaces/PageHeading";

interface SceneHeadingProps {
  title: ReactNode;
  eyebrow?: ReactNode;
  description?: ReactNode;
  /**
   * Used only in the form without a `scene`.
   */
  emblem?: ReactNode;
  /** URL of the background picture. */
  scene?: string;
  /** The back button is shown only if both are given. */
  backLabel?: string;
  onBack?: () => void;
  actions?: ReactNode;
}

export function SceneHeading({
  title,
  eyebrow,
  description,
  emblem,
  scene,
  backLabel,
  onBack,
  actions,
}: SceneHeadingProps) {
  // An empty `backLabel` counts as missing too. Both forms can then test one value, and its keys
  // match the props of `IconButton`, so it can be spread there.
  const back = backLabel && onBack ? { label: backLabel, onClick: onBack } : null;
  if (!scene) {
    return (
      <PageHeading
        title={title}
        eyebrow={eyebrow}
        description={description}
        emblem={emblem}
        actions={
          (actions || back) && (
            <>
              {actions}
              {back && (
                <Button variant="ghost" onClick={back.onClick}>
                  {back.label}
                </Button>
              )}
            </>
          )
        }
      />
    );
  }
  return (
    <div className="ds-scene-heading">
      <ArtworkBackdrop src={scene} priority />
      <PageHeading
        title={title}
        eyebrow={eyebrow}
        description={description}
        actions={
          (actions || back) && (
            <>
              {back && <IconButton icon="arrowPrev" {...back} />}
              {actions}
            </>
          )
        }
      />
    </div>
  );
}
