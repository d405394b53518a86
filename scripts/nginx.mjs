import { existsSync } from "node:fs";
import { installFromDebian } from "./browser.mjs";

const PROGRAM = "/usr/sbin/nginx";
/** nginx rejects the project's configuration without this module. */
export const BROTLI_MODULE = "/usr/lib/nginx/modules/ngx_http_brotli_static_module.so";

/** The path of nginx, or null if it or the module isn't installed. */
export const findNginx = () => (existsSync(PROGRAM) && existsSync(BROTLI_MODULE) ? PROGRAM : null);

/** Installs nginx if possible. Returns whether it is installed. */
export function installNginx() {
  if (!findNginx()) installFromDebian("nginx", "nginx", "libnginx-mod-http-brotli-static");
  return findNginx() !== null;
}
