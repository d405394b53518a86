import "./table.css";
import { type ComponentProps, useMemo, useRef, useState } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { PageContainer } from "@/ui/surfaces/PageContainer";
import { TopbarNoticeContext } from "./topbarSlot";
import { useStageViewport } from "./useStageViewport";

interface GameStageProps extends Omit<ComponentProps<typeof PageContainer>, "viewport"> {
  /** Sizes the stage to the visible part of the screen, so that the table never scrolls. */
  fit?: boolean;
}

/** Contains a game and its top bar. */
export function GameStage({ fit = false, className, ...rest }: GameStageProps) {
  const stage = useRef<HTMLDivElement>(null);
  const [target, mount] = useState<HTMLElement | null>(null);
  const slot = useMemo(() => ({ target, mount }), [target]);
  useStageViewport(fit, stage);
  return (
    <TopbarNoticeContext value={fit ? slot : null}>
      <PageContainer
        ref={stage}
        className={joinClasses("game-stage", fit && "game-stage--fit", className)}
        {...rest}
      />
    </TopbarNoticeContext>
  );
}
