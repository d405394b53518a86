import { svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import { mark } from "./mark";

const tile = svgDocument(200, 200, mark());
/** Without rounded corners, because phones cut their own shape. */
const square = svgDocument(200, 200, mark(true));

const icon = (name: string, address: string, size: number, svg = tile): Picture => ({
  name,
  address,
  width: size,
  height: size,
  svg,
  cutOut: svg === tile,
});

export default [
  icon("favicon", "/favicon.ico", 48),
  icon("favicon-16", "/favicon-16.png", 16),
  icon("favicon-32", "/favicon-32.png", 32),
  icon("favicon-png", "/favicon.png", 64),
  icon("touch-icon", "/icons/apple-touch-icon-180.png", 180, square),
  icon("icon-192", "/icons/icon-192.png", 192),
  icon("icon-512", "/icons/icon-512.png", 512),
  icon("icon-maskable-512", "/icons/icon-maskable-512.png", 512, square),
];
