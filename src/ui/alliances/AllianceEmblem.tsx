import { upperCase } from "@/core/format";
import { type AllianceSummary, isKnownFlag } from "@/domain/alliances";
import type { Tone } from "@/ui/foundations/tones";
import { MonogramEmblem } from "@/ui/surfaces/MonogramEmblem";
import { joinClasses } from "../foundations/joinClasses";
import { AllianceFlag } from "./AllianceFlag";

interface AllianceEmblemProps {
  alliance: Pick<AllianceSummary, "flag" | "tag">;
  tone?: Tone;
  /** With its size; 3.5 rem without one. */
  className?: string;
}

/** An alliance's flag; where there is none, the first letters of its tag. */
export function AllianceEmblem({
  alliance: { flag, tag },
  tone,
  className = "size-14",
}: AllianceEmblemProps) {
  if (isKnownFlag(flag)) return <AllianceFlag design={flag} className={className} />;
  const letters = upperCase(tag).slice(0, 3);
  return (
    // Places are as high as a flag; letters stand on a circle.
    <span className={joinClasses("grid shrink-0 place-items-center", className)}>
      <MonogramEmblem fallback={letters} tone={tone} className="aspect-square w-full" />
    </span>
  );
}
