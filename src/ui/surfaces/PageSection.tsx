/*
 * Groups content under an optional h2, with a description and an action beside it. The title also
 * names the section for screen readers.
 */
import { type ComponentProps, type ReactNode, useId } from "react";
import { joinClasses } from "../foundations/joinClasses";

/**
 * The native title attribute takes only a string, so it is left out to allow any node here.
 */
interface PageSectionProps extends Omit<ComponentProps<"section">, "title"> {
  title?: ReactNode;
  description?: ReactNode;
  action?: ReactNode;
}

export function PageSection({
  title,
  description,
  action,
  children,
  className,
  ...rest
}: PageSectionProps) {
  // The section refers to this id only if there is a title, because the h2 that carries it isn't
  // rendered otherwise.
  const titleId = useId();
  // Used in one of two places: inside the header if there is a title or an action, otherwise
  // directly above the children.
  const text = description && <p className="text-ds-sm text-ds-muted">{description}</p>;
  return (
    <section
      aria-labelledby={title ? titleId : undefined}
      {...rest}
      className={joinClasses("ds-page-section", className)}
    >
      {title || action ? (
        <header className="ds-page-heading">
          <div className="ds-page-heading__copy">
            {title && (
              <h2 id={titleId} className="text-ds-lg font-extrabold">
                {title}
              </h2>
            )}
            {text}
          </div>
          {action && <div className="ds-page-heading__actions">{action}</div>}
        </header>
      ) : (
        text
      )}
      {children}
    </section>
  );
}
