import { latePart } from "@/core/defer/latePart";
import type { ScreenPatternKind } from "../navigation/screenPatterns";
import { PageScaffold, type PageScaffoldProps } from "./PageScaffold";

/** Decorative, so it isn't part of the first download. */
const ScreenPattern = latePart(() => import("../navigation/ScreenPattern"), "ScreenPattern");

interface PlayerPageProps extends Omit<PageScaffoldProps, "surface" | "flush"> {
  /** The background pattern. */
  pattern: ScreenPatternKind;
}

/** The frame of screens about players and games. */
export function PlayerPage({ pattern, backdrop, ...rest }: PlayerPageProps) {
  return (
    <PageScaffold
      {...rest}
      surface="player"
      backdrop={
        <>
          <ScreenPattern kind={pattern} />
          {backdrop}
        </>
      }
    />
  );
}
