import lessons from "virtual:texts/lessons";
import { addTextLoaders } from "./texts";

/*
 * Registers the downloads of all lessons. Import this only where lessons are shown, because the
 * list is long.
 */
addTextLoaders(lessons);
