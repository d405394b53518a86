export interface CrashContext {
  /** Which part of the application the error ended in. */
  boundary: string;
  componentStack?: string | null;
}

/** Every error that nobody could handle is told here. */
export function reportCrash(error: unknown, context: CrashContext): void {
  console.error("[tarnivo] uncaught", error, context);
}
