import "./hub.css";
import type { ReactNode } from "react";

interface ModeHeadingProps {
  children: ReactNode;
  /** Short requirement, for example "needs internet". */
  requirement?: string | false;
  hint?: string | false;
}

/** Heading of a group of modes. */
export function ModeHeading({ children, requirement, hint }: ModeHeadingProps) {
  return (
    <header>
      <div className="flex flex-wrap items-baseline justify-between gap-x-3">
        <h2 className="text-ds-md font-extrabold">{children}</h2>
        {requirement && <span className="text-ds-xs text-ds-muted">{requirement}</span>}
      </div>
      {hint && <p className="text-ds-xs text-ds-muted">{hint}</p>}
    </header>
  );
}

/** Separates the modes below from those above. */
export function ModeDivider({ children, hint }: Pick<ModeHeadingProps, "children" | "hint">) {
  return (
    <h3 className="ds-mode-divider">
      {children}
      {hint && <small>{hint}</small>}
    </h3>
  );
}
