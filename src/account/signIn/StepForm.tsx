import { type ReactNode, type RefObject, useEffect } from "react";
import { Button, type ButtonProps } from "@/ui/buttons/Button";

interface StepFormProps {
  onSubmit: () => void;
  /** The step's input, or its text if it has none. */
  field: RefObject<HTMLElement | null>;
  /** Change this number to focus the field again. */
  refocus: number;
  children: ReactNode;
}

/** A step with one input; the keyboard's Enter key submits it. */
export function StepForm({ onSubmit, field, refocus, children }: StepFormProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs each time `refocus` changes.
  useEffect(() => field.current?.focus(), [refocus, field]);
  return (
    <form
      noValidate
      className="auth-flow__form"
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
    </form>
  );
}

/** Doesn't take the focus when pressed, so that the on-screen keyboard stays open. */
export function StepButton(props: ButtonProps) {
  return <Button size="lg" block {...props} onMouseDown={(event) => event.preventDefault()} />;
}
