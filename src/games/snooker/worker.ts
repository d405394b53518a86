import { serveBotWorker } from "@/runtime/bots/worker";
import { strategy } from "./strategy";

serveBotWorker(strategy, self);
