import { existsSync } from "node:fs";

const PROGRAM = "/usr/sbin/nginx";
/** Without it nginx refuses the project's configuration. */
export const BROTLI_MODULE = "/usr/lib/nginx/modules/ngx_http_brotli_static_module.so";

/** The web server that the project's configuration is written for, or null where it isn't installed. */
export const findNginx = () => (existsSync(PROGRAM) && existsSync(BROTLI_MODULE) ? PROGRAM : null);
