import { upperCase } from "@/core/format";
import { type AllianceSummary, isKnownFlag } from "@/domain/alliances";
import type { Tone } from "@/ui/foundations/tones";
import { MonogramEmblem } from "@/ui/surfaces/MonogramEmblem";
import { joinClasses } from "../foundations/joinClasses";
import { AllianceFlag } from "./AllianceFlag";

interface AllianceEmblemProps {
  alliance: Pick<AllianceSummary, "flag" | "tag">;
  tone?: Tone;
  /** Should include a size; the default is 3.5 rem. */
  className?: string;
}

/** The alliance's flag, or the first letters of its tag if it has none. */
export function AllianceEmblem({
  alliance: { flag, tag },
  tone,
  className = "size-14",
}: AllianceEmblemProps) {
  if (isKnownFlag(flag)) return <AllianceFlag design={flag} className={className} />;
  const letters = upperCase(tag).slice(0, 3);
  return (
    // The same height as a flag, with the letters in a circle.
    <span className={joinClasses("grid shrink-0 place-items-center", className)}>
      <MonogramEmblem fallback={letters} tone={tone} className="aspect-square w-full" />
    </span>
  );
}
