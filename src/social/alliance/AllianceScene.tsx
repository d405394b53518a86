import type { ReactNode } from "react";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { ArtworkBackdrop } from "@/ui/surfaces/ArtworkBackdrop";
import { PageScaffold } from "@/ui/surfaces/PageScaffold";
import "./alliance.css";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface AllianceSceneProps {
  /** For players who aren't members. */
  outside?: boolean;
  children: ReactNode;
}

/** Frame of all alliance pages, with a background for members and another for visitors. */
export function AllianceScene({ outside = false, children }: AllianceSceneProps) {
  return (
    <PageScaffold
      surface="player"
      className={joinClasses("ds-alliance-page", outside && "ds-alliance-page--citadel")}
      backdrop={
        <ArtworkBackdrop
          priority
          className="ds-alliance-scene"
          src={artworkSrc(outside ? "scene/citadel" : "scene/pavilion")}
        />
      }
    >
      {children}
    </PageScaffold>
  );
}
