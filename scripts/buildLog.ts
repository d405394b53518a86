import { createLogger, type Logger } from "vite";

/** Expected warning: style sheets may name game pictures by their final address. */
const EXPECTED = "didn't resolve at build time";
const FILE_SIZE = /\d kB\b/;

/** Hides the list of some 1,700 files that every build prints, so that warnings stay visible. */
export function buildLog(): Logger {
  const logger = createLogger();
  const { info, warnOnce } = logger;
  return Object.assign(logger, {
    info(text: string, options) {
      if (!FILE_SIZE.test(text)) info(text, options);
    },
    warnOnce(text: string, options) {
      if (!text.includes(EXPECTED)) warnOnce(text, options);
    },
  } satisfies Partial<Logger>);
}
