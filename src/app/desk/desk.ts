import "./desk.css";
import "./boardCursor";
