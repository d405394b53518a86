import { createLogger, type Logger } from "vite";

/** The pictures of games keep their own addresses, which a style sheet may name. */
const EXPECTED = "didn't resolve at build time";
const FILE_SIZE = /\d kB\b/;

/** Leaves out what a build says each time: its 1,700 files would hide what has gone wrong. */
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
