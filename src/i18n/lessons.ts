import lessons from "virtual:texts/lessons";
import { addTextLoaders } from "./texts";

/* The lessons of all games are a long list of downloads: import this where a lesson is shown. */
addTextLoaders(lessons);
