import { latePart } from "@/core/defer/latePart";
import type { ScreenPatternKind } from "../navigation/screenPatterns";
import { PageScaffold, type PageScaffoldProps } from "./PageScaffold";

/** Only a backdrop: no first visit waits for it. */
const ScreenPattern = latePart(
  async () => (await import("../navigation/ScreenPattern")).ScreenPattern,
);

interface PlayerPageProps extends Omit<PageScaffoldProps, "surface" | "flush"> {
  /** What the quiet drawing behind the page is about. */
  pattern: ScreenPatternKind;
}

/** The frame of the screens about people and play. */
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
