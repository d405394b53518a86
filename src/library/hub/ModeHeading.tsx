import "./hub.css";
import type { ReactNode } from "react";

interface ModeHeadingProps {
  children: ReactNode;
  /** What these modes ask for, in a few words. */
  requirement?: string | false;
  hint?: string | false;
}

/** What a group of ways to play has in common. */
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

/** Sets the ways to play below it apart from those above. */
export function ModeDivider({ children, hint }: Pick<ModeHeadingProps, "children" | "hint">) {
  return (
    <h3 className="ds-mode-divider">
      {children}
      {hint && <small>{hint}</small>}
    </h3>
  );
}
