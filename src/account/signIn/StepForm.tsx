import { type ReactNode, type RefObject, useEffect } from "react";
import { Button, type ButtonProps } from "@/ui/buttons/Button";

interface StepFormProps {
  onSubmit: () => void;
  /** The field of this step, or what is read where there is none. */
  field: RefObject<HTMLElement | null>;
  /** Another number gives the field the focus again. */
  refocus: number;
  children: ReactNode;
}

/** One step of signing in: one field, and the keyboard's own button sends it. */
export function StepForm({ onSubmit, field, refocus, children }: StepFormProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each number.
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

/** Leaves the focus in the field when it is pressed, and so the keyboard on the screen. */
export function StepButton(props: ButtonProps) {
  return <Button size="lg" block {...props} onMouseDown={(event) => event.preventDefault()} />;
}
