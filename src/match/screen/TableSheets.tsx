/*
 * Draws a table's menu sheet together with one confirmation dialog for each step in `questions`. A
 * single `steps.question` decides which dialog is open, so two can't be open at once. Confirming
 * answers true and closing answers false, and `steps` then runs or drops the step.
 */
import type { ReactNode } from "react";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { ConfirmModal, type ConfirmModalProps } from "@/ui/overlays/ConfirmModal";
import type { TableMenu } from "../shell/useTableMenu";
import type { CostlySteps } from "./useCostlySteps";

interface TableSheetsProps<Step extends string> {
  menu: TableMenu;
  title: string;
  description?: string;
  steps: CostlySteps<Step>;
  /**
   * The Record type demands texts for each `Step`. A step without an entry would get no dialog, so
   * its question would wait with nothing on screen to answer it.
   */
  questions: Record<
    Step,
    Pick<ConfirmModalProps, "title" | "description" | "confirmLabel" | "tone">
  >;
  children: ReactNode;
}

export function TableSheets<Step extends string>({
  menu,
  title,
  description,
  steps,
  questions,
  children,
}: TableSheetsProps<Step>) {
  return (
    <>
      <ActionSheet
        open={menu.open}
        title={title}
        description={description}
        onClose={() => menu.setOpen(false)}
        onClosed={menu.afterClose}
      >
        {children}
      </ActionSheet>
      {(Object.keys(questions) as Step[]).map((step) => (
        <ConfirmModal
          key={step}
          {...questions[step]}
          open={steps.question === step}
          onConfirm={() => steps.answer(true)}
          onClose={() => steps.answer(false)}
        />
      ))}
    </>
  );
}
