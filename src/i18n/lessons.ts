import { addTextFiles } from "./texts";
import type { Texts } from "./translation";

/* The lessons of all games are a long list of files: import this where a lesson is shown. */
addTextFiles(import.meta.glob<Texts>("./texts/hubs/*.ts", { import: "default" }));
