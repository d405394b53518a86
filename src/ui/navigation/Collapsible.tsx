/*
 * Shows or hides a section below a heading button. Whether it is open comes from the caller's
 * `open` or, without that, from its own state; a press updates that state and reports the new
 * value. After the first press the children stay mounted while hidden, so their state survives
 * closing.
 */
import { type ReactNode, useId, useState } from "react";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

interface CollapsibleProps {
  title: ReactNode;
  description?: ReactNode;
  icon?: ReactNode;
  children: ReactNode;
  className?: string;
  /** If set, the component is controlled. Otherwise it keeps its own state, initially closed. */
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
}

/** A section that can be expanded. Its content mounts with the first opening. */
export function Collapsible({
  title,
  description,
  icon,
  children,
  className,
  open: givenOpen,
  onOpenChange,
}: CollapsibleProps) {
  const id = useId();
  const [ownOpen, setOwnOpen] = useState(false);
  // Set by the first press and never reset. Until then, content opened through the `open` prop
  // alone unmounts again when the prop turns false.
  const [toggled, setToggled] = useState(false);
  // `??` respects an explicit false from the caller, where `||` would fall back to the own state.
  const open = givenOpen ?? ownOpen;

  const toggle = () => {
    setToggled(true);
    setOwnOpen(!open);
    // In controlled use, the section opens or closes only when the caller answers with a new
    // `open`.
    onOpenChange?.(!open);
  };

  return (
    <section className={joinClasses("ds-card ds-collapsible", className)}>
      <h2>
        <Button
          variant="ghost"
          block
          id={`${id}-trigger`}
          className="ds-collapsible__trigger"
          aria-expanded={open}
          aria-controls={`${id}-content`}
          aria-describedby={description ? `${id}-description` : undefined}
          icon={icon && <span className="text-ds-muted">{icon}</span>}
          onClick={toggle}
        >
          <span className="min-w-0 flex-1 text-start">{title}</span>
          <Icon
            name="expand"
            size="sm"
            className={joinClasses("ds-collapsible__arrow", open && "rotate-180")}
          />
        </Button>
      </h2>
      {description && (
        <p id={`${id}-description`} className="ds-collapsible__description">
          {description}
        </p>
      )}
      <section
        id={`${id}-content`}
        aria-labelledby={`${id}-trigger`}
        className="ds-collapsible__content"
        hidden={!open}
      >
        {(open || toggled) && children}
      </section>
    </section>
  );
}
